/*
 * Translates layer names into numbers and bits. A layer's number is its position in "layers", and
 * the table keeps one 32-bit word per layer whose bits are the layers it meets. Fields of type
 * Layer and LayerMask look names up in the shared Layers service, so it must exist before they are
 * read or written.
 */
#include "engine/object/layers.h"

#include "engine/file/files.h"

namespace engine {

Layers::Layers(const std::string& file) {
  const std::optional<std::string> text = ReadFile(file);
  if (!text) return;
  const Json json = Json::Parse(*text, file);
  names.clear();
  meets = {};
  for (const Json& name : json.At("layers").Items()) names.push_back(name.Text());
  // A 33rd layer would have no bit in a mask.
  if (names.empty() || names.size() > meets.size()) throw JsonError(json, "1 to 32 layers are needed");
  for (const auto& [name, others] : json.At("meet").Members()) {
    const int layer = Find(name);
    if (layer < 0) throw JsonError(others, "there is no layer '" + name + "'");
    for (const Json& other : others.Items()) {
      const int met = Find(other.Text());
      if (met < 0) throw JsonError(other, "there is no layer '" + other.Text() + "'");
      // Both directions are set, so Meet(a, b) equals Meet(b, a). With Enemy as 1 and PlayerBullet
      // as 2, meets[1] gains 4 and meets[2] gains 2.
      meets[layer] |= 1u << met;
      meets[met] |= 1u << layer;
    }
  }
}

int Layers::Find(std::string_view name) const {
  const auto found = std::find(names.begin(), names.end(), name);
  return found == names.end() ? -1 : static_cast<int>(found - names.begin());
}

int LayerMask::Number(std::string_view name) {
  const int layer = Layers::Get().Find(name);
  if (layer < 0) throw std::invalid_argument("there is no layer '" + std::string(name) + "'");
  return layer;
}

void Value<Layer>::Read(Layer& to, const Json& from, Reading&) {
  const int layer = Layers::Get().Find(from.Text());
  if (layer < 0) throw JsonError(from, "there is no layer '" + from.Text() + "'");
  to.number = static_cast<uint8_t>(layer);
}

void Value<LayerMask>::Read(LayerMask& to, const Json& from, Reading& reading) {
  to.bits = 0;
  for (const Json& name : from.IsList() ? from.Items() : Json::List{from}) {
    Layer layer;
    Value<Layer>::Read(layer, name, reading);
    to.bits |= 1u << layer.number;
  }
}

Json Value<LayerMask>::Write(LayerMask from) {
  Json::List names;
  // Stops at the last named layer, so the spare bits of All() are not written.
  for (int layer = 0; layer < Layers::Get().Count(); ++layer) {
    if (from.Has(layer)) names.push_back(Layers::Get().NameOf(layer));
  }
  return names;
}

}  // namespace engine
