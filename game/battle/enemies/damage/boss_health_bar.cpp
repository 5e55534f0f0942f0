/*
 * Shows a boss's health as layers that empty one after another. SetMaxLayerNumber lights and fills
 * the layers and selects the highest, SetValue resizes the selected one, and NextLayer switches it
 * off and selects the one beneath. The manager hands out the single bar, or in twin mode ties one
 * from bhbArr to each boss id.
 */
#include "game/battle/enemies/damage/boss_health_bar.h"

#include "game/core/ui/ui_extension.h"
#include "game/core/util/boss_names.h"

namespace game {

DESCRIBE(BossHealthBar, container, layers, textBossName, layerUIFullLength, layerUIOffsetPositionX);
DESCRIBE(BossHealthBarManager, singleBHB, bhbArr);

void BossHealthBar::Show() {
  object->SetActive(true);
  UIExtension::ShowCanvas(container.Get());
}
void BossHealthBar::Hide() { UIExtension::HideCanvas(container.Get()); }

void BossHealthBar::SetWidth(engine::Frame& layer, float ratio) {
  // With the default sizes an empty layer is 48 wide, a half full one 194 and a full one 340.
  layer.SetWidth(engine::Lerp(-layerUIOffsetPositionX, layerUIFullLength, std::clamp(ratio, 0.f, 1.f)));
}

void BossHealthBar::SetValue(float ratio) {
  // The index is -1 after a layer count of 0, and too high when more layers are asked for than
  // exist; both are ignored.
  if (currentLayerIndex < 0 || currentLayerIndex >= static_cast<int>(layers.size())) return;
  SetWidth(*layers[currentLayerIndex], ratio);
  if (ratio <= 0 && currentLayerIndex == 0) Hide();
}

void BossHealthBar::NextLayer() {
  if (currentLayerIndex >= 0 && currentLayerIndex < static_cast<int>(layers.size()))
    layers[currentLayerIndex]->object->SetActive(false);
  --currentLayerIndex;
}

void BossHealthBar::SetMaxLayerNumber(int num) {
  for (int i = 0; i < static_cast<int>(layers.size()); ++i) {
    layers[i]->object->SetActive(i < num);
    SetWidth(*layers[i], 1);
  }
  currentLayerIndex = num - 1;
}

void BossHealthBar::SetName(const std::string& name) {
  if (textBossName) textBossName->SetText(name.empty() ? "???" : TitleOfBoss(name));
}

Ref<BossHealthBar> BossHealthBarManager::BarFor(int bossID) {
  const Ref<BossHealthBarManager> manager = Instance();
  if (!manager) return {};
  return manager->isTwinNightmare ? manager->AddBHB(bossID) : manager->singleBHB;
}

Ref<BossHealthBar> BossHealthBarManager::AddBHB(int bossID) {
  if (bhbArr.empty()) return {};
  // Starts from -1, so the first boss gets bar 0. Once the bars run out, further bosses share the
  // last. Asking again for the same id moves it to the next bar, so use GetBHBByID to look one up.
  index = std::min(index + 1, static_cast<int>(bhbArr.size()) - 1);
  return byBoss[bossID] = bhbArr[index];
}

Ref<BossHealthBar> BossHealthBarManager::GetBHBByID(int id) const {
  if (!isTwinNightmare) return singleBHB;
  const auto found = byBoss.find(id);
  return found == byBoss.end() ? Ref<BossHealthBar>() : found->second;
}

}  // namespace game
