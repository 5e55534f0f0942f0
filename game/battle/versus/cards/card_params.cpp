/*
 * Converts card parameters between a map of floats and the short text that players exchange, and
 * fills in and limits the values about drones. The sender adds its fleet's values and writes the
 * text; the receiver parses it, limits it with CheckDroneParams and reads single values with a
 * fallback. One table ties each drone parameter to its key, side and kind, and these steps share
 * it.
 */
#include "game/battle/versus/cards/card_params.h"

#include "engine/value/log.h"
#include "engine/value/text.h"
#include "game/battle/drones/fleet/gameplay_manager.h"
#include "game/core/util/numbers.h"
#include "game/net/session/replies.h"
#include "game/state/drones/player_drone_data_manager.h"

namespace game::versus {
namespace {

struct DroneParam {
  PvPCardParamType type;
  const char* key;
  drones::Side side;
  bool isLevel;
};
// The keys are part of the exchanged text, so both devices must use the same ones.
constexpr DroneParam kDroneParams[] = {
    {PvPCardParamType::DroneIndexLeft, "PvPDrIdL", drones::Side::Left, false},
    {PvPCardParamType::DroneIndexRight, "PvPDrIdR", drones::Side::Right, false},
    {PvPCardParamType::DroneLevelLeft, "PvPDrLvL", drones::Side::Left, true},
    {PvPCardParamType::DroneLevelRight, "PvPDrLvR", drones::Side::Right, true},
};

const DroneParam* DroneParamOf(PvPCardParamType type) {
  const auto found = std::ranges::find(kDroneParams, type, &DroneParam::type);
  return found == std::end(kDroneParams) ? nullptr : found;
}

}  // namespace

std::string PvPCardEffectParamHandler::GetParamName(PvPCardParamType type) {
  const DroneParam* param = DroneParamOf(type);
  return param ? param->key : "";
}

void PvPCardEffectParamHandler::AddParamsToDictionary(CardParams& params,
                                                      const std::vector<PvPCardParamType>& types) {
  const auto fleet = drones::PlayerDroneGameplayManager::Instance();
  for (const PvPCardParamType type : types) {
    const DroneParam* param = DroneParamOf(type);
    if (!param) continue;
    const int index = fleet ? fleet->At(param->side).droneIndex : drones::kNoDrone;
    // Without a fleet the index is kNoDrone, and the test for a negative index then keeps the null
    // fleet from being used.
    const int level = index < 0 ? 0 : fleet->At(param->side).droneLevel;
    params[param->key] = static_cast<float>(param->isLevel ? level : index);
  }
}

int PvPCardEffectParamHandler::GetParamIntFromDictionary(const CardParams* params, PvPCardParamType type,
                                                         int otherwise) {
  const float* value = params ? params->Find(GetParamName(type)) : nullptr;
  return value ? RoundedParam(*value) : otherwise;
}

// The limit is applied before rounding because a float beyond the range of int can't be converted:
// 5e9 becomes 2000000000.
int RoundedParam(float value) {
  constexpr float kLargest = 2e9f;  // that an int holds
  return Rounded(std::clamp(value, -kLargest, kLargest));
}

// Writes text such as {PvPDrIdL:3,PvPDrLvL:2}. Fractions are lost, and keys are not escaped, so
// they must not contain a comma or a colon.
std::string DictionaryParamsToString(const CardParams& params) {
  std::string pairs;
  for (const auto& [key, value] : params) {
    pairs += (pairs.empty() ? "" : ",") + key + ":" + std::to_string(RoundedParam(value));
  }
  return "{" + pairs + "}";
}

CardParams StringToDictionaryParams(std::string_view text) {
  CardParams params;
  // Two characters are just the braces, which are cut off below without being compared.
  if (text.size() <= 2) return params;
  for (const std::string& piece : engine::Split(text.substr(1, text.size() - 2), ",")) {
    const std::vector<std::string> parts = engine::Split(piece, ":");
    const std::optional<double> value = parts.size() < 2 ? std::nullopt : engine::ParseNumber(parts[1]);
    // NaN fails this comparison too, and the bound keeps the cast to float in range.
    const bool isFinite = value && std::abs(*value) <= std::numeric_limits<float>::max();
    // A bad number or a repeated key ends the reading; the pairs before it are kept.
    if (!isFinite || params.Has(parts[0])) {
      engine::LogWarning("A card's text is malformed, and is read only up to '" + ForLog(piece) + "'");
      break;
    }
    params[parts[0]] = static_cast<float>(*value);
  }
  return params;
}

// Changes only the keys that are present. With 12 drones released, index 11 stays and 12 becomes
// kNoDrone, while a level of -3 becomes 0.
void CheckDroneParams(CardParams& params) {
  const int released = drones::PlayerDroneDataManager::Instance()->NumDronesAvailable();
  for (const DroneParam& param : kDroneParams) {
    float* value = params.Find(param.key);
    if (!value) continue;
    const int sent = RoundedParam(*value);
    const int index = sent >= 0 && sent < released ? sent : drones::kNoDrone;
    const int level = std::clamp(sent, 0, drones::SOPlayerDrone::MAX_UPGRADE_LEVEL);
    *value = static_cast<float>(param.isLevel ? level : index);
  }
}

}  // namespace game::versus
