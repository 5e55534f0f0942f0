#!/usr/bin/env python3
"""Prints a line for whatever a release build holds that is meant for developers: a tool's class, a cheat, a test
scene that it could open, or code that asks for a key.

  tools/check_release.py build/release
"""
import re
import subprocess
import sys
import tempfile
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


def refuses(program, scene):
    with tempfile.TemporaryDirectory() as data:
        try:
            run = subprocess.run([program.resolve(), "--offline", "--data", data, "--scene", scene], cwd=ROOT,
                                 capture_output=True, text=True, timeout=20)
        except subprocess.TimeoutExpired:
            return False
    return run.returncode == 2 and "has no scene" in run.stderr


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

    # Both builds read the same assets, so the program itself must refuse the scenes that are not the game's.
    played = set(re.findall(r"\w+", (ROOT / "game/app/scene_names.h").read_text()))
    for scene in sorted(ROOT.glob("assets/scenes/*.json")):
        if scene.stem not in played and not refuses(build / "starveil", scene.stem):
            yield f"the scene {scene.stem} can be opened"


if __name__ == "__main__":
    for finding in findings(Path(sys.argv[1])):
        print(finding)
