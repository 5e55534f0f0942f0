// What is seen and heard on the ship when it collects coins, stones and gems.
#pragma once

#include "engine/object/template.h"
#include "game/battle/field/damage.h"
#include "game/battle/field/loot_collector.h"
#include "game/fx/sound_fx.h"

namespace game {

class PlayerItemCollectorEffect : public Component, public ILootCollector {
 public:
  // CollectCoin compares a plain int with these, so the numbers matter, not just the names: 3
  // gives the gold effect, 2 gives nothing.
  enum CoinType { kSilver = 1, kGold = 3 };

  engine::TemplateRef vfxCollectSilver, vfxCollectGold, vfxCollectInfiniteStone;
  engine::Color colorEffectCollectGem{1, 0, 1};
  SoundFxToPlay sfxCollectSilverCoin, sfxCollectGoldCoin, sfxCollectInfiniteStone;

  void CollectCoin(int coinType) override;
  // Passes its color on to tint the effect; coins pass none and keep the look of their template.
  void CollectInfiniteStone(engine::Color color) override {
    Show(vfxCollectInfiniteStone, sfxCollectInfiniteStone, color);
  }
  // A gem has no effect or sound of its own: it borrows the stone's and is told apart by color
  // alone.
  void CollectGem() override { CollectInfiniteStone(colorEffectCollectGem); }

 private:
  void Show(const engine::TemplateRef& effect, const SoundFxToPlay& sound,
            std::optional<engine::Color> color = {});
};

}  // namespace game
