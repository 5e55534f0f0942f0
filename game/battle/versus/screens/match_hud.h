// What a match adds to the battle's HUD, assets/templates/versus/hud.json: the own ships and wave, the clock,
// the opponent's panel and the replay prompt. It also keeps the room alive while the battle runs.
#pragma once

#include "game/battle/hud/ship_hp_and_bullet_level_ui.h"
#include "game/battle/versus/match_ships.h"
#include "game/battle/versus/match_waves.h"
#include "game/battle/versus/screens/ship_strip.h"
#include "game/core/ui/ui_extension.h"

namespace game::versus {

class PvPGameplayOtherUserUI : public Component {
 public:
  Ref<BulletLevelBar> powerBar;
  Ref<Label> waveText, hpText;
  Ref<Image> healthBarImg, healthBarBufferImg;  // the second trails the first
  Ref<PvPShipSelectUI> shipSelect;

  engine::Event<> refreshed;  // raised by news of the opponent

  void Initialize(const std::string& id);
  void RefreshAllOtherUserDataUI();
  void RefreshHPUI();
  void RefreshWaveUI();
  void RefreshPowerUI();
  void UserDieAction();

  void Created() override;

 private:
  const pvp::OtherUserPvPRuntimeData* Data() const;  // null once a replay has cleared the match

  std::string userID;
};

class PvPGameplayUI : public Singleton<PvPGameplayUI> {
 public:
  Ref<MatchShips> ships;
  Ref<MatchWaves> waves;
  std::vector<Ref<PvPGameplayOtherUserUI>> otherUserUIs;
  Ref<PvPShipSelectUI> shipSelect;
  Ref<Label> waveText, timeText, timeTextEffect;
  Ref<SceneObject> penaltyGO;
  Ref<Image> disconnectImg;
  Ref<FadeGroup> replayCanvas;
  bool needsOpponent = true;  // false where the battle is flown alone, to try its waves

  void SetWavePvP(int wave);  // from 0
  void ShowResult();
  void ShowReplayUI() { UIExtension::ShowCanvas(replayCanvas.Get()); }
  void ShowOpponentLeft() { ShowRematch("Gone"); }
  void ReplayEvent();
  void LeftRoomEvent();

  // --- Called during a match by timers, the spawner and the server's messages ---
  void ReadPvPStateData();
  void AutoReconnect();
  void OnNextWave(int wave);
  void RefreshTimeUI();
  void ShowPenalty();
  void RefeshUIAfterReadState();
  void ShowDisconnectOtherUser();
  void HideDisconnectOtherUser();

  void Created() override;
  void Start() override;

 private:
  Routine Begin();
  void KillGameplayPvPHandle();
  void AskForResult();
  void ShowRematch(const char* state);  // "Replay", "Waiting" or "Gone"
  void OnOpponentChanged(const std::string& id, pvp::OpponentChange change);

  engine::OrderedMap<std::string, Ref<PvPGameplayOtherUserUI>> otherUserUIDict;
  bool isShowResult = false, isDisconnect = false;
  int64_t timeRemain = 0;  // seconds
  int asksForResult = 0;
  engine::RunningTween blink;
};

}  // namespace game::versus
