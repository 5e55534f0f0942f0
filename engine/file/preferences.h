// Small settings by name, private to the app. Changes are on the disk a moment later.
//
//   Prefs().Set("language", "en");   Prefs().Text("language", "en");
#pragma once

#include "engine/file/save.h"

namespace engine {

class Preferences : public Service<Preferences> {
 public:
  Preferences();
  ~Preferences() override { Flush(); }

  void Set(const std::string& key, int value) { Put(key, value); }
  void Set(const std::string& key, float value) { Put(key, value); }
  void Set(const std::string& key, const std::string& value) { Put(key, value); }
  void Set(const std::string& key, const char* value) { Put(key, value); }
  // Return `other` if the key is missing or has another type. Integers also serve as floats.
  int Int(std::string_view key, int other = 0) const;
  float Float(std::string_view key, float other = 0) const;
  std::string Text(std::string_view key, std::string_view other = {}) const;

  bool Has(std::string_view key) const { return values.Find(key) != nullptr; }
  void Delete(std::string_view key);
  void DeleteAll();
  // Writes what has changed. Happens by itself once a tick, and as a set ends.
  void Flush();

 private:
  void Put(const std::string& key, Json value);

  Save save;
  Json values = Json::Map();
  bool changed = false;
};

inline Preferences& Prefs() { return Preferences::Get(); }

}  // namespace engine
