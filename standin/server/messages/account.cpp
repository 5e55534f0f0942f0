// Reading and writing the account's data.
#include "protocol/messages/session.h"
#include "standin/server/handlers.h"

namespace standin {
namespace {

const NewAccount firstBalances([](Context& c) {
  const protocol::NumberMap first{{"Level", 1}, {"Exp", 1}, {"gold", 0}, {"crystal", 0}, {"energy", 100}};
  for (const auto& [key, value] : first) c.account.numbers[key] = value;
});

// A refusal at a later key also drops the changes made for earlier ones, since they were made to
// the Context's copy.
const Answer<protocol::ChangeAsset2Req> changeNumbers([](Context& c, const protocol::ChangeAsset2Req& asked) {
  protocol::NumberMap now;
  for (const auto& [key, change] : asked.d) {
    now[key] = c.account.numbers[key] += change;
    Require(std::isfinite(now[key]), Status::InvalidParam);
    // Spending may not end below zero, but a gain may: 30 with -50 is refused, while -20 with 10
    // passes and gives -10.
    Require(change >= 0 || now[key] >= 0);
  }
  return now;
});
const Answer<protocol::SetAsset2Req> setNumbers([](Context& c, const protocol::SetAsset2Req& asked) {
  for (const auto& [key, value] : asked.d) c.account.numbers[key] = value;
  return asked.d;
});
const Answer<protocol::SetAsset4Req> setTexts([](Context& c, const protocol::SetAsset4Req& asked) {
  for (const auto& [key, text] : asked.d) c.account.texts[key] = text;
});
const Answer<protocol::PushLocalDataReq> keepPlays([](Context& c, const protocol::PushLocalDataReq& told) {
  for (const Json& play : told.d) {
    // One entry that is not a map refuses the whole batch, including the plays already added.
    Require(play.IsMap(), Status::InvalidParam);
    c.account.plays.push_back(play);
  }
});

const Answer<protocol::ReadAll> readAll([](Context& c, const auto&) {
  // The values begin with the account's others, so a login value with the same key replaces the
  // one there, and a null one leaves it.
  Json sections, values = c.account.others;
  for (const auto& [key, section] : Handlers::All().sections) sections[key] = section(c);
  for (const auto& [key, valueOf] : Handlers::All().loginValues) {
    if (Json value = valueOf(c); !value.IsNull()) values[key] = std::move(value);
  }
  // Written after the sections and login values have run, so what those change in the numbers and
  // texts is in the reply.
  Json all = Json::Map{{"w", protocol::Write(c.account.numbers)},
                       {"x", Json::Map()},
                       {"y", Json::Map{{"d", Json::List()}}},
                       {"z", protocol::Write(c.account.texts)}};
  // A section may replace one of the keys above, but "zz" is set last and wins over a section of
  // that name.
  for (auto& [key, section] : sections.Members()) all[key] = std::move(section);
  all["zz"] = std::move(values);
  return all;
});

const Answer<protocol::Ping> ping([](Context&, const auto&) {});
const Answer<protocol::Logout> logout([](Context&, const auto&) {});

}  // namespace
}  // namespace standin
