#!/usr/bin/env python3
"""Holds every include against the order of the rooms, and prints a line for each that breaks it.

A room's files may include the room itself, the rooms it USES in engine/rooms.cmake or game/rooms.cmake, and what
those use. A room may only use rooms
that stand above it in the list, so there is no circle. Headers include no third-party library.
"""
import re
import sys
from pathlib import Path

ROOT = Path(__file__).resolve().parent.parent
SCREEN_ROOMS = ("game/meta/", "game/social", "game/pvp", "game/home")
LIBRARIES = re.compile(r"(SDL|GLES|EGL|ft2build|freetype|hb[-.]|fribidi|curl/|openssl/|glm/|nlohmann/|boost/)")


def read_rooms():
    """Each room with all rooms that it may include, and what is wrong with the lists themselves."""
    reach, faults = {}, []
    for file in ("engine/rooms.cmake", "game/rooms.cmake"):
        for room, rest in re.findall(r"(?m)^\s*room\((\S+?)([\s)].*)", (ROOT / file).read_text()):
            named = re.search(r"USES (.*?)(?: LIBS | TESTED_WITH |\))", rest)
            uses = named[1].split() if named else []
            if uses == ["${below}"]:
                uses = [other for other in reach if not other.startswith("standin/")]
            faults += [f"{file}: {room} uses {used}, which does not stand above it" for used in uses if used not in reach]
            reach[room] = {room}.union(*(reach.get(used, ()) for used in uses))
            battle, screens = (any(r.startswith(kind) for r in reach[room]) for kind in ("game/battle/", SCREEN_ROOMS))
            if battle and screens and room != "game/devtools":
                faults.append(f"{file}: {room} joins a battle room and a screen room")
    return reach, faults


def main():
    reach, faults = read_rooms()

    def room_of(path):
        return max((room for room in reach if path.startswith(room + "/")), key=len, default=None)

    for top in ("engine", "protocol", "standin", "game"):
        for file in sorted((ROOT / top).rglob("*")):
            if file.suffix not in (".h", ".cpp"):
                continue
            path = file.relative_to(ROOT).as_posix()
            room = room_of(path)
            if not room:
                if path.count("/") > 1:
                    faults.append(f"{path}: stands in no room")
                continue
            for quote, included in re.findall(r'(?m)^\s*#\s*include\s+(["<])([^">]+)', file.read_text()):
                if quote == '"' and room_of(included) not in reach[room]:
                    faults.append(f"{path}: {room} may not include {included}")
                elif quote == "<" and file.suffix == ".h" and LIBRARIES.match(included):
                    faults.append(f"{path}: a header includes the library {included}")
    sys.stdout.write("".join(fault + "\n" for fault in faults))


if __name__ == "__main__":
    main()
