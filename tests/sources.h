// The project's own files, for tests that hold what they name against what exists.
#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "engine/file/files.h"

namespace sources {

struct InFile {
  std::string file, text;
};

inline std::vector<InFile> FilesBelow(const std::string& folder) {
  std::vector<InFile> all;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
    if (entry.is_regular_file()) all.push_back({entry.path(), engine::ReadFile(entry.path()).value()});
  }
  return all;
}

// The string literals of this code from `at` to the end of the call or statement, without those in inner
// calls and those that are only a piece of a text.
inline std::vector<std::string> LiteralsFrom(const std::string& code, size_t at) {
  std::vector<std::string> found;
  for (int depth = 0; at < code.size() && depth >= 0 && code[at] != ';'; ++at) {
    depth += (code[at] == '(' || code[at] == '{') - (code[at] == ')' || code[at] == '}');
    if (code[at] != '"') continue;
    const size_t start = at + 1;
    at = code.find('"', start);
    if (at == code.npos) break;
    const bool isPiece = code.compare(at + 1, 2, " +") == 0 || code.compare(start - 3, 2, "+ ") == 0;
    if (depth == 0 && !isPiece) found.push_back(code.substr(start, at - start));
  }
  return found;
}

// The literals that are passed to these calls, outside comments. A call is named with its bracket.
inline std::vector<InFile> TextsAfter(const std::string& folder, std::initializer_list<std::string> calls) {
  std::vector<InFile> all;
  for (const auto& [file, code] : FilesBelow(folder)) {
    for (const std::string& call : calls) {
      for (size_t at = code.find(call); at != code.npos; at = code.find(call, at + 1)) {
        const size_t line = code.rfind('\n', at) + 1;
        if (std::string_view(code).substr(line, at - line).find("//") != code.npos) continue;
        for (const std::string& text : LiteralsFrom(code, at + call.size())) all.push_back({file, text});
      }
    }
  }
  return all;
}

}  // namespace sources
