// The check that all assets hold together.
#pragma once

#include <string>
#include <vector>

namespace engine {

// Reads every file below the game's assets as strictly as the game would, and each template with all its
// variants. Gives the mistakes, each with file and line, in the order of the files. Only classes that are
// linked in are known.
std::vector<std::string> CheckAssets();
// While it runs fields may refuse what the game would only mark, like a picture that nobody has drawn.
bool CheckingAssets();

}  // namespace engine
