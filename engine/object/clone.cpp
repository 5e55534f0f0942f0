// Copies of templates and living objects: first all objects and components, then their fields, so that
// references find what they point at.
#include "engine/object/world.h"

namespace engine {

// Copies a tree in two passes: Shell makes the objects and components and marks each source object
// with its copy and the round, then Fill copies the field values. Fill pairs components and
// children by index, so it needs exactly the shape that Shell has just made. Clone runs both under
// one new round number.
class Builder {
 public:
  static SceneObject& Shell(const SceneObject& from, uint32_t round) {
    SceneObject& to = *new SceneObject(from.name);
    to.tag = from.tag;
    to.layer = from.layer;
    to.position = from.position;
    to.rotation = from.rotation;
    to.scale = from.scale;
    to.active = from.active;
    from.copy = &to;
    from.copyRound = round;
    to.components.reserve(from.components.size());
    for (const Component* component : from.components) {
      Component& made = to.Add(const_cast<ClassInfo&>(component->Class()));
      made.label = component->label;
      made.enabled = component->enabled;
    }
    to.children.reserve(from.children.size());
    for (const SceneObject* child : from.children) {
      SceneObject& made = Shell(*child, round);
      made.parent = &to;
      to.children.push_back(&made);
    }
    return to;
  }

  static void Fill(SceneObject& to, const SceneObject& from, const Copying& copying) {
    for (size_t i = 0; i < to.components.size(); ++i) {
      CopyFields(to.components[i]->Class(), to.components[i], from.components[i], copying);
    }
    for (size_t i = 0; i < to.children.size(); ++i) Fill(*to.children[i], *from.children[i], copying);
  }
};

SceneObject& Clone(const SceneObject& source, const Placement& where) {
  static uint32_t lastRound = 0;
  const Copying copying{++lastRound};
  SceneObject& copy = Builder::Shell(source, copying.round);
  Builder::Fill(copy, source, copying);
  // Placed last, so that the copy enters the world with its fields already filled.
  Objects().Place(copy, where);
  return copy;
}

void CopyFields(Component& to, const Component& from) {
  // Field offsets hold for one class only; with another they would reach into unrelated memory.
  if (&to.Class() != &from.Class()) throw std::logic_error("the components are of different classes");
  CopyFields(to.Class(), &to, &from, Copying());
}

}  // namespace engine
