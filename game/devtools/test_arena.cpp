// Starts straight into an arena match:
//
//   ./play --scene TestArena --account rich              in a public room of the stand-in
//   ./play --scene TestArena --account rich --offline    against an opponent who stands still, without an end
//
// A headless game outruns the stand-in's clock, so take pictures offline. --level N begins at that wave
// there.
#include "game/data/account/account_information.h"
#include "game/data/settings.h"
#include "game/net/login/login.h"
#include "game/state/pvp/match/match_scene.h"
#include "game/state/pvp/match/pvp_ws_extension.h"

namespace game::pvp {

class TestArena : public engine::Component {
 public:
  void Start() override { Run(TheSettings().gate.empty() ? PlayAlone() : PlayOnline()); }

 private:
  engine::Routine PlayOnline() {
    Login::Get().AsGuest();
    co_await engine::Until([] { return Login::Get().IsOnline(); });
    co_await engine::NextTick();  // the rich account is given
    MatchNews().countdownBegan.Add(this, [] {
      KtPvPConfig::Instance()->ShowPvPDetail();
      LoadMatchScene();
    });
    PvPWSExtension::JoinPublicRoomPvP();
  }

  // As after a reconnect: room data alone starts the match.
  static engine::Routine PlayAlone() {
    co_await engine::NextTick();
    KtPvPConfig& config = *KtPvPConfig::Instance();
    const PerSlot health = config.RefreshAndGetShipHPCurrent();
    const int64_t now = DeviceMilliseconds();
    const protocol::RoomData room{.st = PvP5StateEnum::OnGoing,
                                  .sE = now + 303'000,
                                  .ti = now,
                                  .wD = config.pvpDataConfig.GenerateLevelData(config.RangePvPIndex()),
                                  .us = {{.k = AccountInfomation::CurrentID(),
                                          .sp = PerSlot{1, 2, 3},
                                          .hp = health,
                                          .hpM = health,
                                          .w = engine::App().options.level},
                                         {.cc = "jp",
                                          .a = 10,
                                          .k = "rival",
                                          .n = "NovaHawk",
                                          .sp = PerSlot{4, 2, 7},
                                          .hp = {0, 260, 500},
                                          .hpM = {300, 400, 500},
                                          .po = 6,
                                          .sU = 1,
                                          .w = 4}}};
    PvPWSExtension::OnHandleResponsePvP(protocol::PvPPayload(protocol::PvPCode::Room, room));
    LoadMatchScene();
  }
};
DESCRIBE(TestArena);

}  // namespace game::pvp
