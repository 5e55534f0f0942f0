#!/bin/sh
# Formats the C++ files that differ from origin's main, and all JSON. With --check it changes nothing, looks at
# every file and names those that are not formatted.
cd "$(dirname "$0")/.." || exit 1
if [ "$1" = --check ]; then
  git ls-files '*.h' '*.cpp' | xargs -P "$(nproc)" -n 8 clang-format --dry-run -Werror 2>&1 | sed -n 's/:.*error.*//p' | sort -u
else
  base=$(git merge-base HEAD origin/main 2>/dev/null || echo HEAD)
  { git diff --name-only --diff-filter=d "$base" && git ls-files --others --exclude-standard; } | grep -E '\.(h|cpp)$' |
    xargs -r clang-format -i
fi
[ ! -f tools/format_json.py ] || python3 tools/format_json.py "$@"
