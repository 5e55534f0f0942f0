// A card in the play area. It slides along its lane, and the ship picks it by staying on it.
#pragma once

#include "engine/collision/collider.h"
#include "engine/tween/tweens.h"
#include "engine/ui/canvas.h"
#include "engine/ui/label.h"
#include "game/battle/versus/cards/card.h"
#include "game/fx/sound_fx.h"

namespace game::versus {

class PvpItemCardDrop : public Component {
 public:
  using ItemCallback = engine::Callback<PvpItemCardDrop*>;

  std::vector<Ref<Effect>> vfxsChangeColorByTheme;
  std::vector<Ref<engine::Image>> graphicsChangeColorByTheme;
  float lerpColorGraphic = 1;
  Ref<Effect> vfxlLane, vfxlLaneHighlightOnHold;  // one world unit wide
  Ref<Effect> vfxAppear, vfxlDropping, vfxDisappear, vfxlHoldingConfirm, vfxConfirm;
  SoundFxToPlay sfxStartAppear, sfxStartDrop, sfxStartHolding, sfxCancelHolding, sfxConfirm;
  float delayDrop = 1, durationDrop = 10;
  Ref<engine::Collider> confirmZoneCollider;  // on this object
  float rPositionYAutoDisappear = 1;          // the lane's end, in half heights of the play area
  float delayDeactive = 0.5f;
  float durationHoldToConfirm = 1;
  Ref<engine::Canvas> canvas;  // the face
  Ref<engine::Image> imgSymbol, imgIllust, imgHoldProgress;
  Ref<engine::Label> textNameCard;
  float lerpTextColor = 0.5f;

  CardRef Card() const { return card; }
  void SetUp(CardRef to);
  void StartDrop(Vec2 position, float laneSize, ItemCallback onConfirmed, ItemCallback onDisappeared);
  void Disappear();

  void Update() override;
  void Touched(const engine::Contact& contact) override;
  void Parted(const engine::Contact& contact) override;

 private:
  void StartMoving();
  void Confirm();
  void Remove();

  CardRef card;
  engine::RunningTween tweenerDrop;
  bool isPlayerHoldingConfirm = false;
  double timeStartHold = 0;
  ItemCallback onCardConfirmed, onCardDisappeared;
};

}  // namespace game::versus
