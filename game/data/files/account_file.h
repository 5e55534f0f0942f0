// One object of a class, kept for the open account under the class's name.
//
//   LocalSaving::GetFileDataRuntime<Outfit>().color = 3;       everybody shares it
//   LocalSaving::Saving(LocalSaving::GetFileDataRuntime<Outfit>());
//
//   QFile::SaveLocal(wallet);                                  the device's, whoever is logged in; sealed to
//   it Wallet wallet = QFile::LoadDataLocal<Wallet>();            without a file: Default() of a new one
//
// Classes are described; two of the same name can't both be kept. What can't be read is set aside.
#pragma once

#include "engine/object/class_info.h"
#include "engine/object/scoped.h"

namespace game {

namespace AccountFiles {
using engine::Json;
std::optional<Json> Read(const engine::ClassInfo& info, bool sealed);
void Write(const engine::ClassInfo& info, const Json& data, bool sealed);
void Remove(const engine::ClassInfo& info);
}  // namespace AccountFiles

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
  const std::optional<engine::Json> data = AccountFiles::Read(engine::ClassOf<T>(), false);
  return data ? engine::ReadAs<T>(*data) : T();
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
// The shared object too: the next one is new.
template <class T>
void RemoveFileData() {
  detail::Shared<T>().reset();
  AccountFiles::Remove(engine::ClassOf<T>());
}
template <class T>
void ClearFileDataRuntime() {
  detail::Shared<T>().reset();
}

}  // namespace LocalSaving

namespace QFile {

template <class T>
void SaveLocal(const T& data) {
  AccountFiles::Write(engine::ClassOf<T>(), engine::ToJson(data), true);
}
template <class T>
T LoadDataLocal() {
  if (const std::optional<engine::Json> data = AccountFiles::Read(engine::ClassOf<T>(), true))
    return engine::ReadAs<T>(*data);
  T made;
  made.Default();
  return made;
}

}  // namespace QFile

// Texts under a name of the caller's choice.
namespace BrinJsonUtil {
bool CheckFileExist(const std::string& name);
void CreateFile(const std::string& name, const std::string& json);
void WriteToFile(const std::string& name, const std::string& json);  // throws if there is none yet
std::string ReadFile(const std::string& name);                       // "null" if there is none
}  // namespace BrinJsonUtil

}  // namespace game
