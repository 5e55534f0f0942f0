#include "protocol/messages/reports.h"
#include "standin/server/handlers.h"

namespace standin {
namespace {

// A sweep's energy and rewards arrive as changes of the account's numbers.
const Answer<protocol::AutoPlayCampaign> levelSwept([](Context&, const auto&) {});

}  // namespace
}  // namespace standin
