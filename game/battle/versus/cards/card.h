// A battle card: a file in assets/config/cards, which names up to two effect templates.
#pragma once

#include "engine/asset/config.h"
#include "engine/particles/effect.h"
#include "engine/text/texts.h"
#include "engine/ui/image.h"
#include "game/battle/versus/cards/card_params.h"

namespace game::versus {

using engine::Component;
using engine::Effect;
using engine::Ref;
using engine::Routine;
using engine::SceneObject;
using engine::TemplateRef;
using engine::Vec2;

enum class CardType { DRONE_ATTACK = 1, SEND_TRAP, SEND_DEBUFF, SHIP_ATTACK, BUFF };
ENUM_NAMES(CardType, DRONE_ATTACK, SEND_TRAP, SEND_DEBUFF, SHIP_ATTACK, BUFF);

struct SOCardPvp {
  CardType cardType = CardType::SEND_TRAP;
  int id = 0;  // its key between the two games
  engine::Wording name;
  std::string description;
  TemplateRef templateEffectControlSelf;
  // Only a card with this effect is sent. A buff's never runs: it merely lets the opponent see the card.
  TemplateRef templateEffectControlOpponent;
  engine::PictureRef symbolDropItem, iconDropItem;
  engine::Color theme;

  bool IsAffectSelf() const { return static_cast<bool>(templateEffectControlSelf); }
  bool IsAffectOpponent() const { return static_cast<bool>(templateEffectControlOpponent); }
  bool IsSendToOther() const { return cardType != CardType::BUFF; }
  int TypeAttack() const { return cardType == CardType::DRONE_ATTACK ? 0 : 1; }
  std::vector<PvPCardParamType> RequiredParamTypes() const;  // the opponent's effect's first

  // --- For whatever shows it ---
  engine::Color Tint(float shareOfTheme) const { return Lerp(engine::Color{}, theme, shareOfTheme); }
  void ShowOn(engine::Image& icon, engine::Image& symbol) const;
  void Theme(const std::vector<Ref<Effect>>& effects, const std::vector<Ref<engine::Image>>& graphics,
             float shareInGraphics) const;
};
using CardRef = engine::ConfigRef<SOCardPvp>;

}  // namespace game::versus
