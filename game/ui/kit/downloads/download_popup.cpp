/*
 * Runs one try of the download at a time and shows how far it is, in megabytes and as a bar.
 * Opened starts the first try, and Retry replaces a running one. Download passes the list to the
 * manager's Fetch, then either closes the popup or shows the error with its buttons. The manager
 * reads isComplete once the popup is no longer open.
 */
#include "game/ui/kit/downloads/download_popup.h"

#include "engine/value/format.h"
#include "game/ui/kit/view.h"
#include "game/ui/kit/widgets/progress.h"

namespace game::kit {

namespace {
std::string Megabytes(int64_t bytes) {
  // A megabyte is 1048576 bytes here, so 1572864 gives 1.5.
  return engine::Format("{0:N1}", static_cast<double>(bytes) / (1 << 20));
}
}  // namespace

void DownloadAssetsDependencyPopup::Opened() {
  ClearBackgroundBtnEvent();
  View(object).SetText("Total", engine::Wording::Key("kit-megabytes", Megabytes(list.Size())));
  UpdateProgressUI(0);
  Retry();
}

// Labels that have come in an earlier try end at once.
void DownloadAssetsDependencyPopup::Retry() {
  running.Stop();
  running = Run(Download());
}

engine::Routine DownloadAssetsDependencyPopup::Download() {
  // Fetch never clears the flag, so each try has to.
  isComplete = false;
  ShowError(false);
  co_await engine::NextTick();  // even an empty list must not close it while it opens
  const std::function<void(int64_t)> progress = [this](int64_t bytes) { UpdateProgressUI(bytes); };
  co_await DownloadAssetDependencyManager::Instance()->Fetch(list, progress, isComplete);
  if (isComplete) co_return ClosePopup();
  engine::LogInfo("Error when download more assets! The player is asked to try again");
  ShowError(true);
}

void DownloadAssetsDependencyPopup::UpdateProgressUI(int64_t bytes) {
  const View view(object);
  view.SetText("Downloaded", Megabytes(bytes));
  // At least 1, so that an empty list doesn't divide by zero.
  view.Get<ProgressBar>("Bar").SetShare(static_cast<float>(bytes) /
                                        static_cast<float>(std::max<int64_t>(list.Size(), 1)));
}

void DownloadAssetsDependencyPopup::ShowError(bool on) {
  const View view(object);
  view.Show("About", !on);
  view.Show("Error", on);
  view.Show("Buttons", on);
}

DESCRIBE(DownloadAssetsDependencyPopup, Retry, CloseApp);

}  // namespace game::kit
