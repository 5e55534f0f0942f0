// Collision layers. assets/layers.json names them and says which collide; the order of its "layers" says
// which side of a contact is called first.
//
//   { "layers": ["Default", "Enemy", "PlayerBullet"], "meet": { "Enemy": ["PlayerBullet"] } }
#pragma once

#include "engine/event/service.h"
#include "engine/object/layer.h"
#include "engine/object/value_type.h"

namespace engine {

class Layers : public Service<Layers> {
 public:
  // Without the file there is only "Default", which collides with itself.
  explicit Layers(const std::string& file);

  int Find(std::string_view name) const;  // -1: none
  const std::string& NameOf(int layer) const { return names[layer]; }
  int Count() const { return static_cast<int>(names.size()); }
  bool Meet(int a, int b) const { return meets[a] >> b & 1; }

 private:
  std::vector<std::string> names{"Default"};
  std::array<uint32_t, 32> meets{1};
};

// Several layers.
struct LayerMask {
  uint32_t bits = 0;
  bool Has(int layer) const { return bits >> layer & 1; }
  static LayerMask All() { return {~0u}; }
  // LayerMask::Of("Enemy", "ShieldEnemy")
  template <class... Names>
  static LayerMask Of(const Names&... names) {
    return {(0u | ... | (1u << Number(names)))};
  }

 private:
  static int Number(std::string_view name);
};
template <>
struct Value<Layer> : PlainValue<Layer> {
  static void Read(Layer& to, const Json& from, Reading& reading);
  static Json Write(Layer from) { return Layers::Get().NameOf(from.number); }
};
template <>
struct Value<LayerMask> : PlainValue<LayerMask> {  // a name or a list of names
  static void Read(LayerMask& to, const Json& from, Reading& reading);
  static Json Write(LayerMask from);
};

}  // namespace engine
