// The bars of bosses, at the top of the battle's screen: several layers, the uppermost emptied first.
#pragma once

#include "engine/ui/fade_group.h"
#include "engine/ui/frame.h"
#include "engine/ui/label.h"
#include "game/battle/enemies/damage/health_bar.h"
#include "game/core/singletons.h"

namespace game {

class BossHealthBar : public BaseHealthBar {
 public:
  Ref<engine::FadeGroup> container;
  std::vector<Ref<engine::Frame>> layers;
  Ref<engine::Label> textBossName;
  // In interface units. A full layer is layerUIFullLength wide, an empty one -layerUIOffsetPositionX.
  float layerUIFullLength = 340, layerUIOffsetPositionX = -48;

  void Show() override;
  void Hide() override;
  void SetValue(float ratio) override;  // of the present layer
  void NextLayer() override;
  void SetName(const std::string& name);
  void SetMaxLayerNumber(int num);  // also fills all layers

 private:
  void SetWidth(engine::Frame& layer, float ratio);
  int currentLayerIndex = 0;
};

class BossHealthBarManager : public Singleton<BossHealthBarManager> {
 public:
  Ref<BossHealthBar> singleBHB;
  std::vector<Ref<BossHealthBar>> bhbArr;  // one for each twin boss
  bool isTwinNightmare = false;            // bosses come in pairs

  // The bar of a boss, by its object's id; null where the screen has none.
  static Ref<BossHealthBar> BarFor(int bossID);
  Ref<BossHealthBar> AddBHB(int bossID);
  Ref<BossHealthBar> GetBHBByID(int id) const;
  void ResetIndex() { index = -1, byBoss.clear(); }

 private:
  int index = -1;
  std::unordered_map<int, Ref<BossHealthBar>> byBoss;  // lookup only, never iterated
};

}  // namespace game
