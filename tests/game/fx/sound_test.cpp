/*
 * Plays sounds and music by name and asks the audio engine what has begun, which clip is the music
 * and how loud each group is. Switches, volumes and the end of a battle all act on the group
 * levels, where -80 is silence, so the tests check how they combine. Counts of begun clips show
 * which requests were dropped as too close together, unknown or silenced. Delayed and repeated
 * sounds are followed step by step, 60 steps to the second.
 */
#include <gtest/gtest.h>

#include "engine/object/template.h"
#include "game/fx/sound_fx.h"

using namespace game;
using engine::Audio;
using engine::Game;
using engine::SoundGroup;

namespace {

struct Sounds : testing::Test {
  Game game;
  engine::SceneObject& Make(const char* json) {
    made = engine::Templates::Get().Build("thing", engine::Json::Parse(json));
    return Clone(*made);
  }
  std::unique_ptr<engine::SceneObject> made;
};

TEST_F(Sounds, SwitchesAreKeptAndSilenceTheirGroups) {
  // Stored before Setup, which must read it and silence the effects from the start. Music has no
  // stored switch here and gets its normal -2.
  engine::Prefs().Set("Sound", 0);
  SoundManager::Setup();
  EXPECT_EQ(Audio().Level(SoundGroup::SFX), -80);
  EXPECT_EQ(Audio().Level(SoundGroup::BGM), -2);
  int told = -1;
  SoundManager::OnChangeVolumeSfxSource().Add({&game, [&](int value) { told = value; }});
  SoundManager::SetSoundPref(1);
  EXPECT_EQ(told, 1);
  EXPECT_EQ(Audio().Level(SoundGroup::SFX), 0);
  SoundManager::SetSoundPref(0, false);
  // Remembered while the switch is off and applied when it is turned on: 0.5 is halfway between
  // -80 and 0, the -40 expected below.
  SoundManager::SetSfxVolume(0.5f);
  EXPECT_EQ(Audio().Level(SoundGroup::SFX), -80) << "the volume does not switch it on";
  SoundManager::PlaySoundFx("coin");
  EXPECT_EQ(Audio().Begun("coin"), 0) << "and a silent sound is none to come up later";
  SoundManager::SetSoundPref(1, false);
  EXPECT_EQ(Audio().Level(SoundGroup::SFX), -40);
  SoundManager::SetMusicPref(0);
  EXPECT_EQ(Audio().Level(SoundGroup::BGM), -80);
  EXPECT_EQ(SoundManager::GetSoundPref(), 1);
  EXPECT_EQ(SoundManager::GetMusicPref(), 0);
}

TEST_F(Sounds, NamesPlayTheirClipsAndUnknownOnesNothing) {
  SoundManager::PlaySoundFx("EnemyDie", 1, 0.25f);
  // Within the gap of 0.25 s after the first, so the clip begins once. The name "EnemyDie" stands
  // for the clip "explosion_small".
  SoundManager::PlaySoundFx("EnemyDie", 1, 0.25f);
  EXPECT_EQ(Audio().Begun("explosion_small"), 1);
  SoundManager::PlaySoundFx("coin");
  EXPECT_EQ(Audio().Begun("coin"), 1);
  SoundManager::PlaySoundFx("no such sound");
  SoundManager::PlayMusic("Gameplay1", true);
  // An unknown name must leave the running music alone.
  SoundManager::PlayMusic("no such music", true);
  ASSERT_TRUE(Audio().music);
  EXPECT_EQ(Audio().music->clip, "battle_one");
}

TEST_F(Sounds, ABattleIsUnheardBehindItsEndScreen) {
  SoundManager::PlayEndOfBattle(false);
  // Switching sound on behind the end screen must not make the battle heard, while the UI group
  // stays audible. The next scene that is loaded lifts this.
  SoundManager::SetSoundPref(1);
  EXPECT_EQ(Audio().Level(SoundGroup::SFX), -80);
  EXPECT_EQ(Audio().Level(SoundGroup::UI), 0);
  SoundManager::PlayBossMusic();  // he was announced just before
  EXPECT_FALSE(Audio().music);
  game.Load("Empty");
  game.Run(3);
  EXPECT_EQ(Audio().Level(SoundGroup::SFX), 0);
}

TEST_F(Sounds, TheMenusMusicGoesOnFromOneMenuToTheNext) {
  SoundManager::PlayMenuMusicBg();
  // A reference to the voice itself, not its clip name, because the same tune started anew would
  // have the same name.
  const engine::Ref<engine::Voice> tune = Audio().music;
  for (int menu = 0; menu < 10; ++menu) SoundManager::PlayMenuMusicBg();
  EXPECT_TRUE(tune && Audio().music == tune && !tune->Stops());
  SoundManager::StopMusic();
  SoundManager::PlayMenuMusicBg();
  EXPECT_NE(Audio().music, tune) << "after a battle it begins again";
}

TEST_F(Sounds, AnotherPieceFollowsABoss) {
  SoundManager::PlayGameplayMusic();
  for (int bosses = 0; bosses < 10; ++bosses) {
    // Taken before the boss music replaces the voice. The new piece is compared with the one the
    // boss interrupted, not with his own.
    const Name before = Audio().music->clip;
    SoundManager::PlayBossMusic();
    SoundManager::PlayNextGameplayMusic();
    EXPECT_NE(Audio().music->clip, before);
  }
}

TEST_F(Sounds, DescriptorsOutliveTheirOwnerAndPlayOneOfSeveral) {
  engine::SceneObject& object = Make(R"({ "SfxPlayer": { "sounds": [
      { "sound": "coin", "delay": 0.5 }, { "randomSounds": ["gem"] }, "pickup" ] } })");
  // The list has three entries, so index 3 is outside it and must do no harm.
  for (int i = 0; i < 4; ++i) object.Get<SfxPlayer>()->PlaySound(i);
  Destroy(object);
  EXPECT_EQ(Audio().Begun("gem"), 1);
  EXPECT_EQ(Audio().Begun("pickup"), 1);
  // The delay of 0.5 s is 30 steps. After 28 the coin must be silent, after 32 it has played,
  // though its object was destroyed at the start.
  game.Run(28);
  EXPECT_EQ(Audio().Begun("coin"), 0);
  game.Run(4);
  EXPECT_EQ(Audio().Begun("coin"), 1);
}

TEST_F(Sounds, ASeriesWithinTheGapOfAnotherIsDroppedWhole) {
  SfxPlayer& runner = engine::MakeObject("boss").Add<SfxPlayer>();
  // Both series begin together. Had the second lost just its first sound, more than three would be
  // counted.
  for (int i = 0; i < 2; ++i) runner.Run(SoundManager::PlayOneShotNumber("coin", 1, 3, 0.2f, 0.1f));
  game.Run(60);
  EXPECT_EQ(Audio().Begun("coin"), 3);
}

TEST_F(Sounds, SwitchedOnObjectsPlayTheirCountAndStopWithTheirObject) {
  engine::SceneObject& object = Make(R"({ "KtPlaySfxWhenEnable": { "sfx": "count", "counter": 3 } })");
  game.Run(30);
  EXPECT_EQ(Audio().Begun("count"), 3);
  object.SetActive(false);
  // Switched on and off again at once: the first sound of the new series comes immediately, the
  // other two must not follow, so 3 becomes 4.
  object.SetActive(true);
  object.SetActive(false);
  game.Run(30);
  EXPECT_EQ(Audio().Begun("count"), 4);
}

}  // namespace
