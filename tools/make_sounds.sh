#!/bin/sh
# Makes sounds of tools/sound into assets/sounds: those that are named, or else all that are missing there.
cd "$(dirname "$0")/.." || exit 1
[ -f build/dev/build.ninja ] || cmake --preset dev >/dev/null || exit 1
cmake --build build/dev --target make_sounds -j "${JOBS:-4}" && build/dev/make_sounds assets/sounds "$@"
