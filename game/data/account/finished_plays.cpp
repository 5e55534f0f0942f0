/*
 * Keeps finished battles among the account's pending changes, not in a list of their own, so
 * reading them back means picking out the changes with the code for plays.
 */
#include "game/data/account/finished_plays.h"

#include "game/data/account/account_data.h"
#include "protocol/messages/session.h"

namespace game {

DESCRIBE(LocalDataCachedMsg, shipUsing, level, mode, difficult, isWin, duration, goldCollect, timeCreated);

void TotalDataCachedMsg::AddMessage(const LocalDataCachedMsg& play) {
  AccountData& data = AccountData::Now();
  // The play goes in as a list of one, because GetMsgList reads `d` as a list.
  data.changes.Add({.c = protocol::kAddPlays, .des = {}, .d = Json::List{engine::ToJson(play)}});
  data.Changed();
}

std::vector<LocalDataCachedMsg> TotalDataCachedMsg::GetMsgList() {
  std::vector<LocalDataCachedMsg> plays;
  for (const Change& change : AccountData::Now().changes.All()) {
    if (change.c != protocol::kAddPlays) continue;
    for (const Json& play : change.d.Items()) plays.push_back(engine::ReadAs<LocalDataCachedMsg>(play));
  }
  return plays;
}

}  // namespace game
