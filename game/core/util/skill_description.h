// A sentence about a skill whose numbers follow its level.
#pragma once

#include "engine/object/math_values.h"
#include "engine/text/texts.h"

namespace game {

struct SkillDescription {
  struct StringVariable {
    std::string name;  // a label for designers
    bool isInt = false;
    engine::Curve valueOverLevel;

    float GetValue(float progress) const;
    std::string GetStrValue(float progress) const;
    std::string GetStr(float value) const;
  };

  std::string name;
  engine::Wording formatStringDescription;  // "Deals {0} damage"
  std::vector<StringVariable> variables;

  // "???" where the sentence is missing, malformed or asks for more than there is.
  std::string GetDesciption(float levelProgress) const;
  // With what the next level changes: "Deals 10(+2) damage".
  std::string GetDescriptionWithUpgradePreview(float currentLevelProgress, float nextLevelProgress,
                                               bool useStyleTag) const;

 private:
  std::string Fill(const std::vector<std::string>& texts) const;
};

}  // namespace game
