// Reading and writing the account's data.
#include "standin/server/message.h"

namespace standin {
namespace {

bool MayNotBeOwed(const std::string& key) {
  return key == "gold" || key == "energy" || key.starts_with("Stone");
}

Json Numbers(Account& account, const Json& d, bool add) {
  Json::Map now;
  for (const auto& [key, value] : d.Members()) {
    const Json* old = account.numbers.Find(key);
    now[key] = value.Number() + (add && old ? old->Number() : 0);
    if (add && value.Number() < 0 && now[key].Number() < 0 && MayNotBeOwed(key))
      throw Refusal{4, "Restrict action"};
  }
  for (const auto& [key, value] : now) account.numbers[key] = value;
  return now;
}

const Message change("s", [](Account& account, const Json& d) { return Numbers(account, d, true); });
const Message set("u", [](Account& account, const Json& d) { return Numbers(account, d, false); });
const Message texts("v", [](Account& account, const Json& d) -> Json {
  for (const auto& [key, value] : d.Members()) value.Text();
  for (const auto& [key, value] : d.Members()) account.texts[key] = value;
  return Json::Map();
});
const Message plays("as0", [](Account& account, const Json& d) -> Json {
  for (const Json& play : d.Items()) account.plays.push_back(play);
  return Json::Map();
});
const Message all(
    "w",
    [](Account& account, const Json&) -> Json {
      return Json::Map{{"w", account.numbers}, {"x", Json::Map()},   {"y", Json::Map{{"d", Json::List()}}},
                       {"z", account.texts},   {"a8", Json::List()}, {"zz", account.others}};
    },
    "9");
const Message ping("b", [](Account&, const Json&) { return Json(); });
const Message leave("d", [](Account&, const Json&) { return Json(); });

}  // namespace
}  // namespace standin
