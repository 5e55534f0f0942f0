/*
 * Drops cards into lanes and turns the picked one into effects, here or on the opponent's device.
 * A pick clears the other cards, is sent as text if it affects the opponent, and starts its own
 * effect if it affects this player. Text that arrives is parsed, has its drone values limited and
 * is looked up by id, and then either starts an effect or only raises an event. Both directions
 * meet in StartEffect, which waits, clones the template and lists the clone until it reports its
 * end.
 */
#include "game/battle/versus/cards/card_manager.h"

#include <ranges>

#include "game/core/play_area.h"
#include "game/core/util/random_utility.h"
#include "game/state/pvp/match/pvp_ws_extension.h"

namespace game::versus {

DESCRIBE(PvpCardManager, allCardSOs, delayDestroyCardEffectControl, delayApplyCard, numCardDrops,
         rPositionYSpawn, templateItemCardDefault, dropLogicControl, isTestApplyCardForSelf, isEnableLog);

void PvpCardManager::Created() {
  TessarSingleton::Created();
  // The base call can leave this object dying, and then it must not set itself up.
  if (object->Dying()) return;
  for (const CardRef card : allCardSOs) {
    // If two cards share an id, the later one is found by id, while both stay in the list of their
    // type.
    dictCardPvpById[card->id] = card;
    dictCardsByType[card->cardType].push_back(card);
  }
  LogCard("Init DictCardPvp: Count " + std::to_string(dictCardPvpById.size()));
  if (dropLogicControl) dropLogicControl->SetUp(CardDropLogicControl::kNoSeed);
}

void PvpCardManager::LogCard(const std::string& line) const {
  if (isEnableLog) engine::LogInfo(line);
}

// --- Drops ---

void PvpCardManager::DropCards(engine::Callback<> onEnd) {
  if (dropLogicControl)
    return DropCards(dropLogicControl->GetNextCardsToDrop(CardDropLogicControl::kNoSeed), std::move(onEnd));
  const std::vector<int> order = RandomUtility::GetShuffledIndexArray(static_cast<int>(allCardSOs.size()));
  std::vector<CardRef> cards;
  // The modulo reuses the shuffled order when there are fewer cards than drops: an order of 1, 0
  // with three drops gives 1, 0, 1.
  for (int i = 0; i < numCardDrops && !order.empty(); ++i)
    cards.push_back(allCardSOs[order[i % order.size()]]);
  DropCards(cards, std::move(onEnd));
}

void PvpCardManager::DropCards(const std::vector<CardRef>& cards, engine::Callback<> onEnd) {
  // The old callback is discarded before the old cards are cleared, since clearing the last one
  // calls EndDrop. For the same reason the flag is reset only afterwards.
  onEndDropAndSelectCard = {};
  ClearAllItemCardDropped();
  onEndDropAndSelectCard = std::move(onEnd);
  isEndDropAndSelectCard = false;
  const Rect area = UIPosToWorld::Get().worldRect;
  for (size_t lane = 0; lane < cards.size(); ++lane) {
    if (!cards[lane]) continue;
    // Empty cards count towards the width, which is how they leave a gap. In an area 12 wide,
    // three cards get lanes of 4 centred at -4, 0 and 4.
    const float laneSize = area.width / static_cast<float>(cards.size());
    const Vec2 at{(static_cast<float>(lane) + 0.5f) * laneSize - area.width / 2,
                  rPositionYSpawn * area.height / 2};
    auto& item = *engine::Clone(*templateItemCardDefault, {.parent = object}).Get<PvpItemCardDrop>();
    // Listed before StartDrop, so that the item can be found and removed whenever it reports back.
    spawnedItemCardDrops.emplace_back(&item);
    item.SetUp(cards[lane]);
    item.StartDrop(at, laneSize, {this, &PvpCardManager::OnCardConfirmed},
                   {this, &PvpCardManager::OnCardDisappeard});
  }
  if (spawnedItemCardDrops.empty()) EndDrop();
}

void PvpCardManager::ClearAllItemCardDropped() {
  const auto items = spawnedItemCardDrops;  // each takes itself off the list
  for (const Ref<PvpItemCardDrop>& item : items | std::views::reverse) item->Disappear();
}

void PvpCardManager::OnCardDisappeard(PvpItemCardDrop* item) {
  std::erase(spawnedItemCardDrops, Ref<PvpItemCardDrop>(item));
  if (spawnedItemCardDrops.empty()) EndDrop();
}

// The callback is taken out of the field before it runs. It may therefore start a new drop that
// stores its own callback, and a repeated EndDrop has nothing left to call.
void PvpCardManager::EndDrop() {
  isEndDropAndSelectCard = true;
  std::exchange(onEndDropAndSelectCard, {})();
}

// The picked card leaves the list first, so clearing the rest doesn't make it disappear as well. A
// second card confirmed after that is no longer listed and is ignored.
void PvpCardManager::OnCardConfirmed(PvpItemCardDrop* item) {
  if (std::erase(spawnedItemCardDrops, Ref<PvpItemCardDrop>(item)) == 0) return;  // a card is picked once
  ClearAllItemCardDropped();
  const CardRef card = item->Card();
  if (!card) return;
  if (card->IsAffectOpponent()) SendToOpponent(*card);
  ApplyCardEffectSelf(card);
  (card->IsSendToOther() ? onSendCardToOther : onSendCardToSelf).Raise(card);
  if (spawnedItemCardDrops.empty()) EndDrop();  // else the end callback has begun the next drop
}

void PvpCardManager::SendToOpponent(const SOCardPvp& card) {
  CardParams params{{PARAM_CARD_ID, static_cast<float>(card.id)}};
  PvPCardEffectParamHandler::AddParamsToDictionary(params, card.RequiredParamTypes());
  const std::string text = DictionaryParamsToString(params);
  // The test mode feeds the finished text back in, so it goes through the same parsing and limits
  // as a card that arrives.
  if (isTestApplyCardForSelf) return ApplyCardEffect(text);
  pvp::PvPWSExtension::UserAttack(card.TypeAttack(), text);
}

// --- Effects ---

void PvpCardManager::ApplyCardEffect(std::string_view text) {
  CardParams params = StringToDictionaryParams(text);
  LogCard("Card attack data: Length = " + std::to_string(params.Size()));
  if (!params.Has(PARAM_CARD_ID)) return;
  const int id = RoundedParam(params[PARAM_CARD_ID]);
  LogCard("Received Card Id = " + std::to_string(id));
  // Has to come before the lookup, because the effect uses these values as they are.
  CheckDroneParams(params);
  ApplyCardEffect(id, params);
}

void PvpCardManager::ApplyCardEffect(int id, const CardParams& params) {
  const auto found = dictCardPvpById.find(id);
  if (found == dictCardPvpById.end()) return;
  const CardRef card = found->second;
  if (card->IsSendToOther()) {
    LogCard("Apply Attack card of opponent: " + card->name.Now());
    ApplyCardEffect(card, params);
  } else {
    LogCard("Notify opponent use card for themself: " + card->name.Now());
    onOtherApplyCardForThemself.Raise(card);
  }
}

void PvpCardManager::ApplyCardEffect(CardRef card, const CardParams& params) {
  if (!card || !card->IsAffectOpponent()) return;
  LogCard("Notify event received card (for UI)");
  // Raised before the wait in StartEffect, so listeners learn of the card delayApplyCard seconds
  // before its effect starts.
  onReceivedCardFromOther.Raise(card);
  Run(StartEffect(card->templateEffectControlOpponent, params));
}

void PvpCardManager::ApplyCardEffectSelf(CardRef card) {
  if (card && card->IsAffectSelf()) Run(StartEffect(card->templateEffectControlSelf, std::nullopt));
}

// The parameters are taken by value because the routine outlives its caller; a reference would
// dangle after the wait. The effect gets a pointer that is valid only during StartApplyEffect.
// Without parameters it gets null and keeps the values of its template.
Routine PvpCardManager::StartEffect(TemplateRef source, std::optional<CardParams> params) {
  co_await engine::Seconds(delayApplyCard);
  auto& effect = *engine::Clone(*source, {.parent = object}).Get<PvpCardEffectControl>();
  spawnedCardEffectControls.emplace_back(&effect);
  effect.StartApplyEffect({this, &PvpCardManager::OnCardEffectEnd}, params ? &*params : nullptr);
}

void PvpCardManager::OnCardEffectEnd(PvpCardEffectControl* effect) {
  std::erase(spawnedCardEffectControls, Ref<PvpCardEffectControl>(effect));
  engine::Destroy(*effect->object, delayDestroyCardEffectControl);
}

// Stopping the routines drops effects that still wait. The list is moved out first because each
// cancel calls OnCardEffectEnd, which erases from it and would disturb the loop.
void PvpCardManager::OnEndPlay() {
  StopRoutines();
  const auto running = std::exchange(spawnedCardEffectControls, {});
  for (const Ref<PvpCardEffectControl>& effect : running | std::views::reverse) effect->CancelApplyEffect();
}

}  // namespace game::versus
