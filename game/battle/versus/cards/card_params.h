// The text in which a card travels to the opponent. It is not JSON:
//
//   {PvPCId:7,PvPDrIdL:2,PvPDrIdR:-1,PvPDrLvL:12,PvPDrLvR:0}       the card's id, then what its effects need
#pragma once

#include <string>
#include <vector>

#include "engine/value/ordered_map.h"

namespace game::versus {

using CardParams = engine::OrderedMap<std::string, float>;

inline constexpr char PARAM_CARD_ID[] = "PvPCId";

enum class PvPCardParamType { DroneIndexLeft, DroneIndexRight, DroneLevelLeft, DroneLevelRight };

namespace PvPCardEffectParamHandler {
std::string GetParamName(PvPCardParamType type);  // empty for a value that is no type
// Adds the values of this device's drones. A key that is there already keeps its place.
void AddParamsToDictionary(CardParams& params, const std::vector<PvPCardParamType>& types);
int GetParamIntFromDictionary(const CardParams* params, PvPCardParamType type, int otherwise);
}  // namespace PvPCardEffectParamHandler

int RoundedParam(float value);

std::string DictionaryParamsToString(const CardParams& params);
// Stops at a piece that is no new key with a finite number, and returns the pairs before it.
CardParams StringToDictionaryParams(std::string_view text);
// For what an opponent sent: an unknown drone becomes an empty slot, and levels are held in their range.
void CheckDroneParams(CardParams& params);

}  // namespace game::versus
