// Where the program is now, for log lines.
#pragma once

#include <string>

namespace engine {

std::string CallStack();  // a line for each frame; addr2line turns the offsets into names

}  // namespace engine
