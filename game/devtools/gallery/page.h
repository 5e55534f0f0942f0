// A page of the gallery: a template in assets/templates/gallery/ whose root has a GalleryPage.
//
//   { "extends": "gallery/parts/page",
//     "GalleryPage": { "title": "Trails", "chapter": "Pictures", "order": 130,
//                      "hint": "Hold a finger down" },
//     "children": { "Content": { ... } } }
//
// It is found by itself, and `./play --scene Gallery --level 4` opens the fourth. A page has the screen
// between the bars, 720 by 1040 interface units around the world's origin, and is made anew whenever it is
// opened. What templates can't say of it goes into components of its own, in a file with the page's name.
#pragma once

#include "engine/object/component.h"

namespace game {

class GalleryPage : public engine::Component {
 public:
  std::string title, chapter;
  std::string hint;  // what a visitor can do here
  int order = 1000;  // pages without one come last, by name
};

}  // namespace game
