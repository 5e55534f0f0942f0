// The arena's wave configuration, assets/config/PvPData.json (written by tools/levels/arena.py), and the
// levels that are drawn from it.
#pragma once

#include "protocol/record.h"

namespace game::pvp {

inline constexpr int kTurnsOfLevel = 30, kTurnsToBoss = 6;
inline bool IsBossTurn(int turnIndex) { return (turnIndex + 1) % kTurnsToBoss == 0; }

// Turn W of the arena's level L. In a boss turn: boss W of tier L.
struct TurnSelectedData {
  int L = 0, W = 0;
  FIELDS(L, W);
  bool operator==(const TurnSelectedData&) const = default;
};

struct PvPBossData {
  int TurnType = 0;  // 1: the boss of the next four fields; else a turn of the special level
  int BossIndex = 0, Hp = 0, Dmg = 0, Type = 0;
  int turnSpecialIndex = 0;
  float hpTurnMultiply = 1, dmgTurnMultiply = 1;  // of that turn's enemies
};

struct WaveConfig {
  int Index = 0, CPfrom = 0, CPto = 0;
  float HpMutiply = 0, AtkMutiply = 0;  // of all enemies
  int WinPoint = 0, LostPoint = 0;
};

struct PvPLevelRuntime {
  std::vector<TurnSelectedData> Turns;
  int ConfigIndex = 0;
  FIELDS(Turns, ConfigIndex);

  std::string ToString() const { return protocol::Write(*this).Write(); }
};

struct PvPData {
  template <class T>
  using Lists = engine::OrderedMap<int, std::vector<T>>;

  engine::OrderedMap<int, Lists<TurnSelectedData>> TurnRangeDict;  // by range and turn index
  engine::OrderedMap<int, Lists<PvPBossData>> TurnSpecialDict;     // by range and tier
  std::vector<WaveConfig> WaveConfigs;

  static const PvPData& Load();

  int GetRangeIndex(int cpCurrent) const;  // the last one if none holds it
  // The text of a new level; none, and a log line, if the range lacks turn 0 or a tier.
  std::optional<std::string> GenerateLevelData(int rangeIndex) const;
  // A level that another game drew; none unless this configuration could have given it.
  std::optional<PvPLevelRuntime> ReadLevel(const std::string& text) const;
};

}  // namespace game::pvp
