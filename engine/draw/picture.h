// Pictures: pieces of textures, found by name. The build draws assets/art/NAME.svg into atlas pages.
#pragma once

#include "engine/event/service.h"
#include "engine/math/vec.h"
#include "engine/object/value_type.h"

namespace engine {

class Texture;  // texture.h

struct Picture {
  Name name;
  Texture* texture = nullptr;
  Rect uv;    // in its texture, 0 to 1, v downwards
  Vec2 size;  // in interface units: 100 are 1 world unit
  Vec2 pivot{0.5f, 0.5f};
  float left = 0, bottom = 0, right = 0, top = 0;  // what nine slices keep unstretched, in interface units
};

class Pictures : public ServiceBase {
 public:
  // The picture of that name; a loud mark and one log line if there is none. Valid as long as the game.
  static const Picture& Find(Name name);
};

// A field that names a picture: "enemies/stinger". Empty draws a plain white area.
struct PictureRef {
  Name name;
  explicit operator bool() const { return !name.Empty(); }
  const Picture& operator*() const {
    if (!found) found = &Pictures::Find(name);
    return *found;
  }
  const Picture* operator->() const { return &**this; }
  void Set(Name to) { name = to, found = nullptr; }
  void Set(const Picture& to) { name = to.name, found = &to; }  // one made at run time

 private:
  mutable const Picture* found = nullptr;
};
template <>
struct Value<PictureRef> : PlainValue<PictureRef> {
  static void Read(PictureRef& to, const Json& from, Reading&);
  static Json Write(const PictureRef& from) { return from.name.Text(); }
};

}  // namespace engine
