/*
 * Keeps the texts of all languages in one table per language code and turns keys into wordings.
 * The constructor reads every JSON file below the texts folder, then sets up fonts and number
 * signs. Lookups fall back to English and at last to the key itself. A Wording holds either a
 * fixed text or a key with arguments, and looks the key up anew on each call of Now, so it follows
 * a change of language.
 */
#include "engine/text/texts.h"

#include <filesystem>
#include <set>

#include "engine/asset/check.h"
#include "engine/file/files.h"
#include "engine/object/game.h"
#include "engine/text/fonts.h"
#include "engine/value/log.h"
#include "engine/value/number_signs.h"

namespace engine {
namespace {

const char* const kEnglish = "en";
const char* const kOwnName = "language";

void WriteNumbersAs(const Texts& texts) {  // in the language's own way
  const std::string* sample = texts.Find("number");
  SetNumberSigns(sample ? *sample : "1,000.5");
}

}  // namespace

Texts& Texts::Get() { return Exists() ? Service::Get() : App().Add<Texts>(); }

Texts::Texts() : language(kEnglish) {
  // Directory order is unspecified, so the set sorts the paths. Read keeps the first text of a
  // key, so of two files that define the same one, a.json wins over b.json on each run.
  std::set<std::string> paths;
  // With an error code, a folder that can't be opened gives an empty loop instead of an exception.
  std::error_code none;
  for (const auto& file :
       std::filesystem::recursive_directory_iterator(App().options.assets + "/texts", none)) {
    if (file.path().extension() == ".json") paths.insert(file.path().string());
  }
  for (const std::string& file : paths) Read(file);
  Fonts::Get().SetLanguage(language);
  WriteNumbersAs(*this);
}

// An error ends only this file: it is logged, and the entries read before it stay.
void Texts::Read(const std::string& file) {
  try {
    const Json all = Json::Parse(ReadFile(file).value_or(""), file);
    for (const auto& [key, translations] : all.Members()) {
      files.try_emplace(key, file);
      if (translations.IsText()) {  // a fixed text: English in every language
        tables[kEnglish].try_emplace(key, translations.Text());
        continue;
      }
      for (const auto& [code, text] : translations.Members()) tables[code].try_emplace(key, text.Text());
    }
  } catch (const std::exception& e) {
    LogError(e.what());
  }
}

// Falls back to English when the table or the key is absent. The second call has the English code
// itself, so the recursion ends there.
const std::string* Texts::FindIn(const std::string& code, std::string_view key) const {
  if (const auto table = tables.find(code); table != tables.end()) {
    const auto found = table->second.find(std::string(key));
    if (found != table->second.end()) return &found->second;
  }
  return code == kEnglish ? nullptr : FindIn(kEnglish, key);
}

// An unknown key is stored and serves as its own text, so the returned reference has something to
// point to and the warning comes once per key.
const std::string& Texts::Pattern(std::string_view key) {
  if (const std::string* found = Find(key)) return *found;
  const auto [at, isNew] = missing.try_emplace(std::string(key), key);
  if (isNew) LogWarning("there is no text for the key '" + at->first + "'");
  return at->second;
}

bool Texts::SetLanguage(const std::string& code) {
  if (code == language) return true;
  if (!tables.contains(code)) {
    LogWarning("there are no texts in the language '" + code + "'");
    return false;
  }
  language = code;
  ++round;
  Fonts::Get().SetLanguage(code);
  WriteNumbersAs(*this);
  // Raised last, so that listeners find the fonts and number signs already switched.
  changed.Raise();
  return true;
}

std::vector<std::string> Texts::Languages() const {
  std::vector<std::string> codes;
  for (const auto& [code, table] : tables) {
    // Only languages that name themselves under this key are listed; others can still be set.
    if (table.contains(kOwnName)) codes.push_back(code);
  }
  return codes;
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
  // An unknown key is an error only while assets are checked; otherwise Pattern warns when the
  // wording is used.
  if (CheckingAssets() && !Texts::Get().Find(to.text))
    throw JsonError(from, "there is no text '" + to.text + "'");
  for (const auto& [name, value] : from.Members()) {
    if (name == "key") continue;
    if (name != "with") throw JsonError(value, "a wording has no '" + name + "'");
    for (const Json& part : value.Items()) {
      // Now treats whatever is neither a text nor whole as a number, so other kinds must be
      // refused here.
      if (!part.IsText() && !part.IsNumber()) throw JsonError(part, "expected a text or a number");
      to.with.push_back(part);
    }
  }
}

// Gives back the forms that Read accepts: a plain text, or a map with the key and, if there are
// any, its arguments.
Json Value<Wording>::Write(const Wording& from) {
  if (!from.isKey) return from.text;
  Json json = Json::Map();
  json["key"] = from.text;
  if (!from.with.empty()) json["with"] = from.with;
  return json;
}

}  // namespace engine
