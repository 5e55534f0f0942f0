#include "game/state/rewards/unlisted_claims.h"

#include "engine/object/game.h"

namespace game::rewards {
namespace {

engine::Routine SendOnceKept(std::function<void()> report) {
  const engine::Ref<AccountData> account(&AccountData::Now());
  co_await engine::EndOfFrame();  // the caller grants the goods after this
  if (!account) co_return;
  co_await account->Keep();  // also if the disk is full: then the server is the safer place
  if (account) report();
}

}  // namespace

void ReportOnceKept(std::function<void()> report) { engine::App().Keep(SendOnceKept(std::move(report))); }

}  // namespace game::rewards
