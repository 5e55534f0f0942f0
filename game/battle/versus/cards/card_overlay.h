// Shows the cards of both players fly: forward to the other one, or back to whoever picked a buff.
#pragma once

#include "engine/tween/tweens.h"
#include "engine/ui/frame.h"
#include "game/battle/versus/cards/card.h"
#include "game/fx/sound_fx.h"

namespace game::versus {

// Moves the frame of its own object.
class UICardPvpFly : public Component {
 public:
  Ref<SceneObject> cardObject;
  Ref<engine::Image> cardImage, cardSymbol;
  float delayAppearCard = 0.2f, delayEnableCardImage = 0.2f, delayBeforFlying = 0;
  Ref<Effect> vfxAppear, vfxlFlying, vfxApplyOnForward, vfxApplyOnBackward;
  Vec2 originPosition, backwardEndPosition, forwardEndPosition;  // anchored
  float durationFly = 1;
  engine::Ease easeFlyForward = engine::Ease::InExpo, easeFlyBackward = engine::Ease::InBack;
  std::vector<Ref<Effect>> particlesAffectedByCardTheme;
  std::vector<Ref<engine::Image>> graphicAffectedByCardTheme;
  float lerpGraphicColor = 1;
  SoundFxToPlay sfxApplyForward, sfxApplyBackward;

  void SpawnAndFlyForward(CardRef card) { SpawnAndFly(card, true); }
  void SpawnAndFlyBackward(CardRef card) { SpawnAndFly(card, false); }

 private:
  void SpawnAndFly(CardRef card, bool isForward);
  Routine Fly(bool isForward);
  void Arrive(bool isForward);

  engine::RunningTween tweenFly;
};

class UIShowSendPvpCard : public Component {
 public:
  SoundFxToPlay sfxStartSendCardFromSelf, sfxStartSendCardFromOther;
  Ref<Effect> vfxHighlightSenderSelf, vfxHighlightSenderOther;  // on the players' panels
  Ref<UICardPvpFly> cardFlyFromSelf, cardFlyFromOther;

  void Start() override;

 private:
  void Show(CardRef card, bool isFromSelf, bool isForward);
};

}  // namespace game::versus
