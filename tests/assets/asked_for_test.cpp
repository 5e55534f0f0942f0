// Whatever code or data asks for by name exists: dialogs, scenes and sounds.
#include <gtest/gtest.h>

#include <set>

#include "engine/asset/config.h"
#include "engine/object/template.h"
#include "engine/value/text.h"
#include "game/app/scene_names.h"
#include "game/core/constants.h"
#include "game/fx/sound_manager.h"
#include "game/ui/popups/popup_table.h"
#include "tests/sources.h"

namespace asked_for_test {
using namespace game;
using engine::Json;

bool Has(const std::string& text, const char* part) { return text.find(part) != text.npos; }

bool IsRowName(const std::string& text) {
  // A text of just "Show" is no row: text[4] is then the terminating zero, which is neither a
  // capital nor a digit. "ShowShop" passes, "Showing" doesn't.
  return text.starts_with("Show") && (std::isupper(text[4]) || std::isdigit(text[4]));
}

// Fields that hold a sound say so in their names: "sfx", "shootClip", "clipStart", "acDie". A plain "clip"
// may be an animation.
bool IsSoundField(const std::string& key) {
  // A capital must follow the word: "acDie" begins with "ac" in this sense, "action" doesn't. For
  // the key "clip" the index meets the terminating zero, so it fails as well.
  const auto isFirstWord = [&](const std::string& word) {
    return key.starts_with(word) && std::isupper(key[word.size()]);
  };
  const auto isInKey = [&](const char* word) { return Has(key, word); };
  return key == "clips" || isFirstWord("ac") || isFirstWord("clip") ||
         std::ranges::any_of(std::array{"sfx", "Sfx", "SFX", "sound", "Sound", "Clip"}, isInKey);
}

// Controls play their clips themselves: the names in assets/config/sounds mean nothing to them.
void FindClipsOfControls(const Json& value, std::set<std::string>& clips) {
  if (value.Type() == Json::Kind::List) {
    for (const Json& item : value.Items()) FindClipsOfControls(item, clips);
  }
  if (value.Type() != Json::Kind::Map) return;
  for (const auto& [name, member] : value.Members()) {
    const bool isControl = member.IsMap() && (name == "Button" || name == "Toggle");
    // A control may also hold other controls, so the walk goes on into it below. The set keeps a
    // clip once, however many buttons share it.
    if (const Json* clip = isControl ? member.Find("sound") : nullptr) clips.insert(clip->Text());
    FindClipsOfControls(member, clips);
  }
}

struct AskedFor : testing::Test {
  // Calls back with every text in templates, scenes and configs, and the key that it stands under.
  using Visit = std::function<void(const std::string& file, const std::string& key, const std::string& text)>;
  // Files are parsed here without the engine's own readers, so a text is seen even where no class
  // asks for it. The names of members are handed on as keys, not as texts.
  static void InData(const Visit& visit) {
    for (const char* folder : {"assets/templates", "assets/scenes", "assets/config"}) {
      for (const auto& [file, text] : sources::FilesBelow(folder)) {
        if (file.ends_with(".json")) Walk(file, "", Json::Parse(text, file), visit);
      }
    }
  }
  static void Walk(const std::string& file, const std::string& key, const Json& value, const Visit& visit) {
    if (value.IsText()) visit(file, key, value.Text());
    if (value.Type() == Json::Kind::List) {
      // Items go under the key of their list: in "clips": ["a", "b"] both texts are visited with
      // "clips". A text at the top of a file has an empty key.
      for (const Json& item : value.Items()) Walk(file, key, item, visit);
    }
    if (value.Type() == Json::Kind::Map) {
      for (const auto& [name, member] : value.Members()) Walk(file, name, member, visit);
    }
  }

