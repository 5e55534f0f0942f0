/*
 * Plays gems falling into a bank while its counter and bar climb to the new amount. Setup() stores
 * the starting amount and the capacity, and ShowPiggy() starts Fill(), which reads them and
 * gemCollected 0.2 seconds later.
 */
#include "game/battle/hud/stage/piggy_bank_in_game_ui.h"

#include "engine/tween/tween.h"
#include "engine/value/format.h"
#include "game/core/ui/ui_extension.h"

namespace game {

DESCRIBE(PiggyBankInGameUI, gems, mainCG, txt, slider, piggy, gemCollected, ShowPiggy, HidePiggy);

namespace {
constexpr float kBetweenPiggyGems = 0.1f;  // seconds
}

void PiggyBankInGameUI::Setup(int current, int max) {
  // At least 1, because ShowCount() divides by it.
  currentGem = current, maxGem = std::max(max, 1);
  ShowCount(current);
}

void PiggyBankInGameUI::ShowCount(int count) {
  txt->SetText(engine::Format("{0:N0} / {1:N0}", count, maxGem));
  slider->SetShare(static_cast<float>(count) / static_cast<float>(maxGem));
}

float PiggyBankInGameUI::GetTotalAnimTime() const {
  // The count rolls for as long as the gems take to set off: 12 gems give 1.2 seconds.
  return kBetweenPiggyGems * static_cast<float>(gems.size());
}

void PiggyBankInGameUI::ShowPiggy() {
  UIExtension::ShowImmedialyCanvas(mainCG.Get());
  Run(Fill());
}

void PiggyBankInGameUI::HidePiggy() { UIExtension::HideCanvas(mainCG.Get()); }

engine::Routine PiggyBankInGameUI::Fill() {
  using engine::Tween;
  co_await engine::Seconds(0.2f);
  // The bank can't overflow: 95 with 20 more and room for 100 rolls to 100.
  const int end = std::clamp(currentGem + gemCollected, 0, maxGem);
  Tween(this)
      .Roll(currentGem, end, GetTotalAnimTime(), &PiggyBankInGameUI::ShowCount)
      .Ease(engine::Ease::Linear);
  for (const engine::Ref<Frame>& gem : gems) {
    gem->object->SetActive(true);
    // A fall takes 0.2 seconds but the next gem starts after 0.1, so they overlap. The callback
    // therefore holds its own copy of the reference.
    Tween(gem).To(engine::kAnchoredY, piggy->position.y, 0.2f).OnEnd(this, [this, gem] {
      Tween(piggy->object).PunchScale(0.02f, 0.2f);
      gem->object->SetActive(false);
    });
    co_await engine::Seconds(kBetweenPiggyGems);
  }
  Tween(piggy->object).ScaleTo(1, 0.2f);
}

}  // namespace game
