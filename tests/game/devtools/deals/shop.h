// What is sold and given in the fleet's shop.
#pragma once

#include "engine/ui/button.h"
#include "game/state/chapter/chapter_currency.h"
#include "game/state/liveops/spin/lucky_spin.h"
#include "game/state/rewards/reward_kinds.h"
#include "game/state/shop/daily_store/daily_shop_manager.h"
#include "game/state/shop/energy/energy_refill.h"
#include "game/state/shop/free/daily_video_manager.h"
#include "game/state/shop/store/in_app_manager.h"
#include "game/state/social/friends/friend_messages.h"
#include "game/state/social/gift_codes.h"
#include "game/ui/popups/canvas_popup.h"
#include "protocol/messages/reports.h"
#include "standin/server/messages/tally.h"
#include "tests/game/devtools/deals/deal.h"

namespace game::deals {
namespace {

using namespace shop;
using standin::Act;

// Slot 0 is paid for with a video: its price is empty, and isEarned tells Trial that the goods
// must arrive once the tap has gone through. The other slots take the price of their offer, and
// there a deal called off may also leave everything as it was.
Deal StoreDeal(const std::string& name, int slot, const Holdings& goods) {
  const bool isForVideo = slot == 0;
  // A function and not a value, because the lists below are built before main runs. The offer is
  // looked up anew whenever prepare or moves asks for it.
  const auto price = [=] {
    const DailyShopReward& offer = DailyShopManager::GetSlotConfig(slot);
    return isForVideo ? rewards::Rewards() : rewards::Rewards{{offer.Currency(), offer.cost}};
  };
  return {.name = name,
          .messages = {"dsb"},
          .prepare =
              [=](TestServer& server) {
                GivePrice(server, price());
                // The tap is therefore the second purchase of this slot, the one that does need a
                // video.
                if (isForVideo) DailyShopManager::RequestBuySlot(slot);  // the first time it needs none
                Settle();
              },
          .tap = [=](engine::Component&) { DailyShopManager::RequestBuySlot(slot); },
          .moves =
              [=] {
                // Trial compares just the names that stand in some deal's moves, so "sold" has to
                // be here as well as in marks. For slot 0 there is no price to subtract, which
                // leaves crystal +20 and sold +1.
                return Worth(price(), -1) + goods + Holdings{{"sold", 1}};
              },
          .marks =
              [=](TestServer& server) {
                // The server's own count for this slot, as at "dailyStore/stock/s/2" for slot 2.
                // Goods that came without the sale being kept, or the reverse, fit no outcome.
                return Holdings{{"sold", KeptBy(server, "dailyStore/stock/s/" + std::to_string(slot))}};
              },
          .isEarned = isForVideo};
}

Deal ProductDeal(const std::string& name, ShopID product, std::vector<std::string> messages,
                 const Holdings& goods, std::function<Holdings(TestServer&)> marks) {
  // The list is the function's own copy. A deal that names "u" ends up with "u" and "d2", and the
  // mishap strikes each of them once.
  messages.push_back("d2");
  return {.name = name,
          .messages = messages,
          .tap = [=](engine::Component&) { InAppManager::PurchaseProduct(product); },
          .moves = [=] { return goods; },
          .marks = marks};
}

Deal OwnedShipDeal(const std::string& name, ShopID product, const Holdings& goods) {
  Deal deal = ProductDeal(name, product, {"s"}, goods, CountedAs(Act::DollarsPaid));
  // The ship is there before the first reading, so it is no part of what moves. For unlockship4
  // the goods change from one SL3 to 600 crystal and 30 Stone4, while "counted" rises by 5 either
  // way.
  deal.prepare = [](TestServer& server) { server.Give("SL3", 1); };
  return deal;
}

// Amounts are changes and must match exactly, except that Trial takes an infinite one as any
// change of the same sign. With DollarsPaid, "counted" is no number of purchases: a single one
// raises it by 2, 3 or 5, depending on the product.
const Deals shopDeals{
    StoreDeal("an item of the daily store", 2, {{"items", 1}}),
    StoreDeal("recipes of the daily store", 3, {{"recipes", kSome}}),
    StoreDeal("gems of the daily store for a video", 0, {{"crystal", 20}}),
    {.name = "energy for gems",
     .messages = {"seb", "s"},
     .prepare = [](TestServer& server) { server.Give("crystal", 50), server.Give("energy", 10); },
     .tap = [](engine::Component&) { EnergyRefill::BuyWithGems(50); },
     .moves =
         [] {
           // The 50 stands in prepare, in the tap and here, and the three have to change together.
           // The energy follows the game's constant, while "counted" rises by one for the refill,
           // however much energy it brings.
           return Holdings{{"crystal", -50}, {"energy", EnergyRefill::kByGems}, {"counted", 1}};
         },
     .marks = CountedAs(Act::EnergyBought)},
    ProductDeal("a pack for money", ShopID::bosspack1, {},
                {{"crystal", 200}, {"gold", 20000}, {"SpinTicket", 3}, {"counted", 2}},
                CountedAs(Act::DollarsPaid)),
    ProductDeal("a ship for money", ShopID::unlockship4, {"u"}, {{"SL3", 1}, {"counted", 5}},
                CountedAs(Act::DollarsPaid)),
    OwnedShipDeal("a ship for money that he has", ShopID::unlockship4,
                  {{"crystal", 600}, {"Stone4", 30}, {"counted", 5}}),
    OwnedShipDeal("a pack with a ship that he has", ShopID::starterpack1,
                  {{"crystal", 600}, {"Stone4", 35}, {"RVI", 2}, {"counted", 3}}),
    ProductDeal("talent cores for money", ShopID::nweeklysale1, {"d~"},
                {{"crystal", 320}, {"gold", 30000}, {"cores", 1}, {"told cores", 1}},
                [](TestServer& server) {
                  using namespace chapter;
                  // The same cores seen from both sides: in the game's wallet and in what the
                  // server keeps. If the game had its core and the server never heard of it, the
                  // change would be 1 and 0, which fits neither the whole deal (1 and 1) nor none
                  // of it (0 and 0).
                  return Holdings{{"cores", ChapterCurrency::Get(CurrencyType::TalentCore)},
                                  {"told cores", KeptBy(server, "talentCores")}};
                }),
    {.name = "a gift code",
     .messages = {"as"},
     .tap = [](engine::Component&) { social::UseGiftCodeReq("STARVEIL"); },
     .moves =
         [] {
           return Holdings{{"gold", 2000}, {"crystal", 50}, {"Stone2", 3}, {"used codes", 1}};
         },
     .marks =
         [](TestServer& server) {
           return Holdings{{"used codes", KeptBy(server, "giftCodes/codes")}};
         }}};

// --- The wheels ---

// The next turn of the mythical wheel wins equipment.
void WinAnItemNext() {
  using namespace liveops;
  // Tries seeds from 1 upwards until the first draw of one lands on equipment. Nothing else ends
  // the loop, so the wheel must have such a slot within reach of a draw.
  for (uint64_t seed = 1;; ++seed) {
    // The forecast holds as long as Spin takes the first number after this for its draw, and over
    // the same range of 0 to 100.
    const int slot = LuckySpin::SlotOfDraw(SpinType::SpinMyth, engine::Random(seed).Range(0.f, 100.f));
    if (!rewards::CheckIsEquipment(LuckySpin::Gifts(SpinType::SpinMyth).at(slot).rewardItem)) continue;
    // A fresh generator from the same seed, since the one above has already given away the number
    // that the wheel is to draw.
    engine::App().random = engine::Random(seed);
    return;
  }
}
const Deals spinDeals{
    {.name = "an item of the mythical wheel",
     .messages = {"a+"},
     .prepare = [](TestServer& server) { server.Give("MST", 1); },
     .tap =
         [](engine::Component&) {
           // Done right before the spin and not in prepare: the login and the ticks in between
           // could use up random numbers, and the wheel would stop elsewhere.
           WinAnItemNext();
           liveops::LuckySpin::Spin(liveops::SpinType::SpinMyth, liveops::LuckySpin::Payment::Ticket);
         },
     .moves =
         [] {
           return Holdings{{"MST", -1}, {"items", 1}};
         }},
    {.name = "a spin that the quests count",
     .messages = {"as6"},
     .prepare = [](TestServer& server) { server.Give("SpinTicket", 1); },
     .tap =
         [](engine::Component&) {  // the wheel reports it as it begins to turn
           // A turn that did not begin, such as a further tap without a ticket, must not be
           // reported, or the quests would count more spins than were paid for.
           if (liveops::LuckySpin::Spin(liveops::SpinType::SpinNormal, liveops::LuckySpin::Payment::Ticket))
             Report(protocol::Spin{});
         },
     .moves =
         [] {
           return Holdings{{"SpinTicket", -1}, {"counted", 1}};
         },
     .marks = CountedAs(Act::Spin)}};

// --- What is free ---

constexpr char kFriend[] = "90001";  // a made-up player, who gives energy every day

// Both deals expect the same goods, because a single friend has energy waiting. They differ only
// in mark, which tells the server whose gifts were taken.
Deal FriendsEnergyDeal(const std::string& name, std::function<void()> mark) {
  return {.name = name,
          .messages = {"|"},
          .prepare =
              [](TestServer& server) {
                server.Give("energy", 10);
                social::ChatWSExtension::SendInvite(kFriend);
              },
          .tap =
              [=](engine::Component&) {
                // Known asks for the list of friends before each tap, so the sum is up to date
                // here. A second tap that finds 0 left takes no prize and marks nothing.
                const int energy = social::FriendInfomation::GetAllEnergy();
                if (energy > 0) TakePrize({{RewardItem::Energy, energy}}, mark);
              },
          .moves =
              [] {
                return Holdings{{"energy", social::kEnergyOfGift}, {"gift", -1}};
              },
          .marks =
              [](TestServer& server) {
                // The list is fetched before the server's record is read. Trial reads all marks
                // twice, so whatever this request sets going has arrived by the second reading.
                Ask(protocol::GetFriendList{});
                Settle();
                // The path spells out the number in kFriend, so the two must be changed together.
                // A gift taken brings the value from 1 to 0, the -1 in moves.
                return Holdings{{"gift", KeptBy(server, "friends/friends/90001/giftWaits")}};
              }};
}
const Deals freeDeals{
    FriendsEnergyDeal("a friend's energy",
                      [] { social::ChatWSExtension::SendReceiveEnergyRequest(kFriend); }),
    FriendsEnergyDeal("all friends' energy", [] { social::ChatWSExtension::SendAndRecvAllEnergyRequest(); }),
    {.name = "a daily video",
     .messages = {"dvw", "v"},
     .tap = [](engine::Component&) { DailyVideoManager::Instance()->AddVideoWatched(0); },
     .moves =
         [] {
           return Holdings{{"watched", 1}, {"counted", 1}};
         },
     .marks =
         [](TestServer& server) {
           // The first part is the server's tally, the second the game's own count, and both must
           // rise by one. As the video has been watched, an outcome where nothing moved is
           // accepted only if the phone died at once or its disk was full before the tap.
           return CountedAs(Act::DailyVideoWatched)(server) +
                  Holdings{{"watched", DailyVideoManager::Instance()->dailyVideo.videoWatched}};
         },
     .isEarned = true},
    {.name = "the first purchase's reward",
     .messages = {"a("},
     .prepare = [](TestServer& server) { server.Give("kfir", 1); },
     .tap =
         [](engine::Component&) {
           const engine::Outcome shown = CanvasPopup::instance()->Show("ShowDialogFirstIAPReward");
           // The button is looked up by name and used at once, so the dialog has to be up first.
           TickUntil([&] { return shown.Ended(); });
           engine::Objects().FindByName("Claim")->Get<engine::Button>()->onClick.Raise();
         },
     .moves =
         [] {
           // The kfir from prepare belongs to the state before the tap; this one comes on top of
           // it.
           return Holdings{{"kfir", 1}, {"items", 1}, {"gold", 15000}, {"crystal", 100}};
         }}};

}  // namespace
}  // namespace game::deals
