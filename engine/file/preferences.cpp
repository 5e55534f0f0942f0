#include "engine/file/preferences.h"

namespace engine {

Preferences::Preferences() : save("", {{"preferences", 1}}) {
  if (const std::optional<Save::Parts> saved = save.Load()) values = saved->Find("preferences")->data;
}

void Preferences::Put(const std::string& key, Json value) {
  Json& now = values[key];
  if (now == value) return;
  now = std::move(value);
  changed = true;
}

int Preferences::Int(std::string_view key, int other) const {
  const Json* value = values.Find(key);
  return value && value->IsWhole() ? value->Int() : other;
}
float Preferences::Float(std::string_view key, float other) const {
  const Json* value = values.Find(key);
  return value && value->IsNumber() ? value->Float() : other;
}
std::string Preferences::Text(std::string_view key, std::string_view other) const {
  const Json* value = values.Find(key);
  return value && value->IsText() ? value->Text() : std::string(other);
}

void Preferences::Delete(std::string_view key) { changed |= values.Members().Remove(key); }
void Preferences::DeleteAll() {
  changed |= !values.Members().Empty();
  values = Json::Map();
}

void Preferences::Flush() {
  if (std::exchange(changed, false)) save.Store({{"preferences", values}});
}

}  // namespace engine
