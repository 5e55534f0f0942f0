// The HUD of every battle mode, some seconds into the fight.
#include "tests/game/devtools/arena_battle.h"
#include "tests/game/devtools/piloted_stage.h"
#include "tests/game/screen_faults.h"

namespace game {
namespace {

// Judged by the middle of the text, with y growing upwards: if the safe area ends at 2300, a
// middle at 2310 is under the notch and one at 2290 is not, even if its upper edge reaches higher.
// Labels that are off, empty or without a frame don't count.
bool IsUnderNotch(const engine::Label& text) {
  engine::Frame* frame = text.Get<engine::Frame>();
  return frame && text.On() && !text.Words().empty() &&
         Driver::OnScreen(*text.object, frame->WorldArea().Center()).y >
             engine::Screen::Get().SafeArea().Max().y;
}

// None of these checks ends the test, so one run names the faults of all canvases and still takes
// the picture.
void InspectBattle(GamePlayMode mode) {
  for (const engine::Canvas* canvas : engine::Objects().FindAll<engine::Canvas>()) {
    for (const std::string& fault : ScreenFaults::Of(*canvas->object)) ADD_FAILURE() << fault;
    for (const engine::Label* text : canvas->object->AllBelow<engine::Label>())
      EXPECT_FALSE(IsUnderNotch(*text)) << Driver::PathOf(*text->object);
  }
  Driver::Picture("Battle" + engine::NameOf(mode));
}

// The seconds are chosen for each mode, since the fight must have begun by then and not be over.
struct BattleMoment {
  GamePlayMode mode;
  int level;
  float seconds;
};

struct EveryScreenInBattle : testing::TestWithParam<BattleMoment> {};

TEST_P(EveryScreenInBattle, CanBeReadAndReached) {
  const auto [mode, level, seconds] = GetParam();
  // The immortal pilot keeps the ship in the fight until the moment of the inspection.
  PilotedStage stage(
      {.mode = mode, .level = level, .ship = 2, .shipLevel = 10, .pilot = PilotKind::immortal});
  stage.Seconds(seconds);
  // Without a ship the inspection would look at some other screen and could pass without having
  // seen the HUD.
  ASSERT_TRUE(Ship()) << "the battle did not begin, or is over";
  InspectBattle(mode);
}

// The mode alone names the test, so each may stand here only once.
INSTANTIATE_TEST_SUITE_P(Of, EveryScreenInBattle,
                         testing::ValuesIn<std::vector<BattleMoment>>({{GamePlayMode::Chapter, 1, 12},
                                                                       {GamePlayMode::Trial, 1, 12},
                                                                       {GamePlayMode::Tutorial, 1, 9},
                                                                       {GamePlayMode::Campaign, 12, 11},
                                                                       {GamePlayMode::BossMode, 5, 15},
                                                                       {GamePlayMode::Heroic, 5, 11},
                                                                       {GamePlayMode::DailyChallenge, 1, 11},
                                                                       {GamePlayMode::BombMaster, 12, 12},
                                                                       {GamePlayMode::Survivor1HP, 12, 8},
                                                                       {GamePlayMode::ProtectStation, 12, 12},
                                                                       {GamePlayMode::RescuePilot, 12, 12}}),
                         [](const auto& info) { return engine::NameOf(info.param.mode); });

using EveryScreenInBattleOnline = pvp::ArenaBattle;

// This battle needs a second player. The room's number is known only once the server has answered,
// so the rival joins after Settle, and the clock starts when the battle has begun.
TEST_F(EveryScreenInBattleOnline, CanBeReadAndReached) {
  pvp::PvPWSExtension::CreatePrivateRoomPvP();
  ASSERT_TRUE(Settle());
  Rival rival(server);
  rival.JoinPrivate(Match().roomID);
  ASSERT_TRUE(BattleBegins());
  ui.Seconds(4);
  InspectBattle(GamePlayMode::PVP);
}

}  // namespace
}  // namespace game
