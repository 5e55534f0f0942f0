/*
 * Builds a skill's sentence by reading each variable's curve at a level progress, rounding the
 * value, turning it into text and putting the texts into the format string. Both public
 * descriptions end in Fill(), where a text's position in the list is its placeholder number.
 * Rounding goes through AsShown(), so that values, texts and differences agree.
 */
#include "game/core/util/skill_description.h"

#include "engine/object/class_info.h"
#include "engine/value/format.h"
#include "game/core/util/numbers.h"

namespace game {

DESCRIBE(SkillDescription::StringVariable, name, isInt, valueOverLevel);
DESCRIBE(SkillDescription, name, formatStringDescription, variables);

namespace {
// Halves go to the even neighbor.
float AsShown(float value, bool whole) {
  // Two decimals are kept otherwise: 12.346 becomes 1234.6, then 1235, then 12.35.
  return whole ? std::nearbyint(value) : std::nearbyint(value * 100) / 100;
}
}  // namespace

float SkillDescription::StringVariable::GetValue(float progress) const {
  return AsShown(valueOverLevel.At(progress), isInt);
}
std::string SkillDescription::StringVariable::GetStr(float value) const {
  // A difference of two rounded values can carry float noise, so it is rounded here again.
  return engine::NumberText(AsShown(value, isInt));
}
std::string SkillDescription::StringVariable::GetStrValue(float progress) const {
  return GetStr(GetValue(progress));
}

std::string SkillDescription::Fill(const std::vector<std::string>& texts) const {
  const std::vector<engine::FormatArgument> arguments(texts.begin(), texts.end());
  const std::optional<std::string> text =
      engine::TryFormat(formatStringDescription.Now(), std::span(arguments));
  return text && !text->empty() ? *text : "???";
}

std::string SkillDescription::GetDesciption(float levelProgress) const {
  std::vector<std::string> texts;
  for (const StringVariable& variable : variables) texts.push_back(variable.GetStrValue(levelProgress));
  return Fill(texts);
}

std::string SkillDescription::GetDescriptionWithUpgradePreview(float now, float next,
                                                               bool useStyleTag) const {
  std::vector<std::string> texts;
  for (const StringVariable& variable : variables) {
    // The change is taken between rounded values, so the figures add up: 10.4 and 11.6 as whole
    // numbers show 10(+2), not 10(+1).
    const float value = variable.GetValue(now), change = variable.GetValue(next) - value;
    std::string text = variable.GetStr(value);
    if (change > 0 || change < 0) {
      // A falling value brings its own minus sign.
      const std::string inner = (change > 0 ? "(+" : "(") + variable.GetStr(change) + ")";
      text += useStyleTag ? "<color=\"green\">" + inner + "</color>" : inner;
    }
    texts.push_back(std::move(text));
  }
  return Fill(texts);
}

}  // namespace game
