/*
 * Works out which worlds are still to be downloaded and fetches them label by label, behind a
 * popup or silently. The popup path waits for its turn in ShowDownloadPopup, stops the silent run
 * and leaves it to the popup to call Fetch; the silent path calls Fetch itself. All runs share
 * `latest`, through which a new run sees a download that has outlived its own run. Fetch reports
 * success through a flag of its caller, because the routine ends in the same way after a failure.
 */
#include "game/ui/kit/downloads/download_manager.h"

#include "engine/platform/device.h"
#include "game/app/progress.h"
#include "game/data/assets/loading.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/ui/kit/downloads/download_popup.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::kit {

DESCRIBE(DownloadData, label, size);
DESCRIBE(DownloadList, labels);
DESCRIBE(DownloadAssetDependencyManager);

namespace {

constexpr int kLastWorld = 4;
constexpr double kProgressStep = 1.1;  // progress is told when it has grown by this factor

// Asks from world 2 up to the given world, but never beyond kLastWorld: 3 gives "Chapter2" and
// "Chapter3", 1 gives an empty list.
DownloadList MissingUpTo(int lastWorld) {
  DownloadList list;
  for (int world = 2; world <= std::min(lastWorld, kLastWorld); ++world) {
    const std::string label = "Chapter" + std::to_string(world);
    const int64_t size = AddressableUtils::CheckDownloadingDependency(label);
    if (size > 0) list.labels.push_back({label, size});
  }
  return list;
}

}  // namespace

int64_t DownloadList::Size() const {
  int64_t sum = 0;
  // Fetch skips sizes of 0 or less, so counting them as 0 keeps this sum equal to the last
  // progress that it tells.
  for (const DownloadData& data : labels) sum += std::max<int64_t>(data.size, 0);
  return sum;
}

bool& DownloadAssetDependencyManager::NeedCheckAssetDependency() {
  return progress::LevelDataRuntime::HasReachedNewWorld();
}

DownloadList DownloadAssetDependencyManager::CheckAllDownloadSizeByLevelCurrent() {
  // Next() counts from 1: with n levels in a world, level n still gives world 1, and n + 1 gives
  // world 2.
  return MissingUpTo((CampaignProgress::Get().Next() - 1) / progress::LevelDataRuntime::kLevelsInWorld + 1);
}
DownloadList DownloadAssetDependencyManager::CheckDownloadAllAssets() { return MissingUpTo(kLastWorld); }

void DownloadAssetDependencyManager::LoadAllAssetGame(engine::Callback<> done) {
  DownloadList list = CheckAllDownloadSizeByLevelCurrent();
  if (list.labels.empty()) return done();
  // The same callback serves for success and failure, so the login goes on either way.
  Run(ShowDownloadPopup(std::move(list), done, done));
}

void DownloadAssetDependencyManager::LoadPvPAssetGame() {
  DownloadList list = CheckDownloadAllAssets();
  if (list.labels.empty()) return;
  const engine::Callback<> tell(this, [] {
    ToastManager::ShowWithCustomColor(engine::Texts::Of("kit-downloaded"), {0, 1, 0});
  });
  Run(ShowDownloadPopup(std::move(list), tell, {}));
}

void DownloadAssetDependencyManager::LoadABundleAsync(const std::string& label, int64_t size,
                                                      engine::Callback<> done) {
  if (!engine::Device::Get().Online()) {
    engine::LogInfo("No connection! " + label + " can't be downloaded");
    return ToastManager::Refuse(engine::Texts::Of("network-none"));
  }
  Run(ShowDownloadPopup({{{label, size}}}, std::move(done), {}));
}

void DownloadAssetDependencyManager::DownloadAllAssetSilientAsync(engine::Callback<> done) {
  if (isDownloadingSilient() || popups.On()) return;
  DownloadList list = CheckDownloadAllAssets();
  // Returns before the flag is set, so a call that finds nothing missing doesn't use up the one
  // silent run.
  if (list.labels.empty()) return;
  hasBegunSilently = true;
  silent = Run(DownloadSilient(std::move(list), std::move(done)));
}

engine::Routine DownloadAssetDependencyManager::ShowDownloadPopup(DownloadList list,
                                                                  engine::Callback<> complete,
                                                                  engine::Callback<> otherwise) {
  while (popups.On()) co_await engine::NextTick();
  // Nothing is awaited between the end of the loop and this line, so two waiting runs can't both
  // take the turn. The token is held until this routine ends.
  const engine::Token turn = popups.Ask();
  // This stops only the routine. Its download goes on, and Fetch finds it in `latest`.
  silent.Stop();
  // Shared with the callback, which may still write to it when this routine has already been
  // stopped.
  const auto shown = std::make_shared<Ref<DownloadAssetsDependencyPopup>>();
  const ShowOptions options{
      .shown = {this, [shown](BasePopupUI* popup) { *shown = popup->Get<DownloadAssetsDependencyPopup>(); }}};
  const engine::Outcome opens = CanvasPopup::instance()->Show("ShowDownloadPopup", list, options);
  co_await opens;
  // Null if the popup never appeared; then the wait is skipped and `otherwise` is called.
  const Ref<DownloadAssetsDependencyPopup> popup = *shown;
  while (popup && popup->IsOpen()) co_await engine::NextTick();
  popup && popup->IsComplete() ? complete() : otherwise();
}

engine::Routine DownloadAssetDependencyManager::DownloadSilient(DownloadList list, engine::Callback<> done) {
  bool isComplete = false;
  const std::function<void(int64_t)> unseen = [](int64_t) {};
  co_await Fetch(list, unseen, isComplete);
  if (isComplete) done();
}

// `isComplete` must outlive the routine and be false at the start, since it is only ever set to
// true here.
engine::Routine DownloadAssetDependencyManager::Fetch(DownloadList list,
                                                      std::function<void(int64_t)> progress,
                                                      bool& isComplete) {
  int64_t before = 0;
  for (const auto& [label, size] : list.labels) {
    if (size <= 0) continue;
    while (latest && !latest->Ended() && latest->label != label) co_await engine::NextTick();
    // Kept for later runs: they wait while another label is still loading, but not if it is the
    // label they want themselves.
    const std::shared_ptr<const engine::Download> download = latest = engine::Fetch(label);
    for (double told = 0; !download->Ended();) {
      // After 0.5 the next report comes above 0.55. As `told` starts at 0, the first progress
      // above 0 is reported at once.
      if (download->progress > told * kProgressStep) {
        engine::LogInfo(engine::Format("Downloading...{0} of {1}", download->progress, label));
        told = download->progress;
        // The sum over the whole list: with 100 bytes from earlier labels, half of a label of 200
        // gives 200.
        progress(before + std::llround(static_cast<double>(size) * told));
      }
      co_await engine::NextTick();
    }
    // The first failure ends the run with the flag still false; later labels aren't tried.
    if (!download->done.Ok())
      co_return engine::LogError("Download dependencies async error! " + label + ": " + download->failure);
    engine::LogInfo("Download " + label + " success!");
    // Makes up for the step above: after a report at 0.95 the next would need more than 1.045, so
    // the end has to be told here.
    progress(before += size);
  }
  isComplete = true;
}

}  // namespace game::kit
