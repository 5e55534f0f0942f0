// Compares the open account with the server's: its numbers, texts and items, and the balances that the server
// keeps in the records of features.
#pragma once

#include "game/data/account/daily_values.h"
#include "game/state/liveops/battle_pass/battle_pass_manager.h"
#include "game/state/liveops/seasonal/halloween_event_manager.h"
#include "game/state/progress/challenges/daily_challenge_manager.h"
#include "game/state/pvp/season/pvp_manager.h"
#include "game/state/ships/equipment/inventory.h"
#include "standin/server/messages/equipment.h"
#include "tests/game/online.h"

namespace game {

// Takes a picture of both sides once, when it is built, and Disagreements only compares that
// picture. After a change in the game or on the server a new Audit is needed.
class Audit {
 public:
  // What a login does not bring, and a screen reads when it opens. The routine ends once that has come.
  static engine::RunningRoutine AskForTheRest() {
    liveops::HalloweenEventManager::Get().Read();
    pvp::PvPManager::Get().ClearCache();
    pvp::PvPManager::Get().Fetch();
    return progress::DailyChallengeManager::Fetch();
  }

  explicit Audit(TestServer& server) {
    // Copies the server's account first, since both steps below read from the copy.
    server.AsPlayer([&](standin::Context& c) { account = c.account; });
    AddAccountData();
    AddFeatures();
  }

  // A line for each thing of which game and server think differently.
  std::string Disagreements() const {
    std::string lines;
    // The map is sorted by name, so the lines come in a steady order. Full agreement gives an
    // empty text.
    for (const auto& [name, values] : both) {
      if (values.game != values.server)
        lines += name + " is '" + values.game + "' in the game and '" + values.server + "' on the server\n";
    }
    return lines;
  }

 private:
  // Zero is written as nothing, the same as a value that one side does not have. A number that is
  // 0 in the game and absent on the server is therefore no disagreement.
  static std::string Shown(double number) { return number == 0 ? "" : engine::Json(number).Write(); }
  // Two items agree only if this text is the same, so a field that is not written here is not
  // compared. The id is left out because it is the key.
  static std::string Shown(const ships::ItemData& item) {
    return engine::Format("rarity {0}, tier {1}, level {2}, ship {3}, {4}", static_cast<int>(item.rarity),
                          static_cast<int>(item.tier), item.level, item.shipEquipt.value,
                          protocol::Write(item.modifiers).Write());
  }

  void AddAccountData() {
    const AccountData& data = AccountData::Now();
    // Each side fills its own half of the entry under a shared name. What only one side has leaves
    // the other half empty and so shows up as a difference.
    for (const auto& [key, value] : data.numbers) both["number " + key].game = Shown(value.Number());
    for (const auto& [key, value] : account.numbers) both["number " + key].server = Shown(value);
    for (const auto& [key, value] : data.texts) both["text " + key].game = value.Text();
    for (const auto& [key, value] : account.texts) both["text " + key].server = value;
    // Cuts the kind off at the first space, so "number gold" is tested as "gold". It runs before
    // the items are added, so their names are not tested.
    std::erase_if(both,
                  [](const auto& one) { return NotesItsDay(one.first.substr(one.first.find(' ') + 1)); });
    for (const ships::Item* item : ships::InventoryRuntimeManager::GetAllItems())
      both["item " + item->data.id].game = Shown(item->data);
    // The server's items are turned into the game's type first, so that the same Shown writes
    // both.
    for (const ships::ItemData& item :
         ships::ConvertItemData(standin::Context::Peek<standin::Inventory>(account).items))
      both["item " + item.id].server = Shown(item);
  }

  void AddFeatures() {
    AddKept("challenges/data/c", progress::DailyChallengeManager::ChallengeCoin());
    AddKept("battlePass/data/l", liveops::BattlePassManager::Now().level);
    AddKept("battlePass/data/p", liveops::BattlePassManager::Now().point);
    AddKept("arenaSeason/points", pvp::PvPManager::Get().PointsShown());
    AddKept("arenaDay/points", pvp::PvPManager::Get().dailyPoint);
    const auto& season = liveops::HalloweenEventManager::Get();
    // Returns before the seasonal points, so a feature added below this line would be skipped as
    // well once the event is over.
    if (season.eventStatus == liveops::kEventOver) return;  // the server does not tell its points then
    const bool isChristmas = season.type == liveops::HalloweenEventType::Noel;
    AddKept(isChristmas ? "seasonal/christmas/points" : "seasonal/halloween/points", season.eventPoint);
  }
  // Follows the path one name at a time, so "battlePass/data/l" goes from battlePass to data to l.
  // A name that is not found leaves kept null for the rest of the path. The result "missing"
  // equals no number, so it is reported even when the game has 0.
  void AddKept(const std::string& path, int inGame) {
    // kept points into this copy, which must therefore live until the value is written.
    const engine::Json features = account.features;
    const engine::Json* kept = &features;
    for (const std::string& name : engine::Split(path, "/")) kept = kept ? kept->Find(name) : nullptr;
    both[path] = {Shown(inGame), kept ? Shown(kept->Number()) : "missing"};
  }

  struct Values {
    std::string game, server;
  };
  std::map<std::string, Values> both;  // by name
  standin::Account account;
};

}  // namespace game
