// Per-account save files: one object of a class, saved under the class's name.
//
//   LocalSaving::GetFileDataRuntime<Outfit>().color = 3;       everybody shares it
//   LocalSaving::Saving(LocalSaving::GetFileDataRuntime<Outfit>());
//
//   QFile::SaveLocal(wallet);                                  encrypted; per device, not per account
//   Wallet wallet = QFile::LoadDataLocal<Wallet>();            without a file: Default() of a new one
//
// Classes need a DESCRIBE; two of the same name can't both be saved. A corrupt file is set aside.
#pragma once

#include "engine/file/files.h"
#include "engine/object/class_info.h"
#include "engine/object/scoped.h"

namespace game {

namespace AccountFiles {
using engine::Json;
// False if there is no file that `read` takes without throwing.
bool Read(const engine::ClassInfo& info, bool sealed, const std::function<void(const Json&)>& read);
engine::Outcome Write(const engine::ClassInfo& info, const Json& data, bool sealed);
bool Remove(const engine::ClassInfo& info);  // false if there was none
std::string PathOf(const engine::ClassInfo& info);
// One file, wherever it lies. False, with a log line, if it holds no object of the class.
bool ReadAt(const std::string& path, const engine::ClassInfo& info,
            const std::function<void(const Json&)>& read);

template <class T>
std::optional<T> Read(bool sealed) {
  std::optional<T> object;
  Read(engine::ClassOf<T>(), sealed, [&](const Json& data) { object = engine::ReadAs<T>(data); });
  return object;
}
}  // namespace AccountFiles

// Paths are relative to the data folder.
namespace FileDataPath {
template <class T>
std::string GetPath() {
  return AccountFiles::PathOf(engine::ClassOf<T>());
}
}  // namespace FileDataPath

namespace LocalSaving {

namespace detail {
template <class T>
std::unique_ptr<T>& Shared() {
  static engine::Scoped<std::unique_ptr<T>> shared(engine::Scope::Account);
  return *shared;
}
}  // namespace detail

template <class T>
T GetData() {
  return AccountFiles::Read<T>(false).value_or(T());
}
template <class T>
T GetData(const std::string& directPath) {  // of another place than the account's
  T data;
  AccountFiles::ReadAt(directPath, engine::ClassOf<T>(),
                       [&data](const engine::Json& kept) { data = engine::ReadAs<T>(kept); });
  return data;
}
template <class T>
T& GetFileDataRuntime() {
  std::unique_ptr<T>& shared = detail::Shared<T>();
  if (!shared) shared = std::make_unique<T>(GetData<T>());
  return *shared;
}
template <class T>
void Saving(const T& data) {
  AccountFiles::Write(engine::ClassOf<T>(), engine::ToJson(data), false);
}
// Deletes the file and the shared object; the next use makes a new one. Without a file the object stays.
template <class T>
void RemoveFileData() {
  if (AccountFiles::Remove(engine::ClassOf<T>())) detail::Shared<T>().reset();
}
template <class T>
void ClearFileDataRuntime() {
  detail::Shared<T>().reset();
}

}  // namespace LocalSaving

// A class for QFile: Default() gives a new object its first values.
template <class T>
concept IQObject = std::default_initializable<T> && requires(T made) {
  made.Default();
};

namespace QFile {

std::string GetPath(const std::string& className);

template <IQObject T>
engine::Outcome SaveLocal(const T& data) {  // that of Files::Write
  return AccountFiles::Write(engine::ClassOf<T>(), engine::ToJson(data), true);
}
template <IQObject T>
T LoadDataLocal() {
  if (std::optional<T> kept = AccountFiles::Read<T>(true)) return std::move(*kept);
  T made;
  made.Default();
  return made;
}
template <IQObject T>
T GetDataLocal() {  // the same as LoadDataLocal
  return LoadDataLocal<T>();
}

}  // namespace QFile

// Texts under a name of the caller's choice.
namespace BrinJsonUtil {
std::string GetFilePath(const std::string& name);
bool CheckFileExist(const std::string& name);
void CreateFile(const std::string& name, const std::string& json);
void WriteToFile(const std::string& name, const std::string& json);  // throws if there is none yet
std::string ReadFile(const std::string& name);                       // "null" if there is none
// Does not call `read` if there is no text. In place of one that it can't take, which is also kept beside the
// file, it gets the one before.
void ReadJson(const std::string& name, const std::function<void(const engine::Json&)>& read);
template <class T>
T ReadAs(const std::string& name) {
  T object{};
  ReadJson(name, [&object](const engine::Json& data) { object = engine::ReadAs<T>(data); });
  return object;
}
}  // namespace BrinJsonUtil

}  // namespace game
