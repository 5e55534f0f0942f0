// Every asset of the game holds together. All rooms are linked in, so that every class is known.
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/asset/check.h"
#include "engine/object/game.h"
#include "engine/text/texts.h"
#include "tests/sources.h"

TEST(Assets, HoldTogether) {
  engine::Game game;
  for (const std::string& mistake : engine::CheckAssets()) ADD_FAILURE() << mistake;
}

// Keys that code puts together can't be seen here; an unknown one is logged when it is shown.
TEST(Assets, HaveEveryTextThatCodeNames) {
  engine::Game game;
  for (const auto& file : std::filesystem::recursive_directory_iterator("game")) {
    if (file.path().extension() != ".cpp") continue;
    const std::string code = engine::ReadFile(file.path()).value();
    for (const std::string call : {"Texts::Of(\"", "Wording::Key(\""}) {
      for (size_t at = code.find(call); at != code.npos; at = code.find(call, at + 1)) {
        const size_t start = at + call.size(), end = code.find('"', start);
        const std::string key = code.substr(start, end - start);
        const bool isWhole = code[end + 1] == ',' || code[end + 1] == ')';
        EXPECT_TRUE(!isWhole || engine::Texts::Get().Find(key))
            << file.path() << ": there is no text " << key;
      }
    }
  }
}

// An English name is the key of its translations: one that is renamed alone would show in English everywhere.
TEST(Assets, TranslateTheNamesOfItemsAndWings) {
  engine::Game game;
  const auto expectKey = [](const engine::Json& name) {
    EXPECT_TRUE(engine::Texts::Get().Find(name.Text())) << name.Text();
  };
  const auto table = engine::Json::Parse(engine::ReadFile("assets/config/equipment/items.json").value());
  for (const engine::Json& item : table.At("items").Items()) expectKey(item.At("itemNameStr"));
  for (const sources::InFile& wing : sources::FilesBelow("assets/config/WingSO"))
    expectKey(engine::Json::Parse(wing.text).At("wingName"));
}
