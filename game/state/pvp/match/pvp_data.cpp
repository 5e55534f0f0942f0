/*
 * Draws the arena's levels from the configuration and checks levels that come as text. Both ways
 * ask the same helper what may follow the turns so far, so a level is accepted only if it could
 * have been drawn here. A change to the helper therefore changes both at once.
 */
#include "game/state/pvp/match/pvp_data.h"

#include "engine/asset/config.h"
#include "engine/object/game.h"
#include "engine/value/format.h"
#include "engine/value/log.h"

namespace game::pvp {

DESCRIBE(TurnSelectedData, L, W);
DESCRIBE(PvPBossData, TurnType, BossIndex, Hp, Dmg, Type, turnSpecialIndex, hpTurnMultiply, dmgTurnMultiply);
DESCRIBE(WaveConfig, Index, CPfrom, CPto, HpMutiply, AtkMutiply, WinPoint, LostPoint);
DESCRIBE(PvPData, TurnRangeDict, TurnSpecialDict, WaveConfigs);

namespace {

// What may follow the turns drawn so far; nothing if the configuration has a gap there.
std::vector<TurnSelectedData> CandidatesAfter(const std::vector<TurnSelectedData>& drawn, const PvPData& data,
                                              int range) {
  const auto* turns = data.TurnRangeDict.Find(range);
  const auto* tiers = data.TurnSpecialDict.Find(range);
  // An unknown range ends here, which also refuses a sent level with a made-up ConfigIndex.
  if (!turns || !tiers) return {};
  const int turn = static_cast<int>(drawn.size());
  if (IsBossTurn(turn)) {
    // Turns count from 0 and tiers from 1: turn 5 gives tier 1, and turn 29 gives tier 5.
    const int tier = (turn + 1) / kTurnsToBoss;
    const auto* bosses = tiers->Find(tier);
    if (!bosses) return {};
    std::vector<TurnSelectedData> all{{tier, 0}};
    for (int boss = 1; boss < std::ssize(*bosses); ++boss) all.push_back({tier, boss});
    return all;
  }
  if (const auto* listed = turns->Find(turn); listed && !listed->empty()) return *listed;
  if (drawn.empty()) return {};
  // A turn without a list of its own repeats the one before it, so turn 0 must be listed.
  return {drawn.back()};
}

}  // namespace

const PvPData& PvPData::Load() { return engine::Config<PvPData>(); }

// A range includes CPfrom but not CPto: with ranges 0 to 100 and 100 to 200, the value 100 gives
// index 1, and 500 falls to the last. Without any range the result is -1.
int PvPData::GetRangeIndex(int cpCurrent) const {
  const int count = static_cast<int>(WaveConfigs.size());
  for (int i = 0; i < count; ++i) {
    if (WaveConfigs[i].CPfrom <= cpCurrent && cpCurrent < WaveConfigs[i].CPto) return i;
  }
  return count - 1;
}

std::optional<std::string> PvPData::GenerateLevelData(int rangeIndex) const {
  PvPLevelRuntime level{.Turns = {}, .ConfigIndex = rangeIndex};
  while (level.Turns.size() < kTurnsOfLevel) {
    // Asked anew for each turn, since the choice depends on how many are drawn and on the last
    // one.
    const std::vector<TurnSelectedData> candidates = CandidatesAfter(level.Turns, *this, rangeIndex);
    if (candidates.empty()) {
      engine::LogWarning(
          engine::Format("Error when generate level data: nothing may follow turn {0} of range {1}",
                         level.Turns.size(), rangeIndex));
      return {};
    }
    level.Turns.push_back(candidates[engine::App().random.Below(static_cast<int>(candidates.size()))]);
  }
  return level.ToString();
}

std::optional<PvPLevelRuntime> PvPData::ReadLevel(const std::string& text) const {
  constexpr size_t kLongestText = 4096;
  // Checked before parsing, so an overlong text costs no work.
  if (text.size() > kLongestText) return {};
  PvPLevelRuntime level;
  try {
    level = protocol::Read<PvPLevelRuntime>(engine::Json::Parse(text));
  } catch (const engine::JsonError&) {
    return {};
  }
  // The exact count also bounds the loop below.
  if (level.Turns.size() != kTurnsOfLevel) return {};
  std::vector<TurnSelectedData> checked;
  for (const TurnSelectedData& turn : level.Turns) {
    // Replays the draw turn by turn: each one must be among the candidates that follow the turns
    // already checked.
    if (std::ranges::count(CandidatesAfter(checked, *this, level.ConfigIndex), turn) == 0) return {};
    checked.push_back(turn);
  }
  return level;
}

}  // namespace game::pvp
