// Reflection: the fields and operations of a class that data may name. One line in the class's .cpp:
//
//   DESCRIBE(SpiralTurret, volleys, pause, shot, animation, Fire);
//
// lists its fields and the operations that data may bind. Those of its described base classes are inherited.
// Fields and callbacks must be public. The class's name is its key in templates. For records whose stored
// names differ from the code's:
//
//   DESCRIBE_STORED(LoginReply, (id, "i"), (token, "t"));
#pragma once

#include <typeinfo>

#include "engine/event/event.h"
#include "engine/object/component.h"
#include "engine/object/math_values.h"  // every description must see these, or it reads a curve as a record
#include "engine/object/value_type.h"
#include "engine/value/each.h"

namespace engine {

struct Field {
  std::string name;
  size_t offset;
  const ValueType* type;
};

struct ClassInfo {
  std::string name;      // empty while it is not described
  std::string fullName;  // with its namespaces: game::fight::MoveState
  int number = 0;
  int order = 0;           // lower ones get their callbacks first
  uint32_t callbacks = 0;  // bit mask of the ones it overrides, see Component::Callback
  Component* (*make)() = nullptr;
  std::shared_ptr<void> (*record)() = nullptr;  // factory, for classes that are not components
  bool (*has)(const Component&) = nullptr;      // whether a component is one of these
  const ClassInfo* needs = nullptr;             // a component that its object must have too
  std::vector<Field> fields;
  std::vector<std::unique_ptr<Operation>> operations;
  std::vector<const ClassInfo*> bases;  // described ones, nearest last
  bool complete = false;                // bases are known

  bool IsCalled(std::string_view called) const;  // matches its name, with any number of its namespaces
  const Field* FindField(std::string_view name) const;
  const Operation* FindOperation(std::string_view name) const;
  // Fields with those of the bases.
  template <class Visit>
  void EachField(Visit visit) const {
    for (const ClassInfo* base : bases) {
      for (const Field& field : base->fields) visit(field);
    }
    for (const Field& field : fields) visit(field);
  }
};

class Classes {
 public:
  static ClassInfo& Of(const std::type_info& type);
  // A described component or record. Where two share a name, data writes "fight::MoveState"; the bare name
  // throws a JsonError at `where` that lists both.
  static const ClassInfo* Find(std::string_view name, const Json& where);
  static const std::vector<ClassInfo*>& All();
  static void Name(ClassInfo& info, std::string name);
  // Finds the described bases of a component's class.
  static void Complete(ClassInfo& info, const Component& example);
};

template <class T>
constexpr uint32_t CallbacksOf() {
  uint32_t found = 0;
  if constexpr (!std::is_same_v<decltype(&T::Created), void (Component::*)()>) found |= Component::kCreated;
  if constexpr (!std::is_same_v<decltype(&T::Enabled), void (Component::*)()>) found |= Component::kEnabled;
  if constexpr (!std::is_same_v<decltype(&T::Disabled), void (Component::*)()>) found |= Component::kDisabled;
  if constexpr (!std::is_same_v<decltype(&T::Start), void (Component::*)()>) found |= Component::kStart;
  if constexpr (!std::is_same_v<decltype(&T::Update), void (Component::*)()>) found |= Component::kUpdate;
  if constexpr (!std::is_same_v<decltype(&T::LateUpdate), void (Component::*)()>)
    found |= Component::kLateUpdate;
  if constexpr (!std::is_same_v<decltype(&T::Step), void (Component::*)()>) found |= Component::kStep;
  if constexpr (!std::is_same_v<decltype(&T::Touched), void (Component::*)(const Contact&)>)
    found |= Component::kTouched;
  if constexpr (!std::is_same_v<decltype(&T::Touching), void (Component::*)(const Contact&)>)
    found |= Component::kTouching;
  if constexpr (!std::is_same_v<decltype(&T::Parted), void (Component::*)(const Contact&)>)
    found |= Component::kParted;
  return found;
}

template <class T>
ClassInfo& ClassOf() {
  static ClassInfo& info = [&]() -> ClassInfo& {
    ClassInfo& made = Classes::Of(typeid(T));
    if constexpr (std::is_base_of_v<Component, T>) {
      made.has = [](const Component& component) { return dynamic_cast<const T*>(&component) != nullptr; };
      made.callbacks = CallbacksOf<T>();
      if constexpr (!std::is_abstract_v<T>) made.make = []() -> Component* { return new T; };
      if constexpr (requires { T::kOrder; }) made.order = T::kOrder;
      if constexpr (requires { typename T::Requires; }) made.needs = &ClassOf<typename T::Requires>();
    } else {
      made.complete = true;
      if constexpr (std::is_default_constructible_v<T>) {
        made.record = []() -> std::shared_ptr<void> { return std::make_shared<T>(); };
      }
    }
    return made;
  }();
  return info;
}

template <class T>
class Description {
 public:
  // Offsets in components count from the Component, which stands at the same place in every derived class.
  template <class Member, class Owner, class = std::enable_if_t<!std::is_function_v<Member>>>
  void Add(const char* name, Member Owner::*member) {
    alignas(T) static char room[sizeof(T)];
    T* at = reinterpret_cast<T*>(room);
    const char* field = reinterpret_cast<const char*>(&(at->*member));
    const char* start = room;
    if constexpr (std::is_base_of_v<Component, T>)
      start = reinterpret_cast<const char*>(static_cast<Component*>(at));
    info.fields.push_back({name, static_cast<size_t>(field - start), &TypeOf<Member>()});
  }
  template <class Result, class Owner>
  void Add(const char* name, Result (Owner::*operation)()) {
    Bind(name, Operation::Takes::Nothing, [operation](T& self, const Argument&) { (self.*operation)(); });
  }
  template <class Result, class Owner, class Taken>
  void Add(const char* name, Result (Owner::*operation)(Taken)) {
    using Plain = std::decay_t<Taken>;
    using Takes = Operation::Takes;
    if constexpr (std::is_same_v<Plain, bool>) {
      Bind(name, Takes::Bool,
           [operation](T& self, const Argument& a) { (self.*operation)(std::get<bool>(a)); });
    } else if constexpr (std::is_same_v<Plain, int> || std::is_enum_v<Plain>) {
      Bind(name, Takes::Int, [operation](T& self, const Argument& a) {
        (self.*operation)(static_cast<Plain>(std::get<int>(a)));
      });
    } else if constexpr (std::is_same_v<Plain, float>) {
      Bind(name, Takes::Float,
           [operation](T& self, const Argument& a) { (self.*operation)(std::get<float>(a)); });
    } else if constexpr (std::is_same_v<Plain, std::string>) {
      Bind(name, Takes::Text,
           [operation](T& self, const Argument& a) { (self.*operation)(std::get<std::string>(a)); });
    } else {
      Bind(name, Takes::Object, [operation](T& self, const Argument& a) {
        (self.*operation)(dynamic_cast<Plain>(std::get<Ref<Referable>>(a).Get()));
      });
    }
  }

