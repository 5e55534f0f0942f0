/*
 * Answers each pickup with a sound and, where a template is set, an effect hung on the ship; the
 * pickup methods differ only in what they hand to Show.
 */
#include "game/battle/player/look/player_item_collector_effect.h"

#include "engine/object/pool.h"
#include "engine/particles/effect.h"

namespace game {

DESCRIBE(PlayerItemCollectorEffect, vfxCollectSilver, vfxCollectGold, vfxCollectInfiniteStone,
         colorEffectCollectGem, sfxCollectSilverCoin, sfxCollectGoldCoin, sfxCollectInfiniteStone,
         CollectCoin, CollectGem);

void PlayerItemCollectorEffect::CollectCoin(int coinType) {
  // A coin type other than these two is passed over in silence.
  if (coinType == kGold) Show(vfxCollectGold, sfxCollectGoldCoin);
  if (coinType == kSilver) Show(vfxCollectSilver, sfxCollectSilverCoin);
}

void PlayerItemCollectorEffect::Show(const engine::TemplateRef& effect, const SoundFxToPlay& sound,
                                     std::optional<engine::Color> color) {
  // Comes before the check for a template, so a pickup without an effect is still heard.
  sound.PlaySound();
  if (!effect) return;
  // Spawned inactive so that the color is in place before the effect is switched on.
  SceneObject& shown = Spawn(*effect, {.parent = object, .position = Vec3{0, 0, -1}, .active = false});
  if (color) shown.Get<engine::Effect>()->SetColor(*color);
  shown.SetActive(true);
}

}  // namespace game
