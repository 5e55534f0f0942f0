/*
 * Offers more of a stage's reward for a video and pays it out. LoseUIDecideToShow() stores the
 * offer and shows it, the button starts the video, and the video's callback DelayDouble() books
 * the reward and counts it up in the matching cell. The stored offer is the shared state: without
 * it nothing is shown or granted. The screen must set rewardGroup and btnsCanvasGroup before the
 * grant, since both are used there.
 */
#include "game/battle/results/double_reward_money_ad.h"

#include "engine/tween/tween.h"
#include "game/battle/results/in_game_progress_manager.h"
#include "game/core/ui/ui_extension.h"
#include "game/data/currency/currency_data.h"
#include "game/services/ads/ads_manager.h"
#include "game/state/progress/stages/end_offers.h"
#include "game/state/rewards/reward_looks.h"

namespace game {

DESCRIBE(DoubleRewardMoneyAd, btn, coinFather, allCoins, rewardTxt, rewardIconImg, OnDoubleRewardBtnClick);

namespace {

engine::Wording OfferText(const rewards::RewardBonus& offer, DailyChallengeType challenge,
                          const progress::StageResult& result) {
  // The factor is added when it fits exactly: 250 gold earned and 1000 offered read "+1,000 (x4)",
  // while 900 offered read "+900".
  if (offer.rewardItem == RewardItem::Gold)
    return engine::Format("+{0:N0}{1}", offer.amount,
                          offer.amount == 4 * result.Earned(RewardItem::Gold) ? " (x4)" : "");
  if (challenge == DailyChallengeType::Stone) return engine::Wording::Key("result-bonus", 1);
  return engine::Wording::Key(
      "result-up-to", challenge == DailyChallengeType::Gem ? progress::MostGemsByVideo(result.level) : 3);
}

}  // namespace

void DoubleRewardMoneyAd::LoseUIDecideToShow() {
  const progress::StageResult& result = InGameProgressManager::Instance()->result;
  const DailyChallengeType challenge = GameManager::Instance()->dailyChallengeType;
  doubleReward = progress::GetDoubleReward(result, challenge);
  if (!doubleReward) return;
  UIExtension::ShowCanvas(Get<engine::FadeGroup>());
  engine::Tween(object).ScaleTo(0.9f, 0.4f).Ease(engine::Ease::Linear).BackAndForth();
  rewardIconImg->picture = rewards::IconOf(doubleReward->rewardItem);
  // In Heroic mode the label keeps the text it has.
  if (result.mode != GamePlayMode::Heroic) rewardTxt->SetText(OfferText(*doubleReward, challenge, result));
}

void DoubleRewardMoneyAd::OnDoubleRewardBtnClick() {
  services::AdsManager::Instance()->ShowVideoAds(services::VideoPosOls::DoubleGold,
                                                 {this, &DoubleRewardMoneyAd::DelayDouble});
}

void DoubleRewardMoneyAd::DelayDouble() {
  if (!doubleReward) return;
  // Emptied before the grant, so a second callback finds nothing to pay.
  const auto [item, amount] = *std::exchange(doubleReward, std::nullopt);
  InGameProgressManager& stage = *InGameProgressManager::Instance();
  // Read before the grant, as the count starts here: 250 earned and 1000 granted run from 250 to
  // 1250.
  const int before = stage.result.Earned(item);
  stage.IncreaseResource(item, amount);
  CurrencyDataSystem::ChangeCurrency(item, amount);
  FindCoinSheet(item);
  Run(CountUp(before, before + amount));
}

void DoubleRewardMoneyAd::FindCoinSheet(RewardItem item) {
  // Cells are told apart by their object's name, which must equal the item's name. Without a match
  // the count runs unseen, and HasCell() tells the screen to fill its list again.
  const std::vector<kit::ItemInfoIcon*> cells = rewardGroup->AllBelow<kit::ItemInfoIcon>();
  const auto found = std::ranges::find(
      cells, engine::NameOf(item), [](const kit::ItemInfoIcon* cell) { return cell->object->name.Text(); });
  rewardDestination = found == cells.end() ? nullptr : *found;
}

engine::Routine DoubleRewardMoneyAd::CountUp(int from, int to) {
  // Both groups are locked for the wait and the count, 1.85 seconds together. The screen's buttons
  // are released afterwards; the offer's own group stays locked, as it is used up.
  btnsCanvasGroup->interactable = Get<engine::FadeGroup>()->interactable = false;
  co_await engine::Seconds(0.35f);
  const auto showCount = [this](int count) {
    if (rewardDestination) rewardDestination->SetText(engine::Format("{0:N0}", count));
  };
  co_await engine::Tween(this).Roll(from, to, 1.5f, showCount);
  btnsCanvasGroup->interactable = true;
  btn->object->SetActive(false);
  onGranted.Raise();
}

}  // namespace game
