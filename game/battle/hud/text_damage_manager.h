// Damage as numbers that pop up where something was hit, rise and shrink. Hundreds at once are one drawer:
// they share the shapes of their digits.
//
//   "TextDamageManager": { "ranges": [{ "To": 2, "TextColor": "#E8F1FF" }, ...,
//                                     { "TextColor": "#FFD24A" }] }
//
// One in a battle's scene implements DamageNumbers().
#pragma once

#include <deque>

#include "engine/draw/drawer.h"
#include "engine/text/text_mesh.h"
#include "game/battle/field/damage_numbers.h"

namespace game {

// One number. A reused one that gets the value it last had keeps its color too.
struct BaseTextDamage {
  engine::Color color;
  Vec3 at;
  Vec2 drift;
  float timelife = 0;
  bool isCritText = false;
  int damageValueCurrent = 0;
  std::string text = "0";

  void SetText(int damage, engine::Color withColor);
  void SetHealingText(int value) { text = std::to_string(value); }  // never shortened; keeps the color
};

class TextDamageManager : public engine::Drawer, public IDamageNumbers {
 public:
  static constexpr float TIME_TEXT_SHOW = 0.6f;  // seconds

  // The text color for damage between From and To times the run's base damage. The last range is for
  // critical hits and for damage to the ship.
  struct RangeData {
    float From = 0, To = 0;
    engine::Color TextColor;
  };
  std::vector<RangeData> ranges;
  bool IsShowTextDamage = false;  // of enemies; the ship's own always show
  engine::Name style = "damage";
  float size = 44, critSize = 62;  // of an em, at full scale
  Vec2 scatter;                    // maximum drift aside and up, so that numbers of one target separate

  void SpawnTextDamage(int damage, Vec3 at, bool isCrit = false) override;
  void SpawnTextDamageShip(int damage, Vec3 at) override;
  void SpawnCustomText(const std::string&, engine::Color, Vec3) override {}  // words are not shown
  // The number that has been free for longest, for the caller to fill before it asks for another.
  BaseTextDamage& GetTextInstance(Vec3 at) { return Spawn(at, false); }
  BaseTextDamage& GetCritTextInstance(Vec3 at) { return Spawn(at, true); }
  int Count() const { return static_cast<int>(texts.size()); }
  static std::string GetStringFromInt(int value);  // 9999, 12K, 3M

  void Created() override;
  void Update() override;
  void Draw(engine::Batch& batch) override;
  engine::Rect Bounds() const override;

 private:
  struct Letter {
    engine::TextMesh mesh;  // of an em of 100
    float width;
  };
  std::deque<BaseTextDamage>& Idle(bool isCrit) { return isCrit ? idleCrits : idleTexts; }
  void AddIdle(int count, bool isCrit);
  BaseTextDamage& Spawn(Vec3 at, bool isCrit);
  void HideBaseTextDamageAction();
  const Letter& LetterOf(char character);

  std::vector<BaseTextDamage> texts;
  std::deque<BaseTextDamage> idleTexts, idleCrits;
  float heading = 0;                         // of the last one in the fan, 0 to 1
  std::unordered_map<char, Letter> letters;  // lookup only, never iterated
};

}  // namespace game
