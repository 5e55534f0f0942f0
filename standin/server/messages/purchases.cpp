// Reports of what the player has bought. They need no reply; features that count them overhear them.
#include "protocol/messages/reports.h"
#include "protocol/messages/shop.h"
#include "protocol/messages/talents.h"
#include "standin/server/handlers.h"

namespace standin {
namespace {

const Answer<protocol::RequestPushBuyIAP> productDelivered([](Context&, const auto&) {});
const Answer<protocol::EnergyPack> energyBought([](Context&, const auto&) {});
const Answer<protocol::BuyTalentCore> coresGained([](Context& c, const protocol::BuyTalentCore& told) {
  c.account.numbers["talentCores"] += told.p;
});

}  // namespace
}  // namespace standin
