/*
 * Moves a battle card along its lane until the ship claims it or its way ends. SetUp gives it its
 * look; StartDrop announces it and, after delayDrop, StartMoving opens the confirm zone and starts
 * the movement. Touched begins a hold, Update measures it and Parted cancels it. A full hold leads
 * to Confirm and the end of the way to Disappear; both report through their own callback and then
 * clear up in Remove.
 */
#include "game/battle/versus/cards/card_drop.h"

#include "engine/collision/contact.h"
#include "engine/tween/tween.h"
#include "game/core/play_area.h"
#include "game/core/util/effects.h"

namespace game::versus {
namespace {

bool IsShip(const engine::Contact& contact) { return contact.object.tag == engine::Name("Player"); }

// The outer lanes reach beyond the screen, so what is seen of a card keeps to its lane's inner side.
class LeansToMiddle : public Component {
 public:
  float share = 0;  // of its parent's distance from the middle

  // With share 0.2 and the parent at x 5 this sits at -1, and with the parent at -5 at 1, so it
  // leans inward on both sides. It needs a parent, and runs late to follow where that has moved in
  // this frame.
  void LateUpdate() override { object->SetPosition({-share * object->Parent()->WorldPosition().x, 0}); }
};
DESCRIBE(LeansToMiddle, share);

}  // namespace

using ParticleSystemExtension::PlayIfExisted;
using ParticleSystemExtension::StopIfExisted;

DESCRIBE(PvpItemCardDrop, vfxsChangeColorByTheme, graphicsChangeColorByTheme, lerpColorGraphic, vfxlLane,
         vfxlLaneHighlightOnHold, vfxAppear, vfxlDropping, vfxDisappear, vfxlHoldingConfirm, vfxConfirm,
         sfxStartAppear, sfxStartDrop, sfxStartHolding, sfxCancelHolding, sfxConfirm, delayDrop, durationDrop,
         confirmZoneCollider, rPositionYAutoDisappear, delayDeactive, durationHoldToConfirm, canvas,
         imgSymbol, imgIllust, imgHoldProgress, textNameCard, lerpTextColor);

void PvpItemCardDrop::SetUp(CardRef to) {
  card = to;
  card->ShowOn(*imgIllust, *imgSymbol);
  imgHoldProgress->picture = card->iconDropItem;
  textNameCard->SetText(card->name);
  textNameCard->color = card->Tint(lerpTextColor);
  card->Theme(vfxsChangeColorByTheme, graphicsChangeColorByTheme, lerpColorGraphic);
}

void PvpItemCardDrop::StartDrop(Vec2 position, float laneSize, ItemCallback onConfirmed,
                                ItemCallback onDisappeared) {
  onCardConfirmed = std::move(onConfirmed);
  onCardDisappeared = std::move(onDisappeared);
  isPlayerHoldingConfirm = false;
  canvas->object->SetActive(false);
  confirmZoneCollider->SetEnabled(false);
  object->SetWorldPosition({position.x, position.y, object->WorldPosition().z});
  imgHoldProgress->filled = 0;
  for (const Ref<Effect>& lane : {vfxlLane, vfxlLaneHighlightOnHold}) {
    // A lane size of 0 or less leaves the lanes at the scale that they have.
    if (lane && laneSize > 0) lane->object->SetScale({laneSize, 1, 1});
  }
  PlayIfExisted(vfxAppear.Get());
  sfxStartAppear.PlaySound();
  After(delayDrop, &PvpItemCardDrop::StartMoving);
}

void PvpItemCardDrop::StartMoving() {
  canvas->object->SetActive(true);
  confirmZoneCollider->SetEnabled(true);
  PlayIfExisted(vfxlLane.Get());
  PlayIfExisted(vfxlDropping.Get());
  sfxStartDrop.PlaySound();
  // The end is a share of half the play area's height: with -1.2 and a height of 10 the card goes
  // to y -6.
  tweenerDrop = engine::Tween(object)
                    .InWorld()
                    .MoveYTo(rPositionYAutoDisappear * UIPosToWorld::Get().worldRect.height / 2, durationDrop)
                    .Ease(engine::Ease::Linear)
                    .OnEnd(this, &PvpItemCardDrop::Disappear);
}

void PvpItemCardDrop::Touched(const engine::Contact& contact) {
  if (!IsShip(contact) || !confirmZoneCollider->IsEnabled()) return;
  // Without a hold time the touch itself confirms, which also keeps Update from dividing by zero.
  if (durationHoldToConfirm <= 0) return Confirm();
  PlayIfExisted(vfxlHoldingConfirm.Get());
  sfxStartHolding.PlaySound();
  PlayIfExisted(vfxlLaneHighlightOnHold.Get());
  isPlayerHoldingConfirm = true;
  timeStartHold = engine::Time().time;
}

void PvpItemCardDrop::Update() {
  if (!isPlayerHoldingConfirm) return;
  // Holding for 0.6 of 1.5 seconds fills the image to 0.4. Past 1 the card is confirmed, and
  // Remove clears the flag, so the next frame doesn't confirm it again.
  const float held = static_cast<float>(engine::Time().time - timeStartHold) / durationHoldToConfirm;
  if (held > 1) return Confirm();
  imgHoldProgress->filled = held;
}

void PvpItemCardDrop::Parted(const engine::Contact& contact) {
  // The test itself clears the flag, so a ship that parts without a hold cancels nothing. A broken
  // hold isn't kept: the next touch counts from zero.
  if (!IsShip(contact) || !std::exchange(isPlayerHoldingConfirm, false) || engine::App().Closing()) return;
  StopIfExisted(vfxlHoldingConfirm.Get());
  StopIfExisted(vfxlLaneHighlightOnHold.Get());
  sfxCancelHolding.PlaySound();
  imgHoldProgress->filled = 0;
}

void PvpItemCardDrop::Confirm() {
  PlayIfExisted(vfxConfirm.Get());
  sfxConfirm.PlaySound();
  // Called before Remove, so the receiver gets the card while it is still whole.
  onCardConfirmed(this);
  Remove();
}

void PvpItemCardDrop::Disappear() {
  PlayIfExisted(vfxDisappear.Get());
  onCardDisappeared(this);
  Remove();
}

void PvpItemCardDrop::Remove() {
  Cancel(&PvpItemCardDrop::StartMoving);  // a card that goes before it was seen must not come out
  isPlayerHoldingConfirm = false;         // first: a zone that is switched off parts from the ship
  canvas->object->SetActive(false);
  confirmZoneCollider->SetEnabled(false);
  if (vfxlDropping) vfxlDropping->Clear();
  ParticleSystemExtension::StopParticlesGroup({vfxlHoldingConfirm, vfxlLane, vfxlLaneHighlightOnHold});
  tweenerDrop.End();
  // The delay leaves the effect that Confirm or Disappear has just started some time to play
  // before the card is gone.
  engine::Destroy(*object, delayDeactive);
}

}  // namespace game::versus
