/*
 * Shows hits as short-lived numbers taken from a stock of reusable ones. A spawn chooses the
 * color, moves a number from an idle queue into "texts" and gives it a place and a drift; Update()
 * ages it and puts it back when its time is over. Draw() works out scale, rise and drift from the
 * age alone and sets each number from letter shapes that are built once. References from Spawn()
 * point into the vector, so they hold only until the next spawn or removal.
 */
#include "game/battle/hud/text_damage_manager.h"

#include "engine/text/text_style.h"
#include "engine/time/clock.h"
#include "game/battle/field/run_stats.h"
#include "game/core/util/lists.h"

namespace game {

using namespace engine;
using RangeData = TextDamageManager::RangeData;

DESCRIBE(RangeData, From, To, TextColor);
DESCRIBE(TextDamageManager, ranges, IsShowTextDamage, style, size, critSize, scatter, sortingLayer, order);

namespace {

constexpr float kEm = 100;      // letters are made at this size
constexpr int kMany = 750;      // above this some are left out
constexpr float kRise = 0.35f;  // seconds
constexpr float kSpread = 0.25f;

// Pops up and shrinks: 0.15 at first, the full 0.65 from about 0.1 to 0.52 seconds, then down to
// about 0.29 at 0.6.
float ScaleAt(float age) { return std::clamp(std::sin(5 * age) + 0.15f, 0.15f, 0.65f); }

}  // namespace

void TextDamageManager::Created() {
  DamageNumbers() = this;
  // Stocked ahead so that most spawns build nothing; Spawn() adds 50 more when a queue runs dry.
  AddIdle(350, false);
  AddIdle(50, true);
}

void BaseTextDamage::SetText(int damage, Color withColor) {
  // Saves building the same string again. The color is skipped with it, which
  // SpawnTextDamageShip() has to make up for.
  if (damage == damageValueCurrent) return;
  damageValueCurrent = damage;
  text = TextDamageManager::GetStringFromInt(damage);
  color = withColor;
}

std::string TextDamageManager::GetStringFromInt(int value) {
  if (value <= 9999) return std::to_string(value);
  // Cut, not rounded: 12999 becomes 12K and 9999999 becomes 9999K; M begins at 10000000.
  return value <= 9999999 ? std::to_string(value / 1000) + "K" : std::to_string(value / 1000000) + "M";
}

void TextDamageManager::SpawnTextDamage(int damage, Vec3 at, bool isCrit) {
  if (!IsShowTextDamage || ranges.empty()) return;
  const int live = Count();
  // At 751 the divisor is 751 / 750 + 1 = 2, which leaves 1, so the number is dropped. As that
  // doesn't change the count, further ones are dropped too until an old one goes.
  if (live > kMany && live % (live / kMany + 1) != 0) return;
  // Without run stats the base is 0, no range can match and the first one's color is used.
  const float base = RunStats() ? RunStats()->BaseDamage() : 0;
  const RangeData* range = &ranges.back();
  if (!isCrit) {
    range = &ranges.front();
    for (const RangeData& one : ranges) {
      // From is included and To is not: with a base of 100 the range 1 to 2 takes 100 to 199.
      // Damage that fits nowhere keeps the first range.
      if (one.From * base > damage || damage >= one.To * base) continue;
      range = &one;
      break;
    }
  }
  (isCrit ? GetCritTextInstance(at) : GetTextInstance(at)).SetText(damage, range->TextColor);
}

void TextDamageManager::SpawnTextDamageShip(int damage, Vec3 at) {
  if (ranges.empty()) return;
  BaseTextDamage& text = GetTextInstance(at);
  text.SetText(damage, ranges.back().TextColor);
  // Set once more because SetText() returns early on an equal value, and a reused number would
  // keep the color of a hit on an enemy.
  text.color = ranges.back().TextColor;
}

void TextDamageManager::AddIdle(int count, bool isCrit) {
  BaseTextDamage text{.isCritText = isCrit};
  if (!ranges.empty()) text.color = ranges.front().TextColor;
  Idle(isCrit).insert(Idle(isCrit).end(), count, text);
}

BaseTextDamage& TextDamageManager::Spawn(Vec3 at, bool isCrit) {
  if (Idle(isCrit).empty()) AddIdle(50, isCrit);
  // Taken from the front, while finished ones join at the back, so the one idle longest comes
  // first.
  BaseTextDamage& text = texts.emplace_back(std::move(Idle(isCrit).front()));
  Idle(isCrit).pop_front();
  const Vec2 aside = App().showRandom.InCircle(kSpread);
  // One after the other by the golden ratio: they fill their fan more evenly than by chance.
  heading = std::fmod(heading + 0.618f, 1.f);
  // The fan runs from -30 to 210 degrees: a heading of 0.5 gives 90, straight up. The random
  // length keeps numbers from ending on one arc.
  const Vec2 way = Turned({1, 0}, heading * 240 - 30) * App().showRandom.Range(0.4f, 1.f);
  text.at = at + Vec3{aside.x, 0};
  text.drift = {way.x * scatter.x, way.y * scatter.y};
  text.timelife = 0;
  return text;
}

void TextDamageManager::Update() {
  for (BaseTextDamage& text : texts) text.timelife += Time().delta;
  HideBaseTextDamageAction();
}

void TextDamageManager::HideBaseTextDamageAction() {
  // Backwards, because the removal moves the last number into the gap, and that one has been
  // checked already.
  for (int i = Count() - 1; i >= 0; --i) {
    if (texts[i].timelife <= TIME_TEXT_SHOW) continue;
    Idle(texts[i].isCritText).push_back(texts[i]);
    ArrayExtension::RemoveBySwapBack(texts, i);
  }
}

const TextDamageManager::Letter& TextDamageManager::LetterOf(char character) {
  // Each character is shaped on first use and kept. References into an unordered_map stay valid
  // when it grows, so the caller can hold one.
  const auto [found, isNew] = letters.try_emplace(character);
  if (isNew) {
    const TextLook look{.size = kEm,
                        .bold = TextStyles::Find(style).bold,
                        .rich = false,
                        .wrap = false,
                        .align = TextAlign::Left};
    TextLayout layout;
    layout.Shape({&character, 1}, look);
    // Measured before Place(), which needs the width for its box.
    found->second.width = layout.Measure(0, look).x;
    layout.Place({0, 0, found->second.width, 0}, look);
    found->second.mesh.Build(layout);
  }
  return found->second;
}

void TextDamageManager::Draw(Batch& batch) {
  const TextStyle& look = TextStyles::Find(style);
  MaterialUse use = Use();
  if (!use.material) use.material = &Fonts::Get().LetterMaterial();
  TextPaint paint;
  paint.outline = look.outline;
  paint.outlineColor = look.outlineColor;
  paint.fade = fade;
  for (const BaseTextDamage& text : texts) {
    float width = 0;
    for (const char character : text.text) width += LetterOf(character).width;
    // Letters are made at 100 to the em, so kEm brings them back to 1 before the size applies. At
    // size 44 and scale 0.65 the unit is 0.00286, and an em is 0.286 high.
    const float unit = ScaleAt(text.timelife) * (text.isCritText ? critSize : size) / kEm / 100;
    Affine at;
    at.x = {unit, 0, 0}, at.y = {0, unit, 0};
    // Starts half the width to the left, which centers the number. The rise follows the sine up to
    // 0.35 seconds, about 0.34 high, and then holds.
    at.origin = text.at + Vec3{-width / 2 * unit, std::sin(std::min(text.timelife, kRise))};
    // OutQuart covers most of the drift early, so numbers separate quickly and then settle.
    at.origin += text.drift * Eased(Ease::OutQuart, Clamp01(text.timelife / TIME_TEXT_SHOW));
    paint.color = text.color;
    for (const char character : text.text) {
      const Letter& letter = LetterOf(character);
      letter.mesh.Draw(batch, at, paint, INT_MAX, use);
      at.origin.x += letter.width * unit;
    }
  }
}

// They are few and small beside the screen: all or none.
Rect TextDamageManager::Bounds() const {
  // With no numbers the box is empty and far away; otherwise it is a fixed one, so nothing is
  // measured per number.
  return texts.empty() ? Rect{1e6f, 1e6f, 0, 0} : Rect::Around({0, 0}, {100, 100});
}

}  // namespace game
