/*
 * Turns an item's name, rarity and modifiers into text, looking up names and modifier descriptions
 * in the equipment catalog.
 */
#include "game/meta/ships/equipment/item_words.h"

#include "game/state/ships/equipment/catalog.h"
#include "game/ui/kit/key_or_text.h"

namespace game::ships {

engine::Wording NameWord(ItemName item) {
  return kit::KeyOrText(EquipmentDataSOProvider::GetItemNameStr(item));
}

engine::Wording RarityWord(ItemRarity rarity) {
  return engine::Wording::Key(engine::Format("gear-rarity-{0}", rarity));
}

std::string SetDecsString(const ModRawData& modifier) {
  constexpr size_t kMostValues = 5;
  const ModifierSkillDetailSO* entry = EquipmentDataSOProvider::GetModifierSOByID(modifier.id);
  if (!entry || modifier.v.empty() || modifier.v.size() > kMostValues) return {};
  std::vector<float> v = modifier.v;
  // Fills up with zeros so that one Format call serves each allowed count: {12, 3} becomes {12, 3,
  // 0, 0, 0}.
  v.resize(kMostValues);
  return engine::Format(entry->decs.Now(), v[0], v[1], v[2], v[3], v[4]);
}

}  // namespace game::ships
