// Pictures: pieces of textures, found by name. The build draws assets/art/NAME.svg into atlas pages.
//
// An atlas page is preloaded with its scene's drawers, even inactive ones. What outlives scenes, like a
// dialog, loads its pages when it shows. A page is freed with its scene, or 20 seconds after it was last
// shown.
#pragma once

#include "engine/draw/texture.h"
#include "engine/event/service.h"
#include "engine/math/vec.h"
#include "engine/object/value_type.h"

namespace engine {

struct Picture {
  Name name;
  Texture* texture = nullptr;
  Rect uv{0, 0, 1, 1};  // in its texture, 0 to 1, v downwards
  Vec2 size;            // in interface units: 100 are 1 world unit
  Vec2 pivot{0.5f, 0.5f};
  float left = 0, bottom = 0, right = 0, top = 0;  // nine-slice borders, in interface units
};

class Pictures : public Service<Pictures> {
 public:
  Pictures();
  ~Pictures() override;

  // The picture of that name; if there is none, a garish placeholder and one log line. Valid until the game
  // ends.
  static const Picture& Find(Name name);
  static bool Has(Name name);
  static void ReadAhead(Name name);                        // preloads its atlas page, if it exists
  static std::vector<Name> In(const std::string& folder);  // sorted by name; not recursive
  // Registers a picture made at run time, so that Find knows it; an older one of that name is replaced in
  // place. Its pivot is the center, a pixel is an interface unit.
  static const Picture& Add(Name name, std::unique_ptr<Texture> texture);
  static void Remove(Name name);  // frees the texture; whoever still shows it shows nothing
  // All white, for plain areas and lines.
  static const Picture& White();
  static const Picture& Area();  // the same with UVs from 0 to 1, for shaders that need them

 private:
  friend class Screen;
  friend class Stage;
  static const std::vector<std::unique_ptr<Texture>>& Pages() { return Made().pages; }
  static Pictures& Made();
  static void AddView(Name name, Vec2 size);  // a camera's render target
  void ReadAtlas(const std::string& folder);
  struct Known {
    Picture picture;
    std::unique_ptr<Texture> own;
  };
  std::vector<std::unique_ptr<Texture>> pages;
  std::unordered_map<std::string, std::unique_ptr<Known>> known;
  std::unique_ptr<Texture> white, mark;
  Picture plain, area;
};

// A field that names a picture: "enemies/stinger". Empty draws a plain white area. The check of all assets
// rejects unknown pictures, except "view/..." and "made/...", which cameras and code make at run time.
struct PictureRef {
  Name name;
  explicit operator bool() const { return !name.Empty(); }
  const Picture& operator*() const {
    if (!found) [[unlikely]]
      found = &Pictures::Find(name);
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
