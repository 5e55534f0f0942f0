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
  Json& count = c.account.features["talentCores"];  // only counted: the cores belong to the device
  count = (count.IsNull() ? 0 : count.Number()) + told.p;
});

}  // namespace
}  // namespace standin
