#!/usr/bin/env python3
"""Prints a line for whatever a release build holds that is meant for developers: a tool's class, a cheat, a test
scene that it could open, or code that asks for a key.

  tools/check_release.py build/release
"""
import json
import re
import subprocess
import sys
from pathlib import Path

ROOT = Path(__file__).resolve().parent.parent
# Cheats that stand in the game's own rooms, behind STARVEIL_DEV.
CHEATS = ["CheatDay", "CheatOneDay", "CreateRemoveDataUser", "PiggyBankManager::Test(", "TestPurchaseSuccess",
          "STARVEIL_TOOLS"]
KEY_QUERY = "engine::Input::Has("  # what KeyWentDown and KeyHeld call


def symbols(*arguments):
    return subprocess.run(["nm", "-C", *arguments], check=True, capture_output=True, text=True).stdout


def described_in(sources):
    return {name for source in sources for name in re.findall(r"^DESCRIBE\((\w+)", source.read_text(), re.M)}


def developer_classes():
    sources = [*ROOT.glob("game/**/*.cpp"), *ROOT.glob("engine/**/*.cpp")]
    tools = {source for source in sources if "devtools" in source.relative_to(ROOT).parts}
    return described_in(tools) - described_in(set(sources) - tools)


def keys_of(node):
    """The keys of an object and of all below it, with those of the templates that they extend."""
    if not isinstance(node, dict):
        return set()
    keys = {key.split(" ")[0].split("::")[-1] for key in node}
    if "extends" in node:
        keys |= keys_of(json.loads((ROOT / "assets/templates" / (node["extends"].split("#")[0] + ".json")).read_text()))
    return keys.union(*map(keys_of, node.get("children", {}).values()))


def findings(build):
    tools = developer_classes()
    names = symbols(build / "starveil")
    described = set(re.findall(r"\bgame::(?:[\w()]+::|\(anonymous namespace\)::)*(\w+)$",
                               "\n".join(line for line in names.splitlines() if " typeinfo for game::" in line), re.M))
    if "GameManager" not in described:
        yield "its symbols can't be read, so nothing can be looked for"
    yield from (f"the class {name}" for name in sorted(tools & described))

    program = (build / "starveil").read_bytes()
    yield from (f"the cheat {cheat}" for cheat in CHEATS if cheat in names or cheat.encode() in program)

    for line in symbols("-A", "-u", *sorted(build.glob("CMakeFiles/game_*.dir/**/*.o"))).splitlines():
        if KEY_QUERY in line:
            yield "a key is asked for in " + line.split(".dir/")[1].split(":")[0]

    # Both builds read the same assets. A scene is refused if it names a class that the program lacks.
    played = set(re.findall(r"\w+", (ROOT / "game/app/scene_names.h").read_text())) | {"Empty"}
    for scene in sorted(ROOT.glob("assets/scenes/*.json")):
        if scene.stem not in played and not keys_of(json.loads(scene.read_text())) & (tools - described):
            yield f"the scene {scene.stem} can be opened"


if __name__ == "__main__":
    for finding in findings(Path(sys.argv[1])):
        print(finding)
