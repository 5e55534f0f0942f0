#include "engine/text/texts.h"

#include <filesystem>

#include "engine/asset/kind.h"
#include "engine/file/files.h"
#include "engine/object/game.h"
#include "engine/platform/device.h"
#include "engine/text/fonts.h"
#include "engine/value/log.h"

namespace engine {
namespace {

const char* const kEnglish = "en";

const AssetCheck check("texts/", [](const AssetFile& file) {
  const Json texts = file.Parse();
  for (const auto& entry : texts.Members()) JsonMistakes::Gather([&] { entry.value.Text(); });
});

}  // namespace

Texts& Texts::Get() { return Exists() ? Service::Get() : App().Add<Texts>(); }

Texts::Texts() : folder(App().options.assets + "/texts"), language(kEnglish), texts(Read(kEnglish)) {
  english = texts;
  SetLanguage(SystemLanguage());
  Fonts::Get().SetLanguage(language);
}

Texts::Table Texts::Read(const std::string& code) const {
  std::vector<std::string> files;
  if (FileExists(folder + "/" + code + ".json")) files.push_back(folder + "/" + code + ".json");
  std::error_code none;
  for (const auto& file : std::filesystem::directory_iterator(folder + "/" + code, none)) {
    if (file.path().extension() == ".json") files.push_back(file.path().string());
  }
  std::sort(files.begin(), files.end());
  Table table;
  for (const std::string& file : files) {
    try {
      const Json all = Json::Parse(ReadFile(file).value_or(""), file);
      for (const auto& [key, text] : all.Members()) table[key] = text.Text();
    } catch (const std::exception& e) {
      LogError("the texts can't be read: " + std::string(e.what()));
    }
  }
  return table;
}

const std::string* Texts::Find(std::string_view key) const {
  const std::string name(key);
  if (const auto found = texts.find(name); found != texts.end()) return &found->second;
  const auto found = english.find(name);
  return found == english.end() ? nullptr : &found->second;
}

const std::string& Texts::Pattern(std::string_view key) {
  if (const std::string* found = Find(key)) return *found;
  const auto [at, isNew] = missing.try_emplace(std::string(key), key);
  if (isNew) LogWarning("there is no text for the key '" + at->first + "'");
  return at->second;
}

bool Texts::SetLanguage(const std::string& code) {
  if (code == language) return true;
  Table table = Read(code);
  if (table.empty()) {
    LogWarning("there are no texts in the language '" + code + "'");
    return false;
  }
  texts = std::move(table);
  language = code;
  ++round;
  Fonts::Get().SetLanguage(code);
  changed.Raise();
  return true;
}

std::vector<std::string> Texts::Languages() const {
  std::vector<std::string> codes;
  std::error_code none;
  for (const auto& file : std::filesystem::directory_iterator(folder, none))
    codes.push_back(file.path().stem().string());
  std::sort(codes.begin(), codes.end());
  codes.erase(std::unique(codes.begin(), codes.end()), codes.end());
  return codes;
}

std::string Texts::SystemLanguage() const {
  const std::vector<std::string> known = Languages();
  const std::string& device = Device::Get().language;
  return std::find(known.begin(), known.end(), device) == known.end() ? kEnglish : device;
}

std::string Wording::Now() const {
  if (!isKey) return text;
  const std::string& pattern = Texts::Get().Pattern(text);
  if (with.empty()) return pattern;
  std::vector<FormatArgument> arguments;
  for (const Json& part : with) {
    if (part.IsText()) {
      arguments.emplace_back(part.Text());
    } else if (part.IsWhole()) {
      arguments.emplace_back(part.Whole());
    } else {
      arguments.emplace_back(part.Number());
    }
  }
  return FormatAll(pattern, arguments);
}

void Value<Wording>::Read(Wording& to, const Json& from, Reading&) {
  if (!from.IsMap()) {
    to = from.Text();
    return;
  }
  to = Wording::Key(from.At("key").Text());
  for (const auto& [name, value] : from.Members()) {
    if (name == "key") continue;
    if (name != "with") throw JsonError(value, "a wording has no '" + name + "'");
    for (const Json& part : value.Items()) {
      if (!part.IsText() && !part.IsNumber()) throw JsonError(part, "expected a text or a number");
      to.with.push_back(part);
    }
  }
}

Json Value<Wording>::Write(const Wording& from) {
  if (!from.isKey) return from.text;
  Json json = Json::Map();
  json["key"] = from.text;
  if (!from.with.empty()) json["with"] = from.with;
  return json;
}

}  // namespace engine
