// Reading a save whose checksum is right, but whose content may not be what its reader expects.
//
//   LoadChecked(save, [&](const Save::Parts& parts) { user = ReadAs<User>(parts.Find("user")->data); });
#pragma once

#include "engine/file/save.h"

namespace engine {

// If `read` throws, the files that it was given are set aside and it gets the set before them. It must change
// nothing before it has read everything. False if no set could be read.
bool LoadChecked(Save& save, const std::function<void(const Save::Parts&)>& read);

// What the text of one save file holds, whoever's it is. Throws if it is damaged, of another kind or of a
// newer version.
Json SavedIn(const std::string& text, const std::string& kind, int version);

}  // namespace engine
