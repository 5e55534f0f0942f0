/*
 * Shows the match and watches over its connection to the room. News from the room reaches
 * PvPGameplayUI, which finds the opponent's panel by user id; the panel then reads the current
 * values from the shared config, not from the message. Begin fills the table of panels once the
 * opponent's data is ready, and starts the clock when the end time is known. Separate timers read
 * the state and check the connection, reconnecting after a silence and giving up if no result
 * arrives.
 */
#include "game/battle/versus/screens/match_hud.h"

#include "engine/draw/properties.h"
#include "engine/tween/tween.h"
#include "game/battle/enemies/spawn/wave_event.h"
#include "game/core/game_event_manager.h"
#include "game/net/login/login.h"
#include "game/state/pvp/match/pvp_ws_extension.h"
#include "game/ui/kit/top_bar/top_bar.h"
#include "game/ui/kit/widgets.h"

namespace game::versus {

using engine::Ease;
using engine::TimeKind;
using engine::Tween;
using pvp::KtPvPConfig;
namespace PvPWSExtension = pvp::PvPWSExtension;

DESCRIBE(PvPGameplayOtherUserUI, powerBar, waveText, hpText, healthBarImg, healthBarBufferImg, shipSelect);
DESCRIBE(PvPGameplayUI, ships, waves, otherUserUIs, shipSelect, waveText, timeText, timeTextEffect, penaltyGO,
         disconnectImg, replayCanvas, needsOpponent, ReplayEvent, LeftRoomEvent);

namespace {

constexpr float kLongestLoad = 25, kLongestSilence = 6;  // real seconds
constexpr int kMostAsksForResult = 3;
constexpr int kFirstPulse = 9;  // seconds on the clock
// One blink lasts 1.5 seconds, so this many run for over 41 hours: in practice it goes on until
// HideDisconnectOtherUser ends it.
constexpr int kBlinks = 100'000;

void ShowWaveNumber(Label& text, int number) { text.SetText(engine::Wording::Key("versus-wave", number)); }

}  // namespace

// --- The opponent's panel ---

void PvPGameplayOtherUserUI::Created() { healthBarImg->SetFilled(1), healthBarBufferImg->SetFilled(1); }

const pvp::OtherUserPvPRuntimeData* PvPGameplayOtherUserUI::Data() const {
  // Looked up afresh on every call, because the entry can vanish when the match is cleared; don't
  // keep the pointer.
  return KtPvPConfig::Instance()->otherUserDataRuntimeDict.Find(userID);
}

// The id must be in the config's dictionary, as Data() is used here without a null check. Begin
// ensures this by calling it while walking that dictionary.
void PvPGameplayOtherUserUI::Initialize(const std::string& id) {
  userID = id;
  shipSelect->Setup(Data()->shipUsings, Data()->shipUsingIndex);
  RefreshAllOtherUserDataUI();
}

void PvPGameplayOtherUserUI::RefreshAllOtherUserDataUI() {
  RefreshHPUI();
  RefreshPowerUI();
  RefreshWaveUI();
}

void PvPGameplayOtherUserUI::RefreshHPUI() {
  if (!Data()) return;
  hpText->SetText(engine::Format("{0}/{1}", Data()->ShipHPCurrent(), Data()->ShipHPMax()));
  // The front bar moves at once and is done after 0.15 seconds; the buffer waits 0.35 and is done
  // at 0.5. On a fall from 1 to 0.6 the lost part thus stays visible for a moment. Running tweens
  // are ended first, or two quick hits would pull the same bar to different values.
  for (const auto& [bar, delay] : {std::pair(healthBarImg, 0.f), std::pair(healthBarBufferImg, 0.35f)}) {
    engine::TweensOf(*bar).End();
    Tween(bar).To(&Image::filled, Data()->FillAmountHP(), 0.15f).Ease(Ease::Linear).Delay(delay);
  }
  shipSelect->SetShips(userID);
  // PvPGameplayUI listens to this and takes the disconnect sign down: fresh data counts as the
  // opponent being back.
  refreshed.Raise();
}

void PvPGameplayOtherUserUI::RefreshWaveUI() {
  if (!Data()) return;
  ShowWaveNumber(*waveText, std::clamp(Data()->wave, 1, 100));
  refreshed.Raise();
}

void PvPGameplayOtherUserUI::RefreshPowerUI() {
  if (Data()) powerBar->SetPowerPvP(Data()->power);
}

void PvPGameplayOtherUserUI::UserDieAction() {
  shipSelect->DisableAllShip();
  refreshed.Raise();
}

// --- Start and end ---

void PvPGameplayUI::Created() {
  Singleton::Created();
  OnNextWaveEvent().Add(this, &PvPGameplayUI::OnNextWave);
  ships->shipLost.Add(shipSelect.Get(), &PvPShipSelectUI::NextShip);
  pvp::MatchEvents& news = pvp::MatchNews();
  // Gathers the own state on request: MatchShips fills in all but the wave, which is added here
  // counted from 1, so index 4 is told as 5.
  news.battle = {this, [this](pvp::OwnShip& own) {
                   ships->Tell(own);
                   own.wave = waves->WaveIndex() + 1;
                 }};
  news.opponentChanged.Add(this, &PvPGameplayUI::OnOpponentChanged);
  news.opponentSuper.Add(this, [this](const std::string& id, int seconds) {
    if (const auto* panel = otherUserUIDict.Find(id)) (*panel)->powerBar->Super(static_cast<float>(seconds));
  });
  news.opponentDisconnected.Add(
      this, [this](bool isAway) { isAway ? ShowDisconnectOtherUser() : HideDisconnectOtherUser(); });
  news.stateRead.Add(this, &PvPGameplayUI::RefeshUIAfterReadState);
  news.penalty.Add(this, &PvPGameplayUI::ShowPenalty);
  news.ended.Add(this, [this](bool) { ShowResult(); });
  news.opponentLeft.Add(this, &PvPGameplayUI::ShowOpponentLeft);
  news.replayOffered.Add(this, [this] {
    ShowRematch("Replay");
    ShowReplayUI();
  });
  // The battle has no top bar of its own, but one may be kept from the menus.
  const Ref<kit::TopBarControl> topBar = kit::TopBarControl::Instance();
  if (topBar) topBar->SetCG(false);
  engine::App().scenes.leaving.Add(this, [topBar](const std::string&) {
    if (topBar) topBar->SetCG(true);
  });
  UIExtension::HideImmedialyCanvas(replayCanvas.Get());
  kit::View(replayCanvas->object)
      .Get<kit::PriceButton>("Replay")
      .SetPriceIfOwned(RewardItem::Energy, pvp::kEnergyOfMatch);
  Every(5, &PvPGameplayUI::ReadPvPStateData, TimeKind::Game, 0);
  Every(3, &PvPGameplayUI::AutoReconnect, TimeKind::Game, 0);
}

void PvPGameplayUI::Start() { Run(Begin()); }

Routine PvPGameplayUI::Begin() {
  const KtPvPConfig& config = *KtPvPConfig::Instance();
  // One time limit covers both waits below, for the opponent's data and for the end time. It runs
  // in real time, so a slowed or stopped game clock does not stretch it.
  if (needsOpponent) After(kLongestLoad, &PvPGameplayUI::KillGameplayPvPHandle, TimeKind::Real);
  co_await engine::RealSeconds(0.1f);
  shipSelect->Setup(config.pvpShipUsings, ships->ShipPvPCurrent());
  SetWavePvP(waves->WaveIndex());
  if (needsOpponent) {
    co_await engine::Until([&] { return config.GetDataReady(); });
    auto panel = otherUserUIs.begin();
    for (const auto& [id, other] : config.otherUserDataRuntimeDict) {
      // Opponents and panels are paired in order, and a surplus on either side is left alone: with
      // two opponents and one panel, the second opponent is not shown.
      if (panel == otherUserUIs.end()) break;
      otherUserUIDict[id] = *panel;
      (*panel)->refreshed.Add(this, &PvPGameplayUI::HideDisconnectOtherUser);
      (*panel++)->Initialize(id);
    }
  }
  co_await engine::Until([&] { return config.endTimePvP > 0; });
  // From here on the match has an end time, so AutoReconnect can notice by itself when it is over.
  Cancel(&PvPGameplayUI::KillGameplayPvPHandle);
  Every(1, &PvPGameplayUI::RefreshTimeUI, TimeKind::Game, 0);
}

void PvPGameplayUI::KillGameplayPvPHandle() { PvPWSExtension::ForceLeftRoom("TIMEOUT"); }

void PvPGameplayUI::ShowResult() {
  // The one-second timer keeps running after the result; this flag makes RefreshTimeUI return
  // early.
  isShowResult = true;
  Cancel(&PvPGameplayUI::KillGameplayPvPHandle);
  timeText->object->SetActive(false);
  penaltyGO->SetActive(false);
  GameEventManager::TriggerEvent(KtCommonDatas::ShowWin);
}

// --- The room ---

void PvPGameplayUI::ReadPvPStateData() {
  if (KtPvPConfig::Instance()->usingPvPPing) PvPWSExtension::ReadStatePvP();
}

void PvPGameplayUI::AutoReconnect() {
  const KtPvPConfig& config = *KtPvPConfig::Instance();
  const pvp::MatchState& state = PvPWSExtension::State();
  // Over means that the room says so or that the clock has run out. The test of endTimePvP keeps a
  // clock that is not yet set from passing for one that has run down.
  const bool isOver = state.stepCurrent == pvp::PvP5StateEnum::EndPvP ||
                      (config.endTimePvP > 0 && config.GetTimeRemainString().seconds == 0);
  if (isOver && !state.isEndedGame) return AskForResult();
  // Also reached after the result, so the connection is kept up for a replay. With checks three
  // seconds apart, the first attempt comes roughly 6 to 9 seconds after the last response.
  if (engine::Time().realTime - state.lastTimeResPvP > kLongestSilence) PvPWSExtension::ReconnectPvP();
}

// The result is one message, and may be lost. The room repeats it to whoever reconnects.
void PvPGameplayUI::AskForResult() {
  // Called every three seconds while the result is missing: the first three calls reconnect, the
  // fourth resets the count and leaves the room.
  if (++asksForResult <= kMostAsksForResult) return PvPWSExtension::ReconnectPvP();
  asksForResult = 0;
  PvPWSExtension::ForceLeftRoom("NO RESULT", "versus-no-result");
}

void PvPGameplayUI::ReplayEvent() {
  // Offline, nothing is sent and the prompt stays on its present state.
  if (!RequireOnline()) return;
  PvPWSExtension::ReplayPvP();
  ShowRematch("Waiting");
}

void PvPGameplayUI::ShowRematch(const char* state) {
  // Shows the one named part and hides the others. The parts are std::string so that == compares
  // the text and not two pointers.
  for (const std::string part : {"Replay", "Waiting", "Gone"})
    kit::View(replayCanvas->object).Show(part, part == state);
}

void PvPGameplayUI::LeftRoomEvent() {
  engine::LogInfo("=====================FORCE LEFT ROOM: BTN=======================");
  PvPWSExtension::LeftRoomPvP();
  UIExtension::HideCanvas(replayCanvas.Get());
}

// --- Wave and clock ---

void PvPGameplayUI::SetWavePvP(int wave) { ShowWaveNumber(*waveText, wave + 1); }

void PvPGameplayUI::OnNextWave(int wave) {
  SetWavePvP(wave);
  // The event counts from 0 and the room from 1: index 4 is sent as wave 5, the same number that
  // the label shows.
  PvPWSExtension::NextWavePvP(wave + 1);
}

void PvPGameplayUI::RefreshTimeUI() {
  if (isShowResult) return;
  const auto [text, seconds] = KtPvPConfig::Instance()->GetTimeRemainString();
  timeText->SetText(text);
  timeRemain = seconds;
  // From 9 seconds down, each refresh starts a pulse in which the number doubles in size and fades
  // to red for 0.4 seconds.
  if (timeRemain > kFirstPulse) return;
  SceneObject& pulse = *timeTextEffect->object;
  // ShowPenalty can call this between two ticks, while a pulse is still running. The old one must
  // end before the object is switched on, or its last step would hide the new pulse.
  engine::TweensOf(pulse).End();
  pulse.SetActive(true);
  pulse.SetScale(1);
  timeTextEffect->SetText(text);
  timeTextEffect->color = {1, 1, 1};
  Tween(timeTextEffect).To(&Label::color, engine::Color{1, 0, 0, 0.1f}, 0.4f).InRealTime();
  engine::Sequence().Append(Tween(pulse).ScaleTo(2, 0.4f)).Call(&pulse, [&pulse] { pulse.SetActive(false); });
}

void PvPGameplayUI::ShowPenalty() {
  // Shows the changed time right away instead of at the next tick.
  RefreshTimeUI();
  penaltyGO->SetActive(true);
}

// --- The opponent ---

void PvPGameplayUI::OnOpponentChanged(const std::string& id, pvp::OpponentChange change) {
  const auto* found = otherUserUIDict.Find(id);
  // News is dropped if its sender has no panel, as before Begin has paired them. Nothing is lost
  // by that, since Initialize reads the current values.
  if (!found) return;
  PvPGameplayOtherUserUI& panel = **found;
  switch (change) {
    case pvp::OpponentChange::Wave:
      return panel.RefreshWaveUI();
    case pvp::OpponentChange::Ship:
      // Another ship brings its own health and maximum, so the whole panel is redrawn.
      return panel.RefreshAllOtherUserDataUI();
    case pvp::OpponentChange::Health:
      return panel.RefreshHPUI();
    case pvp::OpponentChange::Power:
      return panel.RefreshPowerUI();
    case pvp::OpponentChange::Died:
      return panel.UserDieAction();
  }
}

void PvPGameplayUI::RefeshUIAfterReadState() {
  // A state read may have changed any value, so no panel is left out. A panel whose data has been
  // cleared keeps its last display.
  for (const auto& [id, panel] : otherUserUIDict) panel->RefreshAllOtherUserDataUI();
}

void PvPGameplayUI::ShowDisconnectOtherUser() {
  engine::LogInfo("===============OTHER USER DISCONNECT=================");
  // Two disconnect messages in a row would otherwise leave two loops on the image, of which
  // `blink` could end only the later.
  blink.End();
  isDisconnect = true;
  blink = engine::Sequence()
              .Append(Tween(disconnectImg).To(engine::kSpriteAlpha, 0.25f, 0.75f))
              .Append(Tween(disconnectImg).To(engine::kSpriteAlpha, 1.f, 0.75f))
              .Loop(kBlinks);
}

void PvPGameplayUI::HideDisconnectOtherUser() {
  // Runs on every refresh of a panel, so it returns at once when no sign is up.
  if (!std::exchange(isDisconnect, false)) return;
  blink.End();
  // The blink can stop at any opacity between 0.25 and 1, hence the image is made fully
  // transparent here.
  disconnectImg->color = {1, 1, 1, 0};
}

}  // namespace game::versus
