/*
 * Shared helpers for quest and event rows. Some paint a row from a claim status or a count; the
 * rest claim prizes, scroll lists, close a popup at midnight or lead the player to another screen.
 */
#include "game/meta/liveops/parts/milestone_rows.h"

#include "game/app/loading.h"
#include "game/app/new_day.h"
#include "game/state/rewards/reward_draws.h"
#include "game/state/rewards/shop_choice.h"

namespace game::liveops {

void ShowMilestone(kit::View row, ClaimTrack::Status status, kit::ClaimButton::State notMet) {
  using State = kit::ClaimButton::State;
  // The status serves as the index, so the entries must stand in the order of ClaimTrack::Status:
  // not met, claimable, claimed.
  const State state = std::array{notMet, State::Claim, State::Claimed}[static_cast<size_t>(status)];
  row.SetPicture({}, kit::ClaimButton::CardFor(state));
  row.Get<kit::ClaimButton>("Action").Set(state);
}

void ShowCount(kit::View row, int count, int goal) {
  kit::ProgressBar& bar = row.Get<kit::ProgressBar>("Bar");
  // A goal of 0 gives an empty bar instead of a division by zero. 12 of 10 passes a share of 1.2.
  bar.SetShare(goal > 0 ? static_cast<float>(count) / static_cast<float>(goal) : 0);
  bar.text->SetText(engine::Format("{0:N0}/{1:N0}", count, goal));
}

void ShowPrizeMarks(kit::View prize, ClaimTrack::Status status) {
  prize.Show("Locked", status == ClaimTrack::Status::NotMet);
  prize.Show("Notice", status == ClaimTrack::Status::Claimable);
  prize.Show("Done", status == ClaimTrack::Status::Claimed);
}

void ScrollDownTo(kit::List& list, int row) {
  // One step is a cell and its spacing: with 100 and 10, row 3 starts at 330. Rows count from 0.
  const float gap = list.cells->size.y + list.cells->spacing.y;
  list.cells->Get<engine::ScrollView>()->ScrollTo({0, gap * static_cast<float>(row)}, true);
}

bool ClaimEventPrize(rewards::Rewards prize, engine::Callback<> taken) {
  for (rewards::RewardBonus& entry : prize) entry.rewardItem = rewards::GetRewardItem(entry.rewardItem);
  return kit::ClaimFlow::Claim(
      {.rewards = std::move(prize), .server = kit::ClaimFlow::Server::MustHear, .taken = std::move(taken)});
}

static engine::Routine CloseOnceFree(BasePopupUI& popup) {
  // The close goes through the back system, so it waits until that is unlocked.
  co_await engine::Until([] { return !BackSystem::Instance()->isLock(); });
  popup.CloseByBackSystem();
}

void CloseAtMidnight(BasePopupUI& popup) {
  NewDay().Add(&popup, [&popup] {
    if (popup.IsOpen()) popup.Run(CloseOnceFree(popup));
  });
}

void GoToLevels(GamePlayMode mode) {
  GameManager::Instance()->modePlay = mode;
  WaitScene::Instance()->LoadScene(SceneName::NEW_SelectLevel);
}

void GoToHangar(ships::Tab tab) {
  // The tab is stored before the load, which carries only the scene's name.
  ships::UpgradeSceneManager::Get().Tab = tab;
  WaitScene::Instance()->LoadScene(SceneName::Upgrade);
}

void GoToShop(int tab) { CanvasPopup::instance()->Show("ShowDialogIAP", rewards::ShopChoice{tab}); }

void LeaveForShop(BasePopupUI& popup) {
  popup.CloseByBackSystem();
  GoToShop(rewards::ShopChoice::kCrystals);
}

}  // namespace game::liveops
