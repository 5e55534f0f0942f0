// Validation of all assets and of the references between them.
#pragma once

#include <string>
#include <vector>

namespace engine {

// Reads every file below the game's assets as strictly as the game would, and each template with all its
// variants. Gives the mistakes, each with file and line, in the order of the files. Only classes that are
// linked in are known.
std::vector<std::string> CheckAssets();
// True while CheckAssets runs: fields may then throw on what the game tolerates, like a missing picture.
bool CheckingAssets();

}  // namespace engine
