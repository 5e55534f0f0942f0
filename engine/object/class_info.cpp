#include "engine/object/class_info.h"

#include <typeindex>

namespace engine {

const Field* ClassInfo::FindField(std::string_view name) const {
  for (const Field& field : fields) {
    if (field.name == name) return &field;
  }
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
  std::unordered_map<std::string, ClassInfo*> byName;
  std::vector<ClassInfo*> all;
};
Registry& TheRegistry() {
  static Registry& registry = *new Registry;
  return registry;
}
}  // namespace

ClassInfo& Classes::Of(const std::type_info& type) {
  Registry& registry = TheRegistry();
  std::unique_ptr<ClassInfo>& info = registry.byType[type];
  if (!info) {
    info = std::make_unique<ClassInfo>();
    info->number = static_cast<int>(registry.all.size());
    registry.all.push_back(info.get());
  }
  return *info;
}

const ClassInfo* Classes::Find(std::string_view name) {
  const auto found = TheRegistry().byName.find(std::string(name));
  return found == TheRegistry().byName.end() ? nullptr : found->second;
}
const std::vector<ClassInfo*>& Classes::All() { return TheRegistry().all; }

void Classes::Name(ClassInfo& info, std::string name) {
  if (const size_t colons = name.rfind("::"); colons != name.npos) name = name.substr(colons + 2);
  ClassInfo*& named = TheRegistry().byName[name];
  if (named && named != &info) {
    std::fprintf(stderr, "two classes are called %s: give one a name of its own with DESCRIBE_AS\n",
                 name.c_str());
    std::abort();
  }
  named = &info;
  info.name = std::move(name);
}

void Classes::Complete(ClassInfo& info, const Component& example) {
  info.complete = true;
  for (const ClassInfo* other : All()) {
    if (other != &info && other->has && !other->name.empty() && other->has(example))
      info.bases.push_back(other);
  }
}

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
