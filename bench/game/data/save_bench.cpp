#include "bench/bench.h"
#include "engine/file/cipher.h"
#include "engine/math/random.h"
#include "engine/object/game.h"
#include "game/data/account/account_data.h"

using namespace game;

namespace {

// The save of a rich account is prepared on the main thread, in the middle of a battle.
BENCH(AccountSave, 5) {
  engine::Game game;
  AccountData& data = AccountData::Now();
  engine::Random random(1);
  for (int i = 0; i < 2000; ++i) data.numbers["key" + std::to_string(i)] = random.Below(100000);
  for (int i = 0; i < 300; ++i) {
    Json modifiers = Json::List();
    for (int m = 0; m < 3; ++m)
      modifiers.Add(Json::Map{{"id", 100 + m}, {"tr", 1}, {"v", Json::List{random.Below(500) / 10.}}});
    const std::string id = "item-" + std::to_string(random.Bits());
    data.items[id] = Json::Map{{"Id", id},  {"Name", 31},      {"Type", 2},       {"Rarity", 3},
                               {"Tier", 1}, {"Level", i % 40}, {"ShipEquipt", 0}, {"Modifiers", modifiers}};
  }
  const auto keep = [&] {
    data.Changed();
    data.ItemsChanged();
    data.Keep();
  };
  keep();
  // The same texts, from keys and values that are finished and need only be put together and summed.
  struct Piece {
    std::string text;
    char sign;  // that follows
  };
  std::vector<Piece> pieces;
  for (const char* kind : {"userInfoData", "LocalBehaviourCaching", "inventoryData"}) {
    const std::string text = *engine::Files::Get().Read("saves/account-" + data.id + "/" + kind + ".json");
    for (size_t at = 0; at < text.size();) {
      const size_t end = std::min(text.find_first_of(":,", at), text.size() - 1);
      pieces.push_back({text.substr(at, end - at), text[end]});
      at = end + 1;
    }
  }
  return bench::Ratio(keep, [&] {
    std::string text;
    for (const Piece& piece : pieces) {
      text += piece.text;
      text += piece.sign;
    }
    bench::Keep(engine::Sha256(text));
    engine::Files::Get().Write("finished", std::move(text));
  });
}

}  // namespace
