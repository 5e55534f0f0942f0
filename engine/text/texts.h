// Localization: the game's texts in the player's language, by key. Created on first use, in English.
//
//   Texts::Of("lbl-wave", 12)          "Wave {0}" becomes "Wave 12"
//   Texts::Get().SetLanguage("ja")     every label that shows a key is written anew
//
// A feature's texts are one file, assets/texts/FEATURE.json: { "key": { "en": "Wave {0}", "de": ... } }, or
// { "key": "Wave {0}" } for a text that is English in every language. The game's languages are those of the
// key "language", whose texts are their own names. What a language lacks is taken from English; an unknown
// key shows itself and is logged once. The asset check refuses both.
#pragma once

#include "engine/event/event.h"
#include "engine/event/service.h"
#include "engine/object/value_type.h"
#include "engine/value/format.h"

namespace engine {

class Texts : public Service<Texts> {
 public:
  Texts();
  static Texts& Get();

  template <class... Args>
  static std::string Of(std::string_view key, const Args&... args) {
    const std::string& pattern = Get().Pattern(key);
    return sizeof...(args) == 0 ? pattern : Format(pattern, args...);
  }
  // The unformatted text of a key; nullptr if there is none.
  const std::string* Find(std::string_view key) const { return FindIn(language, key); }
  const std::string* FindIn(const std::string& code, std::string_view key) const;
  const std::string& FileOf(const std::string& key) const { return files.at(key); }  // the first that has it
  const std::string& Pattern(std::string_view key);

  // "en", "vi", ... False, with a log line, if there is no such language: the old one stays then.
  bool SetLanguage(const std::string& code);
  const std::string& Language() const { return language; }
  // The codes of all languages, in alphabetical order.
  std::vector<std::string> Languages() const;

  Event<> changed;                     // raised when the language changes
  int Round() const { return round; }  // counts language changes

 private:
  using Table = std::unordered_map<std::string, std::string>;
  void Read(const std::string& file);

  std::string language;
  std::map<std::string, Table> tables;  // by language
  Table files, missing;
  int round = 1;
};

// What a label says: a fixed text, or a key whose text follows the language. In data a text is fixed, and
// { "key": "lbl-wave", "with": [12] } is a key.
class Wording {
 public:
  Wording() = default;
  Wording(std::string fixed) : text(std::move(fixed)) {}
  Wording(const char* fixed) : text(fixed) {}
  template <class... Args>
  static Wording Key(std::string key, const Args&... args) {
    Wording made(std::move(key));
    made.isKey = true;
    (made.with.push_back(ToJson(args)), ...);
    return made;
  }

  bool IsKey() const { return isKey; }
  const std::string& Text() const { return text; }  // or the key
  std::string Now() const;
  friend bool operator==(const Wording&, const Wording&) = default;

 private:
  friend struct Value<Wording>;
  template <class T>
  static Json ToJson(const T& from) {
    if constexpr (std::is_floating_point_v<T>) {
      return static_cast<double>(from);
    } else if constexpr (std::is_integral_v<T> && !std::is_same_v<T, bool> && !std::is_same_v<T, char>) {
      return static_cast<int64_t>(from);
    } else {
      return Format("{0}", from);
    }
  }

  std::string text;
  bool isKey = false;
  Json::List with;  // texts and numbers
};
template <>
struct Value<Wording> : PlainValue<Wording> {
  static void Read(Wording& to, const Json& from, Reading&);
  static Json Write(const Wording& from);
};

}  // namespace engine
