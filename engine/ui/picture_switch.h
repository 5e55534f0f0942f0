// An image that has a picture for each of its states: on and off, empty and full, the tab that is chosen.
#pragma once

#include "engine/ui/image.h"

namespace engine {

class PictureSwitch : public Component {
 public:
  std::vector<PictureRef> pictures;
  int state = 0;

  void Set(int to) {
    state = to;
    if (Image* image = Get<Image>(); image && to >= 0 && to < static_cast<int>(pictures.size())) {
      image->picture = pictures[to];
    }
  }
  void Created() override { Set(state); }
};

}  // namespace engine
