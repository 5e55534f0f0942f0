// The cards of a PvP battle: drops them, sends or applies the one that is picked, and runs the effects of
// those that arrive. A scene gets all of it, with the flying cards, from the template "versus/cards".
#pragma once

#include "game/battle/versus/cards/card_drop.h"
#include "game/battle/versus/cards/card_effects.h"
#include "game/battle/versus/cards/drop_logic.h"

namespace game::versus {

class PvpCardManager : public TessarSingleton<PvpCardManager> {
 public:
  std::vector<CardRef> allCardSOs;
  float delayDestroyCardEffectControl = 1;
  float delayApplyCard = 3;      // from the pick or the arrival to the effect's start
  int numCardDrops = 3;          // without a drop logic
  float rPositionYSpawn = 0.8f;  // in half heights of the play area
  TemplateRef templateItemCardDefault;
  Ref<CardDropLogicControl> dropLogicControl;
  bool isTestApplyCardForSelf = false;  // a picked card arrives here in place of being sent
  bool isEnableLog = true;

  engine::Event<CardRef> onSendCardToOther, onSendCardToSelf;                   // this player picked it
  engine::Event<CardRef> onReceivedCardFromOther, onOtherApplyCardForThemself;  // the opponent did

  // --- Drops. The callback runs when the last card is picked or gone, unless another drop comes first. ---
  void DropCards(engine::Callback<> onEnd = {});
  void DropCards(const std::vector<CardRef>& cards, engine::Callback<> onEnd = {});  // empty ones leave a gap
  void ClearAllItemCardDropped();
  void OnCardConfirmed(PvpItemCardDrop* item);   // the player picked it
  void OnCardDisappeard(PvpItemCardDrop* item);  // it is gone without being picked
  bool IsEndDropAndSelectCard() const { return isEndDropAndSelectCard; }

  // --- Effects ---
  void ApplyCardEffect(std::string_view text);  // as the opponent sent it
  void ApplyCardEffect(int id, const CardParams& params);
  void ApplyCardEffect(CardRef card, const CardParams& params);
  void ApplyCardEffectSelf(CardRef card);
  void OnCardEffectEnd(PvpCardEffectControl* effect);
  void OnEndPlay();  // cancels the running effects, and those that still wait

  const std::vector<CardRef>& CardsOfType(CardType type) { return dictCardsByType[type]; }

  void Created() override;

 private:
  void EndDrop();
  void SendToOpponent(const SOCardPvp& card);
  Routine StartEffect(TemplateRef source, std::optional<CardParams> params);
  void LogCard(const std::string& line) const;

  std::map<int, CardRef> dictCardPvpById;
  std::map<CardType, std::vector<CardRef>> dictCardsByType;
  std::vector<Ref<PvpItemCardDrop>> spawnedItemCardDrops;
  std::vector<Ref<PvpCardEffectControl>> spawnedCardEffectControls;
  engine::Callback<> onEndDropAndSelectCard;
  bool isEndDropAndSelectCard = false;
};

}  // namespace game::versus
