// What this device knows of a match: lineup, room, level, clock and opponents. It lasts as long as the
// account is open. What it holds of other players is in range, and their names are fit for a plain label.
#pragma once

#include "engine/event/event.h"
#include "game/data/ship_id.h"
#include "game/state/pvp/match/pvp_data.h"
#include "protocol/messages/pvp_match.h"

namespace game::pvp {

using protocol::kLineupSize;
using protocol::PerSlot;
using Lineup = std::array<ShipNumber, kLineupSize>;

inline constexpr int kEnergyOfMatch = 10;
inline constexpr Lineup kFirstLineup{ShipNumber(1), ShipNumber(2), ShipNumber(3)};

enum class PvPSelectMode { Private, Public };
ENUM_NAMES(PvPSelectMode, Private, Public);

struct UserInfoData {
  std::string cc;     // country; empty if unknown
  int a = 0, cp = 0;  // avatar (any number), combat power
  std::string k;      // user id
  std::optional<std::string> n;
};

struct OtherUserPvPRuntimeData {
  std::string userName;  // the user id
  int shipUsingIndex = 0;
  Lineup shipUsings = kFirstLineup;
  PerSlot shipMaxHPs{1, 1, 1}, shipHPCurrents{}, shipSkins{1, 1, 1};
  int power = 0, wave = 1;  // the wave may be any number

  int ShipHPCurrent() const { return shipHPCurrents[shipUsingIndex]; }
  int ShipHPMax() const { return shipMaxHPs[shipUsingIndex]; }
  float FillAmountHP() const { return static_cast<float>(ShipHPCurrent()) / ShipHPMax(); }
};

int64_t DeviceMilliseconds();  // since it was started: a match goes on however the date is set

class KtPvPConfig {
 public:
  static KtPvPConfig* Instance();

  // --- The level ---
  const PvPData& pvpDataConfig = PvPData::Load();
  std::optional<PvPLevelRuntime> pvpLevelRuntimeDatas;  // the room's; always fits pvpDataConfig

  int RangePvPIndex() const { return pvpDataConfig.GetRangeIndex(0); }
  const WaveConfig& GetWaveConfig() const;
  const WaveConfig& GetWaveConfigEditorTool(int rankIndex) const;  // the one that the level tool has chosen
  // A turn of the special level, which the loader gives on first use; null if there is no such turn.
  template <class Level>
  auto GetSpecialTurnDataPvP(int turnIndex, std::shared_ptr<const Level> (*loadLevelData)()) {
    if (!pvpSpecialLevelData && loadLevelData) pvpSpecialLevelData = loadLevelData();
    const Level* level = static_cast<const Level*>(pvpSpecialLevelData.get());
    return IsSpecialTurn(turnIndex, level ? level->turns.size() : 0) ? &level->turns[turnIndex] : nullptr;
  }

  // --- This player ---
  Lineup pvpShipUsings = kFirstLineup;
  PerSlot pvpShipSkinUsings{1, 1, 1};
  PerSlot shipHPCurrents{}, shipHPMaxs{};
  // Where the battle begins. They are 0 unless room data has brought them, as after a reconnect.
  int shipCurrentIndex = 0, powerStart = 0;
  int waveStartIndex = 0;  // the wave that was reached, from 1

  int TotalCPShipSelected() const { return 0; }
  int ShipHPCurrent() const { return shipHPCurrents[shipCurrentIndex]; }
  int ShipHPMaxCurrent() const { return shipHPMaxs[shipCurrentIndex]; }
  const PerSlot& RefreshAndGetShipHPCurrent();  // every ship is whole again
  PerSlot GetHpCurrents() const;                // as the battle stands

  int GetShipInSlot(int slotIndex) const;  // the stored ship index; -1 without one that the player owns
  bool HasLineup() const;                  // in every slot
  void SetShipInSlot(int slotIndex, int shipIndex);
  void TakeStoredLineup();  // of the slots that have a ship

  // --- The room ---
  bool usingPvPPing = false;  // a room is active
  PvPSelectMode modeCurrent = PvPSelectMode::Private;
  std::string roomID;
  engine::Event<> updateIDRoom;
  bool instanceShowFinding = false;  // an invitation asks the lobby to join roomID
  engine::Event<> invited;           // an invitation came while the lobby is open

  void JumpToFindingPlayer(const std::string& roomId);
  void ResetJumpFindingPlayer();
  void ResetRoomId() { roomID.clear(); }

  void ShowPvPDetail();  // the versus screen; it costs the match's energy
  void HidePvpDetail();

  // --- The clock, in milliseconds ---
  int64_t offsetTimePvP = 0;  // device minus server
  int64_t currentTimePvP = 0;
  int64_t endTimePvP = 0;  // 0 until the match has started

  struct TimeRemain {
    std::string text;  // "mm:ss"
    int seconds = 0;
  };
  TimeRemain GetTimeRemainString() const;  // it stops at 0
  int TimeRemainPvP() const { return static_cast<int>((endTimePvP - currentTimePvP) / 1000); }

  // --- The opponents, by user id in the order of their coming ---
  engine::OrderedMap<std::string, OtherUserPvPRuntimeData> otherUserDataRuntimeDict;
  engine::OrderedMap<std::string, UserInfoData> otherUserBaseInfoDataDict;
  engine::Event<> loadEnemyDataComplete;

  void AddOtherUserPvPData(const std::string& userID, const std::optional<OtherUserPvPRuntimeData>& data);
  void AddOtherUserBaseInfoData(const std::string& userID, const UserInfoData& data);
  // Null without an opponent. The pointers last for one call.
  const Lineup* GetFirstListShipOtherUser() const;
  const OtherUserPvPRuntimeData* GetFirstOtherUserData() const;
  const UserInfoData* GetOtherUserData() const;
  bool GetDataReady() const { return !otherUserDataRuntimeDict.Empty(); }

 private:
  static bool IsSpecialTurn(int turnIndex, size_t count);

  std::shared_ptr<const void> pvpSpecialLevelData;
};

}  // namespace game::pvp