  ClassInfo& info = ClassOf<T>();

 private:
  template <class Call>
  void Bind(const char* name, Operation::Takes takes, Call call) {
    info.operations.push_back(std::make_unique<Operation>(Operation{
        name, takes, [call](Referable& self, const Argument& a) { call(static_cast<T&>(self), a); }}));
  }
};

template <class T>
bool Describe(const char* name, void (*fill)(Description<T>&)) {
  Description<T> description;
  Classes::Name(description.info, name);
  fill(description);
  return true;
}

// Reads an object reference. "Muzzle" and "Muzzle:NWayShot left" are looked up from the object itself, then
// from each one above it. "." is the object itself, null nothing. "^Shop" is the nearest Shop component here
// or above, whatever its object is called.
void ReadReference(const Json& from, Reading& reading, std::function<bool(SceneObject*, Component*)> take);
template <class T>
struct Value<Ref<T>> {
  static void Read(Ref<T>& to, const Json& from, Reading& reading) {
    to = nullptr;
    ReadReference(from, reading, [&to](SceneObject* object, Component* component) {
      if constexpr (std::is_same_v<T, SceneObject>) {
        (void)component;
        to = object;
      } else {
        to = component ? component->template As<T>() : object->template Get<T>();
      }
      return static_cast<bool>(to);
    });
  }
  static Json Write(const Ref<T>&) { return {}; }
  static void Copy(Ref<T>& to, const Ref<T>& from, const Copying& copying) {
    T* target = from.Get();
    if constexpr (std::is_same_v<T, SceneObject>) {
      to = target ? copying.Of(target) : nullptr;
    } else {
      Component* component = target ? dynamic_cast<Component*>(target) : nullptr;
      Component* copy = component ? copying.Of(component) : nullptr;
      to = copy == component ? target : copy->template As<T>();
    }
  }
};

// Reads event bindings: "Home:HomeScreen.Play", "Panel.SetActive(false)", or a list of them.
void ReadBound(std::vector<BoundCall>& to, const Json& from, Reading& reading);
void CopyBound(std::vector<BoundCall>& to, const std::vector<BoundCall>& from, const Copying& copying);
template <class... Args>
struct Value<Event<Args...>> {
  static void Read(Event<Args...>& to, const Json& from, Reading& reading) {
    ReadBound(to.bound, from, reading);
  }
  static Json Write(const Event<Args...>&) { return {}; }
  static void Copy(Event<Args...>& to, const Event<Args...>& from, const Copying& copying) {
    CopyBound(to.bound, from.bound, copying);
  }
};

}  // namespace engine

#define DESCRIBE_JOIN_2_(a, b) a##b
#define DESCRIBE_JOIN_(a, b) DESCRIBE_JOIN_2_(a, b)
#define DESCRIBE_AS(Name, Type, ...)                                                                    \
  [[maybe_unused]] static const bool DESCRIBE_JOIN_(described, __COUNTER__) = ::engine::Describe<Type>( \
      Name,                                                                                             \
      []([[maybe_unused]] ::engine::Description<Type>& type) { EACH(DESCRIBE_MEMBER_, Type, __VA_ARGS__) })
#define DESCRIBE_MEMBER_(Type, Member) type.Add(#Member, &Type::Member);
#define DESCRIBE(Type, ...) DESCRIBE_AS(#Type, Type, __VA_ARGS__)

#define DESCRIBE_STORED(Type, ...)                                                                      \
  [[maybe_unused]] static const bool DESCRIBE_JOIN_(described, __COUNTER__) = ::engine::Describe<Type>( \
      #Type,                                                                                            \
      []([[maybe_unused]] ::engine::Description<Type>& type) { EACH(DESCRIBE_PAIR_, Type, __VA_ARGS__) })
#define DESCRIBE_PAIR_(Type, Pair) DESCRIBE_PAIR_2_(Type, DESCRIBE_UNPACK_ Pair)
#define DESCRIBE_UNPACK_(...) __VA_ARGS__
#define DESCRIBE_PAIR_2_(Type, ...) DESCRIBE_PAIR_3_(Type, __VA_ARGS__)
#define DESCRIBE_PAIR_3_(Type, Member, Stored) type.Add(Stored, &Type::Member);
