/*
 * Saves one JSON object per class under the class's name, either sealed with a key made from the
 * device's id or plain among the open account's files. Read and Write go through one engine::Save
 * per class, which SaveOf makes and keeps. ReadAt takes a file from any path, and BrinJsonUtil
 * keeps texts under free names in a folder of the account; both use engine::Files directly.
 */
#include "game/data/files/account_file.h"

#include <map>

#include "engine/file/cipher.h"
#include "engine/file/load_checked.h"
#include "engine/file/preferences.h"
#include "engine/platform/device.h"
#include "engine/value/log.h"
#include "engine/value/text.h"
#include "game/data/account/account_data.h"

namespace game {

namespace AccountFiles {
namespace {

constexpr size_t kVector = 16;  // bytes in front of a sealed text
constexpr int kVersion = 1;     // of all these files

// Seal and Open must arrive at the same key, so what was sealed under one device id does not open
// under another.
std::string KeyOfDevice() { return engine::Sha256("device " + engine::Device::Get().id); }

Json Seal(const Json& data) {
  const std::string vector = engine::RandomBytes(kVector);
  // The vector is new for each sealing and stands unencrypted in front, because Open needs it to
  // decrypt. Both are then one base64 text.
  return engine::ToBase64(vector + engine::Encrypt(data.Write(), KeyOfDevice(), vector));
}
std::optional<Json> Open(const Json& sealed) {
  const std::optional<std::string> bytes = engine::FromBase64(sealed.Text());
  // Fewer than 16 bytes hold no whole vector, and substr would throw on them.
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
  // The first call for a class decides the owner. Later ones get the same Save whatever they pass
  // as sealed, so a class has to be kept in one way only.
  if (found == all->end()) {
    const std::string owner = sealed ? "" : AccountData::Now().savedAs;
    found = all->emplace(info.name, Kept{engine::Save(owner, {{info.name, kVersion}}), &info}).first;
  }
  // Compares addresses, not contents: another ClassInfo of the same name means another class, and
  // the two would overwrite each other's file.
  if (found->second.info != &info) throw std::logic_error("two classes are kept as '" + info.name + "'");
  return found->second.save;
}

void LogSuccess(const char* deed, const std::string& name) {
  engine::LogInfo("<color=white>" + (deed + (" " + name)) + " <color=green>SUCCESS</color></color>");
}
// Takes its arguments by value, since the coroutine goes on after Write has returned and a
// reference could dangle.
engine::Routine LogOnceStored(engine::Outcome stored, std::string name) {
  if (co_await stored) LogSuccess("Saving", name);
}

}  // namespace

bool Read(const engine::ClassInfo& info, bool sealed, const std::function<void(const Json&)>& read) {
  engine::Save& save = SaveOf(info, sealed);
  // This only logs; loading is tried in either case.
  if (const std::string file = save.FileOf(info.name); !sealed && !engine::Files::Get().Exists(file))
    engine::LogInfo("Not found " + file + " inside project!");
  return engine::LoadChecked(save, [&](const engine::Save::Parts& parts) {
    const Json& data = parts.Find(info.name)->data;
    const std::optional<Json> opened = sealed ? Open(data) : data;
    // Throwing tells LoadChecked that this content can't be taken, just as an exception out of
    // read does.
    if (!opened) throw std::runtime_error("another device has sealed it");
    read(*opened);
  });
}

engine::Outcome Write(const engine::ClassInfo& info, const Json& data, bool sealed) {
  if (sealed) return SaveOf(info, true).Store({{info.name, Seal(data)}});
  const engine::Outcome stored = SaveOf(info, false).Store({{info.name, data}});
  engine::App().Keep(LogOnceStored(stored, info.name));
  return stored;
}

bool Remove(const engine::ClassInfo& info) {
  const std::string file = PathOf(info);
  if (!engine::Files::Get().Exists(file)) return false;
  const engine::Files::Together both;
  // The older copy goes too, or a later load could bring the removed data back.
  for (const char* ending : {".old", ""}) engine::Files::Get().Remove(file + ending);
  LogSuccess("Remove", info.name);
  return true;
}

std::string PathOf(const engine::ClassInfo& info) {
  // This is the account's path even for a class that is kept sealed; QFile::GetPath gives the path
  // without an owner.
  return engine::Save(AccountData::Now().savedAs, {}).FileOf(info.name);
}

bool ReadAt(const std::string& path, const engine::ClassInfo& info,
            const std::function<void(const Json&)>& read) {
  const std::optional<std::string> text = engine::Files::Get().Read(path);
  if (!text) return engine::LogInfo("Not found " + path + " inside project!"), false;
  // Exceptions from unpacking and from read both end here, so the caller gets false and not a
  // throw.
  try {
    return read(engine::SavedIn(*text, info.name, kVersion)), true;
  } catch (const std::exception& e) {
    return engine::LogWarning(path + " can't be read: " + e.what()), false;
  }
}

}  // namespace AccountFiles

std::string QFile::GetPath(const std::string& className) { return engine::Save("", {}).FileOf(className); }

namespace BrinJsonUtil {

std::string GetFilePath(const std::string& name) {
  // Escaped, since a slash in the account's name would otherwise lead into another folder.
  return "texts/account-" + engine::UrlEscape(AccountData::Now().savedAs) + "/" + name;
}
bool CheckFileExist(const std::string& name) { return engine::Files::Get().Exists(GetFilePath(name)); }
void CreateFile(const std::string& name, const std::string& json) {
  engine::Files::Get().WriteSet({{GetFilePath(name), json}});
}
void WriteToFile(const std::string& name, const std::string& json) {
  if (!CheckFileExist(name)) throw std::invalid_argument("there is no '" + name + "' to write to");
  CreateFile(name, json);
}
std::string ReadFile(const std::string& name) {
  // "null" is itself valid JSON, so the result can be parsed without a check.
  return engine::Files::Get().Read(GetFilePath(name)).value_or("null");
}
void ReadJson(const std::string& name, const std::function<void(const Json&)>& read) {
  // The current file comes first, then the older copy, and the first that succeeds ends the
  // search. As read may have thrown a JsonError halfway and is then called again, it must cope
  // with a second call. Other exceptions go to the caller.
  for (const char* ending : {"", ".old"}) {
    const std::optional<std::string> text = engine::Files::Get().Read(GetFilePath(name) + ending);
    if (!text) continue;
    try {
      return read(Json::Parse(*text));
    } catch (const engine::JsonError& e) {
      CreateFile(name + ".unreadable", *text);
      engine::LogWarning(name + ending + " was set aside: " + e.what());
    }
  }
}

}  // namespace BrinJsonUtil
}  // namespace game
