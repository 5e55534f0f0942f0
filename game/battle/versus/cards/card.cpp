/*
 * Gathers the parameters that a card's effects ask for, and dresses widgets in its pictures and
 * theme colour.
 */
#include "game/battle/versus/cards/card.h"

#include "game/battle/versus/cards/card_effects.h"

namespace game::versus {

DESCRIBE(SOCardPvp, cardType, id, name, description, templateEffectControlSelf, templateEffectControlOpponent,
         symbolDropItem, iconDropItem, theme);

std::vector<PvPCardParamType> SOCardPvp::RequiredParamTypes() const {
  std::vector<PvPCardParamType> all;
  // A type that both effects ask for appears twice. Each template named here has to carry a
  // PvpCardEffectControl.
  for (const TemplateRef& effect : {templateEffectControlOpponent, templateEffectControlSelf}) {
    if (effect)
      std::ranges::copy(effect->Get<PvpCardEffectControl>()->RequiredParamTypes(), back_inserter(all));
  }
  return all;
}

void SOCardPvp::ShowOn(engine::Image& icon, engine::Image& symbol) const {
  icon.picture = iconDropItem;
  symbol.picture = symbolDropItem;
  // Set both ways, since a reused widget may still be hidden from a card without a symbol.
  symbol.object->SetActive(!symbolDropItem.name.Empty());
}

void SOCardPvp::Theme(const std::vector<Ref<Effect>>& effects,
                      const std::vector<Ref<engine::Image>>& graphics, float shareInGraphics) const {
  // Effects take the full theme, while graphics go a share of the way to it from the default
  // colour: 0 keeps the default, 1 is the theme.
  for (const Ref<Effect>& effect : effects) effect->SetColor(theme);
  for (const Ref<engine::Image>& graphic : graphics) graphic->color = Tint(shareInGraphics);
}

}  // namespace game::versus
