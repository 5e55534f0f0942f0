// The later worlds of the campaign are downloaded: behind a popup when the player needs them, else silently.
//
//   DownloadAssetDependencyManager::Instance()->LoadABundleAsync("Chapter2", bytes, {this, &Map::ShowWorld});
//
// One run at a time, each with its own list. A silent run gives way to one that the player waits for.
#pragma once

#include "engine/asset/downloads.h"
#include "engine/event/token.h"
#include "game/core/singletons.h"

namespace game::kit {

struct DownloadData {
  std::string label;
  int64_t size = 0;  // bytes that are still to come
};
struct DownloadList {
  std::vector<DownloadData> labels;
  int64_t Size() const;
};

class DownloadAssetDependencyManager : public TSingleton<DownloadAssetDependencyManager> {
 public:
  // Set for the campaign when a world may have been reached that is not downloaded yet.
  static bool& NeedCheckAssetDependency();

  // What is missing of the worlds that the player has reached, and of all. A label whose size nobody can tell
  // is left out.
  static DownloadList CheckAllDownloadSizeByLevelCurrent();
  static DownloadList CheckDownloadAllAssets();

  // After a login, which nothing may hold up: `done` is also called if the popup can't be shown or is left.
  void LoadAllAssetGame(engine::Callback<> done);
  void LoadPvPAssetGame();
  // These call `done` only when something was missing and all of it has come.
  void LoadABundleAsync(const std::string& label, int64_t size, engine::Callback<> done);
  void DownloadAllAssetSilientAsync(engine::Callback<> done);
  // Stays true once a silent run has begun: there is one at most until a restart.
  bool isDownloadingSilient() const { return hasBegunSilently; }

  // For the popup. `progress` gets the bytes that have come.
  engine::Routine Fetch(DownloadList list, std::function<void(int64_t)> progress, bool& isComplete);

 private:
  engine::Routine ShowDownloadPopup(DownloadList list, engine::Callback<> complete,
                                    engine::Callback<> otherwise);
  engine::Routine DownloadSilient(DownloadList list, engine::Callback<> done);

  engine::RunningRoutine silent;
  bool hasBegunSilently = false;
  engine::Block popups;
  std::shared_ptr<const engine::Download> latest;  // goes on when its run is stopped
};

}  // namespace game::kit
