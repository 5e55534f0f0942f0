// The four kinds of singleton components.
//
//                    found by            a missing one        a second one
//   Singleton        search              is made              stays
//   TessarSingleton  search              is made              is destroyed; may be kept across scenes
//   OSingeton        registers itself    stays missing        is destroyed
//   TSingleton       search              is made and kept     stays
#pragma once

#include "engine/object/single.h"
#include "engine/value/call_stack.h"
#include "engine/value/log.h"

namespace game {

namespace detail {
struct SingletonPolicy {
  static constexpr bool kSearches = true, kEndsSecond = false;
  static constexpr engine::Missing kMissing = engine::Missing::IsMade;
  static std::string HostName(const engine::ClassInfo& info) {
    engine::LogInfo(">> Instantiating Singleton: " + info.name + "\n" + engine::CallStack());
    return "(singleton)" + info.name;
  }
};
struct TessarPolicy {
  static constexpr bool kSearches = true, kEndsSecond = true;
  static constexpr engine::Missing kMissing = engine::Missing::IsMade;
  static std::string HostName(const engine::ClassInfo& info) { return info.name; }
};
struct OPolicy {
  static constexpr bool kSearches = false, kEndsSecond = true;
  static constexpr engine::Missing kMissing = engine::Missing::StaysMissing;
  static std::string HostName(const engine::ClassInfo&) { return {}; }
};
struct TPolicy {
  static constexpr bool kSearches = true, kEndsSecond = false;
  static constexpr engine::Missing kMissing = engine::Missing::IsMadeAndKept;
  static std::string HostName(const engine::ClassInfo& info) { return "[" + info.name + "]"; }
};
}  // namespace detail

template <class T>
class Singleton : public engine::Single<T, detail::SingletonPolicy> {
 public:
  static bool instanceExists() { return Singleton::Exists(); }
  static engine::Ref<T> GetInstance() { return Singleton::instance; }
  static void SetInstance(T* to) { Singleton::instance = to; }
};

template <class T>
class TessarSingleton : public engine::Single<T, detail::TessarPolicy> {
 public:
  static bool IsExistInstance() { return TessarSingleton::Exists(); }
  bool keepAcrossScenes = false;
  void Created() override {
    engine::Single<T, detail::TessarPolicy>::Created();
    if (keepAcrossScenes && !this->object->Dying()) engine::App().scenes.Keep(*this->object);
  }
};

template <class T>
class OSingeton : public engine::Single<T, detail::OPolicy> {
 public:
  static bool instanceExists() { return OSingeton::Exists(); }
};

template <class T>
class TSingleton : public engine::Single<T, detail::TPolicy> {
 public:
  static bool hasInstance() { return TSingleton::Exists(); }
};

}  // namespace game
