/*
 * Keeps the health bar, its number, the red screen edge and the power cells in step with the ship.
 * LateUpdate compares the ship's values with those last drawn and redraws on a difference; events
 * can also force a health update, flash the red edge or switch super mode. UpdateUI passes the
 * share of health to the two bars and decides on the low-health warning. The power bar stores what
 * it is told and derives its whole look anew in Draw.
 */
#include "game/battle/hud/ship_hp_and_bullet_level_ui.h"

#include "engine/draw/properties.h"
#include "engine/tween/tween.h"
#include "game/battle/field/event_names.h"
#include "game/battle/player/player.h"
#include "game/core/game_event_manager.h"
#include "game/core/ui/ui_extension.h"
#include "game/state/ships/ship_data_manager.h"

namespace game {

using namespace engine;

DESCRIBE(EachBulletLevel, sprites);
DESCRIBE(BulletLevelBar, max, normal, powerImg, maxPowerImg);
DESCRIBE(ShipHpAndBulletLevelUI, valImg, valImgRed, valText, gotHurtRedImg, hpBarLowImg, power);

namespace {
constexpr float kLow = 0.2f;  // share of health at which the warning begins
}  // namespace

void EachBulletLevel::Show(int look) {
  Get<Image>()->picture = sprites[look];
  // Back to white, as TranspatentSprite may have left the cell clear.
  Get<Image>()->color = {1, 1, 1};
}

void BulletLevelBar::SetPower(int value, int maximum) {
  // A ship whose maximum is 10 shows ten cells. A value of 15 or more brings out all fifteen,
  // whatever the maximum says.
  power = value, cellsInUse = value >= kCells ? kCells : std::min(maximum, kCells), isOpponents = false;
  Draw();
}

void BulletLevelBar::SetPowerPvP(int value) {
  power = value, cellsInUse = kCells, isOpponents = true;
  Draw();
}

void BulletLevelBar::SetMaxPower(ShipIndex ship) {
  // Drops an earlier wait, so only the ship asked for last is drawn.
  waiting.Stop();
  waiting = Run(ShowAfterSuper(ship));
}

Routine BulletLevelBar::ShowAfterSuper(ShipIndex ship) {
  // Power is read after the wait, not when it was asked for, so changes made during super mode
  // count.
  co_await Until([] { return !Player::Instance()->AttackComp->super; });
  SetPower(Player::Instance()->PowerLevel(), ShipDataManager::GetShipPower(ship));
}

void BulletLevelBar::ShowSuper(bool runs) {
  isSuper = runs;
  Draw();
}

Routine BulletLevelBar::SuperFor(float seconds) {
  ShowSuper(true);
  // Real time, so slowing or stopping the game's time does not stretch it.
  co_await RealSeconds(seconds);
  ShowSuper(false);
}

void BulletLevelBar::SetMaxPowerEff(bool on) {
  powerImg->picture = on ? max : normal;
  maxPowerImg->SetActive(on);
}

void BulletLevelBar::Draw() {
  // An opponent's bar takes the full look only in super mode; at fifteen its cells are merely lit.
  const bool isFull = isSuper || (!isOpponents && power >= kCells);
  SetMaxPowerEff(isFull);
  // With 10 cells in use the count starts at -5: the first five cells are hidden, the sixth has
  // place 0, and a power of 3 lights the sixth to the eighth. Hidden cells must be walked as well,
  // or the places would shift.
  int place = cellsInUse - kCells;  // among the cells in use, which are the last ones
  for (EachBulletLevel* cell : object->AllBelow<EachBulletLevel>(true)) {
    cell->object->SetActive(place >= 0);
    if (isFull) {
      cell->FullSprites();
    } else if (place < power) {
      cell->OnSprite();
    } else {
      isOpponents ? cell->TranspatentSprite() : cell->OffSprite();
    }
    ++place;
  }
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
  // The stored level starts at -1, so even a power of 0 is drawn the first time.
  if (ship->PowerLevel() == level && ship->MaxPowerLevel() == maxLevel) return;
  level = ship->PowerLevel(), maxLevel = ship->MaxPowerLevel();
  UpdatePowerUI(level, maxLevel);
}

void ShipHpAndBulletLevelUI::UpdateUI() {
  const IShipPowers* ship = ShipPowers();
  // Also keeps the division below from meeting a maximum of zero.
  if (!ship || ship->HealthMax() <= 0) return;
  shown = ship->HealthCurrent(), shownMax = ship->HealthMax();
  SetVal(shown / shownMax);
  // The last bit of health is still one.
  const float whole = shown >= 1 ? std::floor(shown) : std::ceil(shown);
  // 57.8 reads as 57, while 0.4 reads as 1, so a living ship never shows 0.
  valText->SetText(Format("{0}/{1}", static_cast<int>(whole), static_cast<int>(shownMax)));
  // With a maximum of 200, 39 is low and 41 is not. At zero the warning ends, since a dead ship
  // needs none.
  const bool low = shown > 0 && shown <= shownMax * kLow;
  // Only on a change: each call clears the red images and starts their pulse over, so calling it
  // on each hit would make it stutter.
  if (low != isLow) SetLowHpWarning(low);
}

void ShipHpAndBulletLevelUI::SetVal(float ratio) {
  TweensOf(*valImgRed).End();  // each further hit delays the red part anew
  // The health bar drops at once. The red one behind it waits 0.35 seconds and then follows, so
  // what was lost stays visible for a moment.
  Tween(valImg).To(&Image::filled, ratio, 0.15f).Ease(Ease::Linear);
  Tween(valImgRed).To(&Image::filled, ratio, 0.15f).Ease(Ease::Linear).Delay(0.35f);
}

void ShipHpAndBulletLevelUI::TakedDamage() {
  // The low-health pulse already drives the same image; a flash would fight it over alpha.
  if (isLow) return;
  Tween(gotHurtRedImg).To(kSpriteAlpha, 1, 0.2f).From(0.f).BackAndForth(2);
}

void ShipHpAndBulletLevelUI::SetLowHpWarning(bool low) {
  isLow = low;
  for (const Ref<Image>& image : {gotHurtRedImg, hpBarLowImg}) {
    // Clears both ways: a pulse or a hurt flash still running would otherwise go on and bring the
    // red back after the warning ends.
    TweensOf(*image).End();
    image->color.a = 0;
    if (low) Tween(image).To(kSpriteAlpha, 1, 0.5f).BackAndForth();
  }
}

}  // namespace game
