/*
 * Drives the scene in which a level is chosen: tabs that switch between the campaign, boss, heroic
 * and challenge pages, a gift on the first visit to a later mode, and the download of further
 * assets. The ways to a page meet in ShowGroup, which updates currentGroup and the tabs and lets
 * SlideTo move the shared layer. Start picks the first page from the mode last played and falls
 * back to the campaign when that mode is still closed. A second component, SelectSceneController,
 * brings tips and offers help after lost battles.
 */
#include "game/meta/campaign/scene/select_scene.h"

#include "engine/file/preferences.h"
#include "engine/tween/tween.h"
#include "engine/ui/properties.h"
#include "game/data/assets/loading.h"
#include "game/meta/campaign/heroic/scroll_3d.h"
#include "game/net/login/login.h"
#include "game/net/session/ask_until_told.h"
#include "game/state/progress/challenges/daily_challenge_manager.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/progress/map_suggestion.h"
#include "game/state/rewards/arrivals.h"
#include "game/ui/kit/claim_flow.h"
#include "game/ui/kit/downloads/download_manager.h"
#include "game/ui/kit/still_here.h"
#include "game/ui/kit/top_bar/top_bar.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"
#include "game/ui/popups/dialog_confirm.h"
#include "protocol/messages/daily_challenge.h"
#include "protocol/messages/passes.h"

namespace game::campaign {
using engine::Wording;
using progress::LevelDataRuntime::MaxLevelNormal;
using Group = BottomSelectUI::Group;

namespace {

// A group that opens with the campaign, and greets its first visitor with a gift.
struct LaterMode {
  Group group;
  int fromLevel;
  const char *visitedKey, *welcomeText;
  void (BottomSelectUI::*onClickLock)();

