/*
 * Keeps materials, shaders and their properties by name. Materials::Find reads a material from its
 * JSON file on first use and gives the same object from then on, so a change to it shows wherever
 * it is shared. MaterialRef::Own makes a private copy for changes that should stay local.
 * Properties are stored as four numbers whatever they were set from, and the typed getters read
 * those numbers back with a fallback for missing names.
 */
#include "engine/draw/material.h"

#include "engine/asset/kind.h"
#include "engine/draw/shaders.h"
#include "engine/file/files.h"
#include "engine/object/game.h"
#include "engine/value/log.h"

namespace engine {

// --- Properties ---

const MaterialProperties::Entry* MaterialProperties::Find(Name name) const {
  for (const Entry& entry : all) {
    if (entry.name == name) return &entry;
  }
  return nullptr;
}
// Gives the existing entry of that name, or appends one with zeros and no texture.
MaterialProperties::Entry& MaterialProperties::Place(Name name) {
  for (Entry& entry : all) {
    if (entry.name == name) return entry;
  }
  return all.emplace_back(Entry{name, {}, nullptr});
}
void MaterialProperties::Clear(Name name) {
  std::erase_if(all, [name](const Entry& entry) { return entry.name == name; });
}
// Only the pointer goes; the entry and its numbers stay.
void MaterialProperties::Forget(const Texture& texture) {
  for (Entry& entry : all) {
    if (entry.texture == &texture) entry.texture = nullptr;
  }
}
// The fallback is for missing names only: a stored 0 is returned as 0. Of several numbers this
// reads the first.
float MaterialProperties::Float(Name name, float other) const {
  const Entry* entry = Find(name);
  return entry ? entry->value.x : other;
}
Vec4 MaterialProperties::Vector(Name name, Vec4 other) const {
  const Entry* entry = Find(name);
  return entry ? entry->value : other;
}
Color MaterialProperties::ColorOf(Name name, Color other) const {
  const Entry* entry = Find(name);
  return entry ? Color{entry->value.x, entry->value.y, entry->value.z, entry->value.w} : other;
}

// Text is read as a color, a list as up to four numbers, and the rest as one number: [1, 2]
// becomes {1, 2, 0, 0}. The target is not cleared, so properties that the JSON does not name keep
// their values.
void Value<MaterialProperties>::Read(MaterialProperties& to, const Json& from, Reading& reading) {
  for (const auto& [name, value] : from.Members()) {
    if (value.IsText()) {
      Color color;
      Value<Color>::Read(color, value, reading);
      to.Set(Name(name), color);
    } else if (value.IsList()) {
      const Json::List& parts = value.Items();
      if (parts.size() > 4) throw JsonError(value, "a property has up to four numbers");
      float numbers[4] = {};
      for (size_t i = 0; i < parts.size(); ++i) numbers[i] = parts[i].Float();
      to.Set(Name(name), Vec4{numbers[0], numbers[1], numbers[2], numbers[3]});
    } else {
      to.Set(Name(name), value.Float());
    }
  }
}
// Each property becomes a list of four numbers, even if it was read as a color or a single number.
// Textures are not written.
Json Value<MaterialProperties>::Write(const MaterialProperties& from) {
  Json::Map map;
  for (const MaterialProperties::Entry& entry : from.All()) {
    map[entry.name.Text()] = Json::List{entry.value.x, entry.value.y, entry.value.z, entry.value.w};
  }
  return map;
}

// --- Materials ---

Materials& Materials::Get() { return Exists() ? Service::Get() : App().Add<Materials>(); }
// Get adds the service on first use, so this needs no setup beforehand.
MaterialProperties& Materials::Globals() { return Get().globals; }
// Defining a name again replaces the earlier shader. Shader() looks here first, so a definition
// also hides one that FindShader would give.
void Materials::DefineShader(Name name, std::string source, MaterialProperties defaults) {
  Get().shaders[name.Text()] = {std::move(source), std::move(defaults)};
}
const ShaderSource* Materials::Shader(const std::string& name) {
  const Materials& materials = Get();
  const auto found = materials.shaders.find(name);
  return found != materials.shaders.end() ? &found->second : FindShader(name);
}

Material& Materials::Find(Name name) {
  // A reference to the slot in the map, so that filling it below also stores the material. This
  // happens before the file is read: a missing file is logged once, and later calls get the
  // default material without trying again.
  std::unique_ptr<Material>& material = Get().materials[name.Text()];
  if (material) return *material;
  material = std::make_unique<Material>();
  material->name = name;
  const std::string path = App().options.assets + "/materials/" + name.Text() + ".json";
  const std::optional<std::string> text = ReadFile(path);
  if (!text) {
    LogError("there is no material '" + name.Text() + "' (" + path + ")");
    return *material;
  }
  try {
    const Json json = Json::Parse(*text, path);
    Reading reading;
    for (const auto& [key, value] : json.Members()) {
      if (key == "shader") {
        material->shader = Name(value.Text());
      } else if (key == "blend") {
        Value<Blend>::Read(material->blend, value, reading);
      } else if (key == "depth") {
        material->depth = value.Bool();
      } else if (key == "anyPicture") {
        material->anyPicture = value.Bool();
      } else if (key == "properties") {
        Value<MaterialProperties>::Read(material->properties, value, reading);
      } else {
        // Throwing makes a misspelled key show up in the log. Keys read before the error keep
        // their effect, and the rest of the file is skipped.
        throw JsonError(value, "a material has no '" + key + "'");
      }
    }
  } catch (const std::exception& e) {
    LogError(e.what());
  }
  return *material;
}

// Find does the checking, as it logs unreadable files and unknown keys.
static const AssetCheck materialCheck("materials/", [](const AssetFile& file) { Materials::Find(file.key); });

// Looks in the material, then the globals, then the shader's defaults, and gives zeros if the
// shader is unknown. A value of 0 in the material still hides a global one.
Vec4 Material::Value(Name property) const {
  if (const MaterialProperties::Entry* entry = properties.Find(property)) return entry->value;
  if (const MaterialProperties::Entry* entry = Materials::Globals().Find(property)) return entry->value;
  const ShaderSource* source = Materials::Shader(shader.Empty() ? "standard" : shader.Text());
  return source ? source->defaults.Vector(property) : Vec4();
}

// --- References ---

MaterialRef& MaterialRef::operator=(const MaterialRef& other) {
  if (this == &other) return *this;
  name = other.name;
  found = other.found;
  // A private material is duplicated, so that changes through one reference do not reach the
  // other.
  own = other.own ? std::make_unique<Material>(*other.own) : nullptr;
  return *this;
}
// Copies on the first call and returns the same copy afterwards, so later changes to the shared
// material do not reach it. Assigning to this reference replaces the copy, which ends the life of
// the result.
Material& MaterialRef::Own() {
  if (!own) {
    const Material* shared = Get();
    own = shared ? std::make_unique<Material>(*shared) : std::make_unique<Material>();
  }
  return *own;
}

}  // namespace engine
