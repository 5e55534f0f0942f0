/*
 * Holds the settings in memory as one JSON map and saves them under the empty account, so in the
 * device's own folder. The constructor fills the map from the disk, Put and DeleteAll only mark it
 * as changed, and Flush hands the whole map to Store, so several changes share one write.
 */
#include "engine/file/preferences.h"

#include "engine/file/load_checked.h"

namespace engine {

Preferences::Preferences() : save("", {{"preferences", 1}}) {
  LoadChecked(save, [this](const Save::Parts& parts) { values = parts.Find("preferences")->data.Members(); });
  Files::Get().closing.Add(this, &Preferences::Flush);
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

// It may have been a secret, so it must not live on in the file's predecessor.
void Preferences::Delete(std::string_view key) {
  if (!values.Members().Remove(key)) return;
  changed = true;
  const Files::Together both;
  Flush();
  Files& files = Files::Get();
  // Read back after Flush, so that both names get the text without the key.
  const std::string file = save.FileOf("preferences"), now = files.Read(file).value();
  for (const char* ending : {"", ".old"}) files.Write(file + ending, now);
}
void Preferences::DeleteAll() {
  // `|=` keeps a change that still waits: a second call finds the map empty, but the first must
  // still be written.
  changed |= !values.Members().Empty();
  values = Json::Map();
}

void Preferences::Flush() {
  if (std::exchange(changed, false)) save.Store({{"preferences", values}});
}

}  // namespace engine