  bool IsOpen() const { return MaxLevelNormal() >= fromLevel; }
  // A closed group is never new. The key has to read 0 until Welcome sets it.
  bool IsNew() const { return IsOpen() && engine::Prefs().Int(visitedKey) == 0; }
};
constexpr LaterMode kLaterModes[] = {
    {Group::Boss, 6, "FVBM", "map-boss-welcome", &BottomSelectUI::OnClickLockBossMode},
    {Group::Heroic, 11, "FVH", "map-heroic-welcome", &BottomSelectUI::OnClickLockHeroic}};

// Null for the campaign and the daily challenge. Visit and Welcome use the result unchecked, so
// they take only groups of the table.
const LaterMode* LaterModeOf(Group group) {
  const auto found = std::ranges::find(kLaterModes, group, &LaterMode::group);
  return found == std::end(kLaterModes) ? nullptr : found;
}

constexpr int kFirstLevelWithHelp = 5;

}  // namespace

DESCRIBE(BottomSelectUI, layer, tabBar, requireDownloadAssetPopup, ShowCampaignGroup, ShowBossGroup,
         ShowHeroicGroup, ShowDailyChallengeGroup, DownloadMoreAssetAsync);

void BottomSelectUI::Start() {
  progress::DailyChallengeManager::TabWanted().Add(this, &BottomSelectUI::ShowDailyChallengeGroup);
  for (const LaterMode& mode : kLaterModes) {
    // Tabs are found by the enum's names, so a child of tabBar must be called like its group.
    const kit::View tab(&kit::View(tabBar.Get()).Find(engine::NameOf(mode.group)));
    tab.Show("Lock", !mode.IsOpen());
    tab.Get<kit::Badge>("Badge").Show(mode.IsNew());
    if (!mode.IsOpen()) tab.OnClick({}, {this, mode.onClickLock});
  }

  const GamePlayMode last = GameManager::Instance()->modePlay;
  const Group group = last == GamePlayMode::BossMode ? Group::Boss
                      : last == GamePlayMode::Heroic ? Group::Heroic
                                                     : Group::Campaign;
  const LaterMode* mode = LaterModeOf(group);
  mode && mode->IsOpen() ? Visit(group) : ShowCampaignGroup();
  if (mode && !mode->IsOpen()) {  // a quest may lead to what is not open yet
    // Otherwise modePlay would go on naming a closed mode; MapDialogs, for one, suggests a level
    // only in Campaign.
    GameManager::Instance()->modePlay = GamePlayMode::Campaign;
    After(1, mode->onClickLock);  // the loading screen has gone by then
  }
  Run(CheckAssetDependencyAsync());
  Ask(protocol::GetHeroicReward{});
}

void BottomSelectUI::OnClickLockBossMode() { ToastManager::Refuse(engine::Texts::Of("map-boss-locked")); }
void BottomSelectUI::OnClickLockHeroic() { ToastManager::Refuse(engine::Texts::Of("map-heroic-locked")); }

void BottomSelectUI::ShowCampaignGroup() {
  // Read before ShowGroup overwrites currentGroup. Only coming from the boss tab resets the
  // difficulty.
  if (currentGroup == Group::Boss) GameManager::Instance()->trialModePlay = TrialModePlay::NORMAL;
  ShowGroup(Group::Campaign);
}

// Without an answer the tab opens all the same.
engine::Routine BottomSelectUI::OpenChallenges() {
  if (currentGroup == Group::DailyChallenge) co_return;
  const kit::StillHere stillHere("DailyChallenge");
  namespace Challenges = progress::DailyChallengeManager;
  Challenges::Fetch();
  // Ends also when the request is no longer under way, so a failed one doesn't hold the tab back.
  co_await WaitFor([] { return Challenges::ReadyToGetData() || !AreOnTheirWay<protocol::GetDataDc>(); });
  if (!stillHere()) co_return;
  if (!Login::Get().IsOnline()) SayOffline();
  ShowGroup(Group::DailyChallenge);
}

void BottomSelectUI::ShowGroup(Group group) {
  openingChallenges.Stop();  // if another tab is chosen while they are still being read
  const Group before = std::exchange(currentGroup, group);
  if (before == group) return;
  if (const LaterMode* mode = LaterModeOf(group); mode && !mode->IsOpen()) return;

  for (int index = 0; engine::SceneObject * page : layer->object->Children()) {
    // The first child is group 1, as index grows before the cast: the order of the pages must
    // follow the enum.
    const Group own = static_cast<Group>(++index);
    page->Get<engine::FadeGroup>()->catchesTouches = own == group;
    kit::View(&kit::View(tabBar.Get()).Find(engine::NameOf(own))).Show("Selected", own == group);
    if (own == group) SlideTo(*page, group > before);
  }
}

// It comes in beside the groups on show. One that is still on its way out just returns.
void BottomSelectUI::SlideTo(engine::SceneObject& page, bool isFurther) {
  float& x = page.Get<engine::Frame>()->position.x;
  // A hidden page is put one width beyond the outermost one. With both ends at 0, a further page
  // lands at +kPageWidth, and the layer slides to minus that, which brings it into view.
  if (!page.IsActive()) x = isFurther ? lastPage += kPageWidth : firstPage -= kPageWidth;
  page.SetActive(true);
  engine::Tween(layer).To(engine::kAnchoredX, -x, 0.25f).OnEnd(this, [this, &page, x] {
    // Only now do the others go, as they stay visible while sliding out. Both ends shrink to the
    // page left, so the next one comes in right beside it.
    for (engine::SceneObject* one : layer->object->Children()) one->SetActive(one == &page);
    firstPage = lastPage = x;
  });
}

void BottomSelectUI::Visit(Group group) {
  if (!LaterModeOf(group)->IsOpen()) return;
  ShowGroup(group);
  // Hides the badge at once, while the group counts as new until Welcome stores the key half a
  // second later.
  kit::View(&kit::View(tabBar.Get()).Find(engine::NameOf(group))).Get<kit::Badge>("Badge").Show(false);
  progress::ClearSuggestion();
  Run(Welcome(group));
}

engine::Routine BottomSelectUI::Welcome(Group group) {
  co_await engine::Seconds(0.5f);
  const LaterMode& mode = *LaterModeOf(group);
  if (!mode.IsNew()) co_return;
  // Stored before the gift is claimed, so a later visit doesn't claim it again.
  engine::Prefs().Set(mode.visitedKey, 1);
  const rewards::Rewards gift{{RewardItem::Energy, 20}};
  // Now, since the greeting can be closed without its button.
  rewards::Claim(gift, ConsumeGemPos::NONE, {this, &rewards::Arrivals::Add});
  const auto show = [gift] { kit::ClaimFlow::Show({.title = Wording::Key("map-gift"), .rewards = gift}); };
  const Confirmation welcome{.title = Wording::Key("map-welcome"),
                             .content = Wording::Key(mode.welcomeText),
                             .isQuestion = false,
                             .yes = {this, show}};
  // The heroic map stands still behind it, however it is closed.
  const auto block = std::make_shared<engine::Token>(KtScroll3D::isBlock().Ask());
  // The closed callback holds the token, so the block outlasts this routine and ends with the
  // dialog.
  CanvasPopup::instance()->Show("ShowDialogConfirmOK", welcome,
                                {.closed = {this, [block] { block->End(); }}});
}

engine::Routine BottomSelectUI::CheckAssetDependencyAsync() {
  using AddressableUtils::CheckDownloadingDependency;
  const auto labelOf = [](int world) { return "Chapter" + std::to_string(world); };
  const int level = MaxLevelNormal(), worldSize = progress::LevelDataRuntime::kLevelsInWorld;
  bool& isNeeded = kit::DownloadAssetDependencyManager::NeedCheckAssetDependency();
  for (int world = 2; world <= 4; ++world) {
    // World 2 counts from the first level after world 1, world 3 from the first after world 2. The
    // flag is shared and outlives this check; a finished download clears it.
    if (level > (world - 1) * worldSize && CheckDownloadingDependency(labelOf(world)) != 0) isNeeded = true;
  }
  if (!isNeeded || level >= 4 * worldSize) co_return;

  // With 10 levels to a world, say, level 25 gives 25 / 10 + 1 = 3, so "Chapter3". Level 20 gives
  // 3 as well, one level ahead of the check above, and level 5 is raised to 2, the first world
  // checked.
  downloadDataLabel = labelOf(std::max(2, level / worldSize + 1));
  downloadSize = CheckDownloadingDependency(downloadDataLabel);
  if (downloadSize < 1) co_return;
  co_await engine::Seconds(1);
  requireDownloadAssetPopup->SetActive(true);
}

void BottomSelectUI::DownloadMoreAssetAsync() {
  if (!RequireOnline()) return;
  const auto done = [this] {
    requireDownloadAssetPopup->SetActive(false);
    kit::DownloadAssetDependencyManager::NeedCheckAssetDependency() = false;
  };
  // Label and size come from CheckAssetDependencyAsync, which sets them before it shows
  // requireDownloadAssetPopup.
  kit::DownloadAssetDependencyManager::Instance()->LoadABundleAsync(downloadDataLabel, downloadSize,
                                                                    {this, done});
}

// The scene's tips, and its help for a player who keeps losing.
class SelectSceneController : public Singleton<SelectSceneController> {
 public:
  engine::Ref<engine::SceneObject> infoBtn;

  void OnHelpLoseStreakBtnClick() { CanvasPopup::instance()->Show("ShowLoseStreakRecommend"); }

  void Start() override {
    infoBtn->SetActive(MaxLevelNormal() >= kFirstLevelWithHelp);
    if (Login::Get().IsOnline()) Run(ShowTip());
    // A reference, so that the reset below reaches GameManager. Help opens at a streak of 3 or
    // more, and the reset keeps the next start from opening it again.
    int& loseStreak = GameManager::Instance()->LoseStreak;
    if (loseStreak <= 2) return;
    loseStreak = 0;
    OnHelpLoseStreakBtnClick();
  }

 private:
  // Behind a dialog nobody would read it.
  static engine::Routine ShowTip() {
    co_await engine::Seconds(1);
    co_await engine::Until([] { return BackSystem::Instance()->isBackSystemFree(); });
    kit::TopBarControl::Instance()->ShowTopBarTipAndNotice();
  }
};
DESCRIBE(SelectSceneController, infoBtn, OnHelpLoseStreakBtnClick);

}  // namespace game::campaign
