// Cards on their way through the stand-in's room.
#include "engine/collision/collisions.h"
#include "engine/draw/screen.h"
#include "game/battle/versus/cards/card_manager.h"
#include "game/battle/versus/cards/card_overlay.h"
#include "tests/game/pvp_match.h"

namespace game::versus {
namespace {

using CardsOnline = OnlineTest;

TEST_F(CardsOnline, APickedCardIsSentAndTheRivalsBuffIsOnlyShown) {
  game->Add<engine::Screen>();
  game->Add<engine::Collisions>();
  ASSERT_TRUE(GoOnline());
  Rival rival(server);
  const TestBattle battle;
  ASSERT_TRUE(rival.StartMatch());
  PvpCardManager& cards = *Clone(*TemplateRef("versus/cards")).Get<PvpCardManager>();
  const auto ship = engine::Templates::Get().Build(
      "Ship", engine::Json::Parse(R"({ "tag": "Player", "layer": "Player", "CircleCollider": {} })"));
  Clone(*ship);  // without a play area the cards stand in the middle, too

  // One card to a drop, and each drop is waited out, because a new drop would replace the one
  // before it.
  for (const char* name : {"cards/drone_strike", "cards/lasers"}) {
    cards.DropCards({CardRef(engine::Name(name))});
    ASSERT_TRUE(TickUntil([&] { return cards.IsEndDropAndSelectCard(); }));
  }
  ASSERT_TRUE(Settle());
  std::string sent;
  // Each t is put in front of its text, so one comparison covers the number, the order and the
  // content of what was sent. No fleet is built here, and the drone card goes out with -1 for both
  // sides.
  for (const protocol::PvPCommand& attack : HeardCommands(server, "a"))
    sent += std::to_string(attack.t.value()) + attack.d.value();
  EXPECT_EQ(sent, "0{PvPCId:7,PvPDrIdL:-1,PvPDrIdR:-1,PvPDrLvL:0,PvPDrLvR:0}1{PvPCId:4}");

  const UICardPvpFly& fly = *engine::Objects().FindAll<UIShowSendPvpCard>().at(0)->cardFlyFromOther;
  rival.Say({.c = "a", .t = 1, .d = "{PvPCId:1}"});
  // Seeing the card active first keeps the next wait from succeeding before the flight has begun.
  ASSERT_TRUE(TickUntil([&] { return fly.cardObject->IsActive(); }));
  ASSERT_TRUE(TickUntil([&] { return !fly.cardObject->IsActive(); }));
  EXPECT_EQ(fly.Get<engine::Frame>()->AnchoredPosition(), fly.backwardEndPosition);
  // Another 240 ticks, or 4 seconds, in which the rival's buff would have had time to create an
  // effect on this side.
  game->Run(240);
  EXPECT_TRUE(engine::Objects().FindAll<PvpCardEffectControl>().empty());
}

}  // namespace
}  // namespace game::versus
