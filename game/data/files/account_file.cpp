#include "game/data/files/account_file.h"

#include <map>

#include "engine/file/cipher.h"
#include "engine/file/save.h"
#include "engine/platform/device.h"
#include "engine/value/log.h"
#include "engine/value/text.h"
#include "game/data/account/account_data.h"

namespace game {

namespace AccountFiles {
namespace {

constexpr size_t kVector = 16;  // bytes in front of a sealed text

std::string KeyOfDevice() { return engine::Sha256("device " + engine::Device::Get().id); }

Json Seal(const Json& data) {
  const std::string vector = engine::RandomBytes(kVector);
  return engine::ToBase64(vector + engine::Encrypt(data.Write(), KeyOfDevice(), vector));
}
std::optional<Json> Open(const Json& sealed) {
  const std::optional<std::string> bytes = engine::FromBase64(sealed.Text());
  if (!bytes || bytes->size() < kVector) return {};
  const std::optional<std::string> text =
      engine::Decrypt(std::string_view(*bytes).substr(kVector), KeyOfDevice(), bytes->substr(0, kVector));
  return text ? std::optional(Json::Parse(*text)) : std::nullopt;
}

// Sealed files belong to the device, the others to the open account.
engine::Save& SaveOf(const engine::ClassInfo& info, bool sealed) {
  struct Kept {
    engine::Save save;
    const engine::ClassInfo* info;
  };
  static engine::Scoped<std::map<std::string, Kept>> all(engine::Scope::Account);
  auto found = all->find(info.name);
  if (found == all->end()) {
    const std::string owner = sealed ? "" : AccountData::Now().id;
    found = all->emplace(info.name, Kept{engine::Save(owner, {{info.name, 1}}), &info}).first;
  }
  if (found->second.info != &info) throw std::logic_error("two classes are kept as '" + info.name + "'");
  return found->second.save;
}

}  // namespace

std::optional<Json> Read(const engine::ClassInfo& info, bool sealed) {
  const std::optional<engine::Save::Parts> parts = SaveOf(info, sealed).Load();
  if (!parts) return {};
  const Json& data = parts->Find(info.name)->data;
  if (!sealed) return data;
  std::optional<Json> opened;
  try {
    opened = Open(data);
  } catch (const std::exception&) {  // another device's key gave no JSON
  }
  if (!opened) {
    const std::string file = SaveOf(info, sealed).FileOf(info.name);
    engine::Files::Get().Move(file, file + ".foreign");
    engine::LogWarning(file + " was set aside: another device has sealed it");
  }
  return opened;
}

void Write(const engine::ClassInfo& info, const Json& data, bool sealed) {
  SaveOf(info, sealed).Store({{info.name, sealed ? Seal(data) : data}});
}

void Remove(const engine::ClassInfo& info) {
  const std::string file = SaveOf(info, false).FileOf(info.name);
  for (const char* ending : {"", ".old"}) engine::Files::Get().Remove(file + ending);
}

}  // namespace AccountFiles

namespace BrinJsonUtil {
namespace {
std::string PathOf(const std::string& name) {
  return "texts/account-" + engine::UrlEscape(AccountData::Now().id) + "/" + name;
}
}  // namespace

bool CheckFileExist(const std::string& name) { return engine::Files::Get().Exists(PathOf(name)); }
void CreateFile(const std::string& name, const std::string& json) {
  engine::Files::Get().Write(PathOf(name), json);
}
void WriteToFile(const std::string& name, const std::string& json) {
  if (!CheckFileExist(name)) throw std::invalid_argument("there is no '" + name + "' to write to");
  CreateFile(name, json);
}
std::string ReadFile(const std::string& name) {
  return engine::Files::Get().Read(PathOf(name)).value_or("null");
}

}  // namespace BrinJsonUtil
}  // namespace game
