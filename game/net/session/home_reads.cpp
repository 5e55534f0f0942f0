/*
 * Asks for small reads after each login and keeps what comes back. Asking and storing are separate
 * static objects, so a reply is stored whoever asked for it.
 */
#include "game/net/session/home_reads.h"

#include "game/data/account/account_data.h"
#include "game/net/session/ask_until_told.h"
#include "protocol/messages/home.h"

namespace game {
namespace {

engine::Scoped<protocol::VipData> vipData(engine::Scope::Account);

struct FirstSetUp {
  bool isDone = false;
};
engine::Scoped<FirstSetUp> setUp(engine::Scope::Account);

// The player waits for it when the account is set up, and not when a lost connection has come back.
const AfterLogin askDayLogin(LoginRead::DayLogin, [] {
  // The exchange yields the old value: false at the account's first login, which shows the
  // overlay, and true at later ones, which don't.
  AskUntilTold(protocol::GetDayLogin{}, std::exchange(setUp->isDone, true) ? Overlay::None : Overlay::Shown);
});
// Unlike the day login, this and the next two are asked once: nothing here repeats a failed one
// before the next login.
const AfterLogin askVip(LoginRead::Vip, [] { Ask(protocol::ReadVip{}); });
const AfterLogin askDayOfWeek(LoginRead::DayOfWeek, [] { Ask(protocol::CheckDayOfWeek{}); });
const AfterLogin askConfig(LoginRead::Config, [] { Ask(protocol::ReadConfig{}); });

const OnReply<protocol::ReadVip> keepVip([](const auto&, const protocol::VipData& told) { *vipData = told; });
const OnReply<protocol::ReadConfig> keepConfig([](const auto&, const protocol::ServerConfig& config) {
  AccountData::Now().assets["gs"] = protocol::Write(config).Write();
  AccountData::Now().Changed();
});

}  // namespace

int VipManager::GetVip() { return vipData->vip; }
int VipManager::VipPoint() { return vipData->vp; }

}  // namespace game
