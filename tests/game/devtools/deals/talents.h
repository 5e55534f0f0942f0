// The chapter's talents: they are paid from the device's wallet, and counted by the server.
#pragma once

#include "game/state/chapter/chapter_currency.h"
#include "game/state/chapter/talents/talent_manager.h"
#include "standin/server/messages/tally.h"
#include "tests/game/devtools/deals/deal.h"

namespace game::deals {
namespace {

using chapter::ChapterCurrency::Get;

// Read at each call, so that prepare and moves follow the config and agree on the price.
int PriceOfFirstTalent() { return chapter::TalentManager::Instance()->Config().GetSubTalentConfig(0).cost; }

const Deals talentDeals{
    {.name = "a talent",
     .messages = {"d7"},
     .prepare =
         [](TestServer&) {
           constexpr auto kGold = chapter::CurrencyType::Gold;
           // Changes the wallet by the difference, so that exactly the price is left: at a price
           // of 100, a wallet of 30 gains 70 and one of 250 loses 150. A second unlock could then
           // only be paid with a debt, which Trial reports.
           chapter::ChapterCurrency::Change(kGold, PriceOfFirstTalent() - Get(kGold));
         },
     .tap =
         [](engine::Component&) {
           chapter::TalentManager::Instance()->CreateRequestUnlockTalent(chapter::TalentType::PowerUp, 0);
         },
     .moves =
         [] {
           return Holdings{{"chapter gold", -PriceOfFirstTalent()}, {"talents", 1}, {"counted", 1}};
         },
     .marks =
         [](TestServer& server) {
           Holdings marks{{"chapter gold", Get(chapter::CurrencyType::Gold)},
                          {"talents", chapter::TalentManager::Instance()->GetTotalSubTalentUnlockLevel()}};
           // The lambda writes into marks by reference, so it has to have run by the time marks is
           // returned.
           server.AsPlayer([&](standin::Context& c) {
             marks["counted"] = standin::Tally(c, standin::Act::TalentUnlocked);
           });
           return marks;
         }}};

}  // namespace
}  // namespace game::deals
