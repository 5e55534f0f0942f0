/*
 * Takes two components through the life of a game to check how a Single finds, makes or registers
 * its one instance. Hub's policy lets Instance make it, while Spawner is known only once the test
 * adds one.
 */
#include "engine/object/single.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

struct Searched {
  static constexpr bool kSearches = true, kEndsSecond = true;
  static constexpr Missing kMissing = Missing::IsMadeAndKept;
  static std::string HostName(const ClassInfo& info) { return "[" + info.name + "]"; }
};
struct Registered {
  static constexpr bool kSearches = false, kEndsSecond = true;
  static constexpr Missing kMissing = Missing::StaysMissing;
  static std::string HostName(const ClassInfo&) { return ""; }
};
struct Hub : Single<Hub, Searched> {
  static inline bool madeWhileClosing;
  // Asking for the instance while a hub is destroyed must not bring a new one to life; |= keeps
  // one bad answer until the test reads it.
  void Destroyed() override { madeWhileClosing |= static_cast<bool>(Instance() == nullptr) && Exists(); }
};
struct Spawner : Single<Spawner, Registered> {};
DESCRIBE(Hub);
DESCRIBE(Spawner);

TEST(Single, IsFoundMadeOrRegisteredAsItsPolicySays) {
  {
    Game game;
    EXPECT_FALSE(Hub::Exists());
    const Ref<Hub> made = Hub::Instance();
    EXPECT_EQ(made->object->name, "[Hub]");
    EXPECT_EQ(game.scenes.KeptRoots().size(), 1u);
    SceneObject& second = MakeObject("second");
    // The second hub takes its whole object down with it, and the first stays the instance.
    second.Add<Hub>();
    EXPECT_TRUE(second.Dying());
    EXPECT_EQ(Hub::Instance(), made);

    EXPECT_FALSE(Spawner::Instance());
    Spawner& spawner = MakeObject("spawner").Add<Spawner>();
    EXPECT_EQ(Spawner::Instance(), &spawner);
    Destroy(*spawner.object);
    game.Tick();
    EXPECT_FALSE(Spawner::Exists());
  }
  EXPECT_FALSE(Hub::Exists()) << "one game leaves nothing to the next";
  EXPECT_FALSE(Hub::madeWhileClosing);
}

}  // namespace
