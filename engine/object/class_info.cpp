/*
 * Keeps one ClassInfo per C++ type in a shared registry and finds it by type or by name.
 * Classes::Of makes a bare record at the first request, Classes::Name makes it findable from data,
 * and Classes::Complete links it to its described bases. Inherited fields and operations of a
 * component's class are found only after that last step.
 */
#include "engine/object/class_info.h"

#include <cxxabi.h>

#include <typeindex>

namespace engine {

bool ClassInfo::IsCalled(std::string_view called) const {
  if (!fullName.ends_with(called)) return false;
  // A full match is tested first, so the index can't fall before the start. In
  // game::fight::MoveState, "fight::MoveState" follows a ':' and matches, while "State" follows an
  // 'e' and doesn't.
  return fullName.size() == called.size() || fullName[fullName.size() - called.size() - 1] == ':';
}

const Field* ClassInfo::FindField(std::string_view name) const {
  for (const Field& field : fields) {
    if (field.name == name) return &field;
  }
  // Complete lists indirect bases here too, so a base need not be completed itself. The class's
  // own fields were tried first and hide inherited ones of the same name.
  for (const ClassInfo* base : bases) {
    if (const Field* found = base->FindField(name)) return found;
  }
  return nullptr;
}

const Operation* ClassInfo::FindOperation(std::string_view name) const {
  for (const auto& operation : operations) {
    if (operation->name == name) return operation.get();
  }
  for (const ClassInfo* base : bases) {
    if (const Operation* found = base->FindOperation(name)) return found;
  }
  return nullptr;
}

namespace {
struct Registry {
  std::unordered_map<std::type_index, std::unique_ptr<ClassInfo>> byType;
  std::unordered_map<std::string, std::vector<ClassInfo*>> byName;
  std::vector<ClassInfo*> all;
};
Registry& TheRegistry() {
  // Made at first use, since DESCRIBE needs it in static initializers, which have no fixed order
  // between files. It is never deleted, so it outlives all static objects.
  static Registry& registry = *new Registry;
  return registry;
}

std::string SourceName(const std::type_info& type) {
  const std::unique_ptr<char, decltype(&std::free)> demangled(
      abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), &std::free);
  std::string name = demangled.get();
  constexpr std::string_view kAnonymous = "(anonymous namespace)::";
  if (const size_t at = name.find(kAnonymous); at != name.npos) name.erase(at, kAnonymous.size());
  return name;
}

std::string_view WithoutNamespaces(std::string_view name) {
  const size_t colons = name.rfind("::");
  return colons == name.npos ? name : name.substr(colons + 2);
}

// A type and its bases, from the compiler's own tables: trying a cast to every class would stall the tick in
// which a boss brings thirty new ones.
void GatherKnownClasses(const std::type_info& type, std::vector<const ClassInfo*>& to) {
  const auto& byType = TheRegistry().byType;
  if (const auto found = byType.find(type);
      found != byType.end() && !std::ranges::count(to, found->second.get()))
    to.push_back(found->second.get());
  // Classes with one plain base and those with several or virtual bases have different tables. A
  // class without bases matches neither, which ends the recursion.
  if (const auto* single = dynamic_cast<const abi::__si_class_type_info*>(&type)) {
    GatherKnownClasses(*single->__base_type, to);
  } else if (const auto* several = dynamic_cast<const abi::__vmi_class_type_info*>(&type)) {
    const abi::__base_class_type_info* bases = several->__base_info;
    for (unsigned i = 0; i < several->__base_count; ++i) GatherKnownClasses(*bases[i].__base_type, to);
  }
}
}  // namespace

ClassInfo& Classes::Of(const std::type_info& type) {
  Registry& registry = TheRegistry();
  std::unique_ptr<ClassInfo>& info = registry.byType[type];
  if (!info) {
    info = std::make_unique<ClassInfo>();
    info->fullName = SourceName(type);
    // Taken before the push, so the number is also the record's index in `all`.
    info->number = static_cast<int>(registry.all.size());
    registry.all.push_back(info.get());
  }
  return *info;
}

const ClassInfo* Classes::Find(std::string_view name, const Json& where) {
  const auto named = TheRegistry().byName.find(std::string(WithoutNamespaces(name)));
  if (named == TheRegistry().byName.end()) return nullptr;
  const ClassInfo* found = nullptr;
  for (const ClassInfo* info : named->second) {
    if (!info->IsCalled(name)) continue;
    // With a MoveState in both fight and menu, the bare name matches twice and throws;
    // "fight::MoveState" leaves one.
    if (found) {
      throw JsonError(where, "'" + std::string(name) + "' may be " + found->fullName + " or " +
                                 info->fullName + ": add its namespace");
    }
    found = info;
  }
  return found;
}
const std::vector<ClassInfo*>& Classes::All() { return TheRegistry().all; }

void Classes::Name(ClassInfo& info, std::string name) {
  if (!info.name.empty()) return;
  info.name = WithoutNamespaces(name);
  // DESCRIBE_AS may give another name than the source's; the namespaces stay.
  const std::string_view source = std::string_view(info.fullName).substr(0, info.fullName.find('<'));
  // With the name Mover, game::fight::MoveState becomes game::fight::Mover. Template arguments
  // were cut off above because a "::" inside them would be taken for the last namespace.
  info.fullName = std::string(source.substr(0, source.size() - WithoutNamespaces(source).size())) + info.name;
  TheRegistry().byName[info.name].push_back(&info);
}

void Classes::Complete(ClassInfo& info, const Component& example) {
  info.complete = true;
  std::vector<const ClassInfo*> known;
  GatherKnownClasses(typeid(example), known);
  std::ranges::sort(known, {}, &ClassInfo::number);
  for (const ClassInfo* other : known) {
    // `has` is a dynamic_cast, so private or ambiguous bases, which the compiler's tables also
    // list, drop out here.
    if (other != &info && other->has && !other->name.empty() && other->has(example))
      info.bases.push_back(other);
  }
}

// `to` must be the address that the offsets count from: for a component that is its Component
// part, not the start of the derived object. Fields that the data doesn't mention keep their
// values.
void ReadFields(const ClassInfo& info, void* to, const Json& from, Reading& reading) {
  for (const auto& entry : from.Members()) {
    JsonMistakes::Gather([&] {
      if (const Field* field = info.FindField(entry.key)) {
        field->type->read(static_cast<char*>(to) + field->offset, entry.value, reading);
      } else if (reading.strict) {
        throw JsonError(entry.value, info.name + " has no field '" + entry.key + "'");
      }
    });
  }
}

Json WriteFields(const ClassInfo& info, const void* from) {
  Json::Map map;
  info.EachField([&](const Field& field) {
    map[field.name] = field.type->write(static_cast<const char*>(from) + field.offset);
  });
  return map;
}

void CopyFields(const ClassInfo& info, void* to, const void* from, const Copying& copying) {
  info.EachField([&](const Field& field) {
    field.type->copy(static_cast<char*>(to) + field.offset, static_cast<const char*>(from) + field.offset,
                     copying);
  });
}

}  // namespace engine
