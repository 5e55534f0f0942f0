/*
 * Lets a request work on copies of accounts and puts them in place together at the end. Commit
 * saves only if something differs, and returns the pushes only once saving has succeeded.
 */
#include "standin/server/context.h"

#include "standin/server/messages/home.h"

namespace standin {

Context::Context(const Server& server, const std::string& id, DateTime now)
    : server(server), account(Other(id)), random(server.random), now(now) {}

int Context::DayOf(const Account& player) const {
  const DateTime local = now + TimeSpan::Hours(player.zone);
  // The day can't fall behind the last login day, even if the player moves to a zone further west.
  return std::max(static_cast<int>(local.ticks / TimeSpan::kDay), Peek<LoginDays>(player).last);
}

Account& Context::Other(const std::string& id) {
  const Account* found = server.accounts.Find(id);
  Require(found, Status::InvalidParam);
  // Copied on the first call; later calls get the same copy with its changes.
  return changed.try_emplace(id, *found).first->second;
}

std::vector<Context::Pushed> Context::Commit() {
  for (const auto& [name, record] : records) record.store();
  Accounts& accounts = server.accounts;
  bool differs = shared && *shared != accounts.shared;
  for (const auto& [id, copy] : changed) differs |= copy != *accounts.Find(id);
  if (!differs) return std::move(pushes);

  const auto exchange = [&] {
    // Swapping leaves the old values in the copies, so a second exchange restores them if saving
    // fails.
    for (auto& [id, copy] : changed) std::swap(copy, *accounts.Find(id));
    if (shared) std::swap(*shared, accounts.shared);
  };
  exchange();
  try {
    accounts.Keep();
  } catch (...) {
    exchange();
    throw;
  }
  return std::move(pushes);
}

}  // namespace standin
