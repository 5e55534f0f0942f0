// The reports of played stages and upgraded ships. They need no answer; quests and events overhear them.
#include "protocol/messages/reports.h"
#include "standin/server/handlers.h"

namespace standin {
namespace {

constexpr auto kHearPlay = [](Context&, const auto&) {};

const Answer<protocol::EndCampMode> campaignPlayed(kHearPlay);
const Answer<protocol::EndBossMode> bossPlayed(kHearPlay);
const Answer<protocol::TestHeroicMode> heroicPlayed(kHearPlay);
const Answer<protocol::PlayDailyChallenge> challengePlayed(kHearPlay);
const Answer<protocol::PlayArena> arenaPlayed(kHearPlay);
const Answer<protocol::UpgradeShip> shipUpgraded(kHearPlay);
const Answer<protocol::Spin> wheelSpun(kHearPlay);

}  // namespace
}  // namespace standin
