/*
 * Plays the flight of a card that either player has used. UIShowSendPvpCard subscribes to four
 * events of the card manager and maps each to a player and a direction. It then hands the card to
 * that player's UICardPvpFly, which dresses the frame, waits, moves it and hides it on arrival.
 * Each player has a separate flyer, so both can be in the air at once, while a new card of the
 * same player replaces the earlier one.
 */
#include "game/battle/versus/cards/card_overlay.h"

#include "engine/tween/tween.h"
#include "engine/ui/properties.h"
#include "game/battle/versus/cards/card_manager.h"
#include "game/core/util/effects.h"

namespace game::versus {

using ParticleSystemExtension::PlayIfExisted;

DESCRIBE(UICardPvpFly, cardObject, cardImage, cardSymbol, delayAppearCard, delayEnableCardImage,
         delayBeforFlying, vfxAppear, vfxlFlying, vfxApplyOnForward, vfxApplyOnBackward, originPosition,
         backwardEndPosition, forwardEndPosition, durationFly, easeFlyForward, easeFlyBackward,
         particlesAffectedByCardTheme, graphicAffectedByCardTheme, lerpGraphicColor, sfxApplyForward,
         sfxApplyBackward);
DESCRIBE(UIShowSendPvpCard, sfxStartSendCardFromSelf, sfxStartSendCardFromOther, vfxHighlightSenderSelf,
         vfxHighlightSenderOther, cardFlyFromSelf, cardFlyFromOther);

void UICardPvpFly::SpawnAndFly(CardRef card, bool isForward) {
  // The earlier flight is ended before the frame returns to its origin, or it would go on moving
  // the frame under the new card.
  tweenFly.Complete();
  StopRoutines();  // of a card that has not set off yet
  Get<engine::Frame>()->SetAnchoredPosition(originPosition);
  card->ShowOn(*cardImage, *cardSymbol);
  card->Theme(particlesAffectedByCardTheme, graphicAffectedByCardTheme, lerpGraphicColor);
  Run(Fly(isForward));
}

// With the default times a forward card shows after 0.2 + 0.2 = 0.4 seconds and arrives at 1.4. A
// backward card skips the second wait, so it shows at 0.2 and arrives at 1.2.
Routine UICardPvpFly::Fly(bool isForward) {
  co_await engine::Seconds(delayAppearCard);
  PlayIfExisted(vfxAppear.Get());
  PlayIfExisted(vfxlFlying.Get());
  if (isForward) co_await engine::Seconds(delayEnableCardImage);
  cardObject->SetActive(true);
  tweenFly = engine::Tween(Get<engine::Frame>())
                 .To(engine::kAnchored, isForward ? forwardEndPosition : backwardEndPosition, durationFly)
                 .Ease(isForward ? easeFlyForward : easeFlyBackward)
                 .Delay(delayBeforFlying)
                 .OnEnd(this, [this, isForward] { Arrive(isForward); });
}

void UICardPvpFly::Arrive(bool isForward) {
  PlayIfExisted((isForward ? vfxApplyOnForward : vfxApplyOnBackward).Get());
  (isForward ? sfxApplyForward : sfxApplyBackward).PlaySound();
  cardObject->SetActive(false);
  ParticleSystemExtension::StopIfExisted(vfxlFlying.Get());
}

void UIShowSendPvpCard::Start() {
  // Only a canvas at the scene's root fills the screen.
  object->SetParent(nullptr, engine::KeepPlace::Local);
  // The manager has to exist by now, since this is the only place that subscribes.
  if (!PvpCardManager::IsExistInstance()) return;
  PvpCardManager& cards = *PvpCardManager::Instance();
  const auto show = [this](engine::Event<CardRef>& event, bool isFromSelf, bool isForward) {
    // The flags are captured by copy because the handler outlives this call.
    event.Add(this, [=, this](CardRef card) { Show(card, isFromSelf, isForward); });
  };
  show(cards.onSendCardToOther, true, true);
  show(cards.onSendCardToSelf, true, false);
  show(cards.onReceivedCardFromOther, false, true);
  show(cards.onOtherApplyCardForThemself, false, false);
}

void UIShowSendPvpCard::Show(CardRef card, bool isFromSelf, bool isForward) {
  (isFromSelf ? sfxStartSendCardFromSelf : sfxStartSendCardFromOther).PlaySound();
  PlayIfExisted((isFromSelf ? vfxHighlightSenderSelf : vfxHighlightSenderOther).Get());
  UICardPvpFly& fly = *(isFromSelf ? cardFlyFromSelf : cardFlyFromOther);
  isForward ? fly.SpawnAndFlyForward(card) : fly.SpawnAndFlyBackward(card);
}

}  // namespace game::versus