  engine::Game game;
};

TEST_F(AskedFor, EveryDialogHasARowAndATemplate) {
  // An empty key marks a dialog without a template of its own.
  for (const PopupFacts& facts : PopupTable::All())
    EXPECT_TRUE(facts.key.empty() || engine::Templates::Get().Exists("popups/" + facts.key)) << facts.name;

  const auto expectRow = [](const std::string& file, const std::string& name) {
    // Find throws for a name without a row, so that not throwing is the whole check.
    EXPECT_NO_THROW(PopupTable::Find(name)) << file;
  };
  for (const auto& [file, name] : sources::TextsAfter(
           "game", {"instance()->Show(", "LoadPopupToOther(", "LoadPopupFront(", "LoadPopupBehind("}))
    expectRow(file, name);
  for (const auto& [file, code] : sources::FilesBelow("game")) {  // rows' names that are handed on
    if (file.ends_with("event_names.h")) continue;
    for (size_t at = code.find("\"Show"); at != code.npos; at = code.find("\"Show", at + 1)) {
      // Here at is the opening quote. For "ShowShop" with quotes at 10 and 19 the name starts at
      // 11 and has 19 - 10 - 1 = 8 characters.
      const std::string name = code.substr(at + 1, code.find('"', at + 1) - at - 1);
      if (IsRowName(name)) expectRow(file, name);
    }
  }
  InData([&](const std::string& file, const std::string& key, const std::string& text) {
    if (key == "prepared" || IsRowName(text)) expectRow(file, text);
    // Such a text is a call written in data. Split at its quotes, PopupOpener.Open("ShowShop")
    // gives the name as the second piece; without a quote, at(1) throws and the test fails.
    if (Has(text, "PopupOpener.Open(") || Has(text, "(\"Show"))
      expectRow(file, engine::Split(text, "\"").at(1));
  });
}

TEST_F(AskedFor, EverySceneExists) {
  const auto exists = [](const std::string& name) {
    return engine::FileExists("assets/scenes/" + name + ".json");
  };
  // Intro is the one value allowed to lack a scene file, which holds only as long as no code in
  // game names it. The loop over the sources below sees to that.
  for (const SceneName scene : engine::AllValues<SceneName>())
    EXPECT_TRUE(scene == SceneName::Intro || exists(engine::NameOf(scene))) << engine::NameOf(scene);
  for (const auto& [file, name] :
       sources::TextsAfter("game", {"LoadScene(", "LoadAddressableScene(", "scenes.Load("}))
    EXPECT_TRUE(exists(name)) << file << ": there is no scene " << name;
  for (const auto& [file, code] : sources::FilesBelow("game"))
    EXPECT_EQ(code.find("SceneName::Intro"), code.npos) << file << ": the intro has no scene";
  InData([&](const std::string& file, const std::string& key, const std::string& text) {
    if (key != "scene" && key != "sceneName" && key != "whenRefused" && key != "screens") return;
    EXPECT_TRUE(exists(text)) << file << ": there is no scene " << text;
  });
}

TEST_F(AskedFor, EverySoundHasAClip) {
  const auto isClip = [](const std::string& name) {
    return engine::FileExists("assets/sounds/" + name + ".ogg");
  };
  // Filled from all rooms before anything is looked up. A name that is listed in one room
  // therefore passes wherever it is played; the test doesn't tell whether that room is the right
  // one.
  std::set<std::string> listed;
  for (const SoundNames* room : engine::ConfigsIn<SoundNames>("sounds")) {
    for (const auto& [name, cue] : room->sounds) {
      listed.insert(name);
      for (const Name clip : cue.clips) EXPECT_TRUE(isClip(clip.Text())) << name << " plays " << clip.Text();
    }
  }
  const auto expectSound = [&](const std::string& file, const std::string& name) {
    // Three things pass: an empty name, a name listed by some room and the name of a clip file
    // itself.
    EXPECT_TRUE(name.empty() || listed.contains(name) || isClip(name))
        << file << ": there is no sound " << name;
  };
  for (const auto& [file, name] : sources::TextsAfter(
           "game", {"PlaySound(", "PlaySoundFx(", "PlaySoundUI(", "PlayOneShot(", "PlayOneShotNumber(",
                    "PlayOneShotInTime(", "PlayMusic(", "Name sfx", "Name sound",
                    "sound = ", "Name kPieces[] = {", "PlaySoundFx(std::vector<Name>{"}))
    expectSound(file, name);
  // The code passes these as constants, so the search for quoted texts after a call doesn't meet
  // their values.
  for (const char* name : {GAMESTATE::SOUND_CLICK, GAMESTATE::SOUND_UPGRADE})
    expectSound("constants.h", name);
  InData([&](const std::string& file, const std::string& key, const std::string& text) {
    if (IsSoundField(key) && text.find('/') == text.npos)
      expectSound(file, text);  // else the path of a control
  });
  for (const auto& [file, text] : sources::FilesBelow("assets/templates")) {
    std::set<std::string> clips;
    FindClipsOfControls(Json::Parse(text, file), clips);
    // Stricter than expectSound: a name that is merely listed isn't enough here, there must be a
    // clip file.
    for (const std::string& clip : clips)
      EXPECT_TRUE(clip.empty() || isClip(clip)) << file << ": there is no clip " << clip;
  }
}

}  // namespace asked_for_test
