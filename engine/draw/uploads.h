// The textures that are on the graphics card. Private to this room.
#pragma once

#include <map>
#include <set>

#include "engine/draw/texture.h"

namespace engine {

class Uploads {
 public:
  unsigned HandleOf(const Texture& texture);  // uploads what is new of it
  // 0 for a page that no thread has read yet, unless it is small or the picture waits for it.
  unsigned ShownHandleOf(const Texture& texture);
  // One, at most: the gaps between pictures allow no more.
  static bool HasSmallerCopy(const Texture& texture);
  bool IsOpaque(const Texture& texture) const { return opaque.contains(&texture); }  // without a gap

  bool waits = true;                                  // for pages that are not there yet
  bool LacksAny() const { return !missing.empty(); }  // pages that this picture should have

  void TendPages(const std::vector<std::unique_ptr<Texture>>& pages);  // see Painter
  void Forget(const Texture& texture);

 private:
  std::set<const Texture*> missing, opaque;
  int pixelsAtOnce = 0;                   // of small pages that were read for this picture
  int uploadedPixels = 0;                 // of pages that a thread had read
  std::map<const Texture*, double> used;  // pages, and the real time of their last use
};

}  // namespace engine
