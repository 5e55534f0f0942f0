// A watched daily video is acknowledged; the game counts it for its quests on the reply.
#include "protocol/messages/quests.h"
#include "standin/server/handlers.h"

namespace standin {
namespace {

const Answer<protocol::DailyVideo> dailyVideoWatched([](Context&, const auto&) {});

}  // namespace
}  // namespace standin
