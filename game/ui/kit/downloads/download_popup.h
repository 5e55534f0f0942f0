// Downloads its list with one bar over all of it, and closes by itself. After a failure it offers another
// try.
#pragma once

#include "game/ui/kit/downloads/download_manager.h"
#include "game/ui/popups/base_popup.h"
#include "game/ui/popups/popup_arguments.h"

namespace game::kit {

class DownloadAssetsDependencyPopup : public BasePopupUI, public Takes<DownloadList> {
 public:
  bool IsComplete() const { return isComplete; }

  void Retry();
  void CloseApp() { engine::App().Quit(); }

  void SetUp(const DownloadList& wanted) override { list = wanted; }
  void Opened() override;

 private:
  engine::Routine Download();
  void UpdateProgressUI(int64_t bytes);
  void ShowError(bool on);

  DownloadList list;
  bool isComplete = false;
  engine::RunningRoutine running;
};

}  // namespace game::kit
