#include "game/battle/hud/ship_hp_and_bullet_level_ui.h"

#include "engine/draw/properties.h"
#include "engine/tween/tween.h"
#include "game/battle/field/event_names.h"
#include "game/battle/field/ship_powers.h"
#include "game/core/game_event_manager.h"
#include "game/core/ui/ui_extension.h"

namespace game {

using namespace engine;

DESCRIBE(BulletLevelBar, on, off, full, maxPowerImg, eachBulletLevel);
DESCRIBE(ShipHpAndBulletLevelUI, valImg, valImgRed, valText, gotHurtRedImg, hpBarLowImg, power);

namespace {
constexpr float kLow = 0.2f;   // share of health at which the warning begins
constexpr float kHurt = 0.7f;  // how red the screen's edge flashes
}  // namespace

void BulletLevelBar::SetPower(int newValue, int newMax) {
  const bool rises = newValue > value && max > 0;
  value = newValue, max = newMax;
  Draw();
  if (rises && value <= static_cast<int>(eachBulletLevel.size())) {
    Tween(eachBulletLevel[value - 1]->object).PunchScale(0.8f, 0.35f, 6, 0.5f);
  }
}

void BulletLevelBar::Super(bool runs) {
  isSuper = runs;
  Draw();
}

void BulletLevelBar::Draw() {
  const bool isFull = isSuper || value >= max;
  for (size_t i = 0; i < eachBulletLevel.size(); ++i) {
    const int cell = static_cast<int>(i);
    eachBulletLevel[i]->object->SetActive(cell < max);
    eachBulletLevel[i]->picture = isFull ? full : cell < value ? on : off;
  }
  if (maxPowerImg) maxPowerImg->SetActive(isFull);
}

void ShipHpAndBulletLevelUI::Created() {
  Singleton::Created();
  valImg->SetFilled(1), valImgRed->SetFilled(1);
  GameEventManager::StartListening(KtCommonDatas::ShowGameplayUI, this, &ShipHpAndBulletLevelUI::Show);
  GameEventManager::StartListening(EventString::HideUI, this, &ShipHpAndBulletLevelUI::Hide);
  GameEventManager::StartListening(KtCommonDatas::ShowHurtImg, this, &ShipHpAndBulletLevelUI::TakedDamage);
  GameEventManager::StartListening(KtCommonDatas::UpdateShipHealthUI, this,
                                   &ShipHpAndBulletLevelUI::UpdateUI);
  GameEventManager::StartListeningIntEvent(EventString::ShowSuperUi, this,
                                           &ShipHpAndBulletLevelUI::ShowSuper);
}

void ShipHpAndBulletLevelUI::Show() { UIExtension::ShowCanvas(Get<FadeGroup>()); }
void ShipHpAndBulletLevelUI::Hide() { UIExtension::HideCanvas(Get<FadeGroup>()); }

void ShipHpAndBulletLevelUI::LateUpdate() {
  const IShipPowers* ship = ShipPowers();
  if (!ship) return;
  if (ship->HealthCurrent() != shown || ship->HealthMax() != shownMax) UpdateUI();
  if (!ship->HasGuns()) return power->object->SetActive(false);
  if (ship->PowerLevel() == level && ship->MaxPowerLevel() == maxLevel) return;
  level = ship->PowerLevel(), maxLevel = ship->MaxPowerLevel();
  UpdatePowerUI(level, maxLevel);
}

void ShipHpAndBulletLevelUI::UpdateUI() {
  const IShipPowers* ship = ShipPowers();
  if (!ship || ship->HealthMax() <= 0) return;
  shown = ship->HealthCurrent(), shownMax = ship->HealthMax();
  SetVal(shown / shownMax);
  // The last bit of health is still one.
  const float whole = shown >= 1 ? std::floor(shown) : std::ceil(shown);
  valText->SetText(Format("{0}/{1}", static_cast<int>(whole), static_cast<int>(shownMax)));
  const bool low = shown > 0 && shown <= shownMax * kLow;
  if (low != isLow) SetLowHpWarning(low);
}

void ShipHpAndBulletLevelUI::SetVal(float ratio) {
  Tween(valImg).To(&Image::filled, ratio, 0.15f).Ease(Ease::Linear);
  Tween(valImgRed).To(&Image::filled, ratio, 0.15f).Ease(Ease::Linear).Delay(0.35f);
}

void ShipHpAndBulletLevelUI::TakedDamage() {
  if (isLow) return;
  gotHurtRedImg->color.a = kHurt;
  Tween(gotHurtRedImg).To(kSpriteAlpha, 0, 0.45f);
}

void ShipHpAndBulletLevelUI::SetLowHpWarning(bool low) {
  isLow = low;
  for (const Ref<Image>& image : {gotHurtRedImg, hpBarLowImg}) {
    if (low) {
      image->color.a = 0;
      Tween(image).To(kSpriteAlpha, kHurt, 0.5f).BackAndForth();
    } else {
      Tween(image).To(kSpriteAlpha, 0, 0.2f);
    }
  }
}

}  // namespace game
