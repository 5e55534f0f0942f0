#!/usr/bin/env python3
"""Lets the pilot fly a level of the chapter, or its trial, with the gear and talents of a player who has just reached it
(game/devtools/pilot_gear.cpp), once for each seed, and sums the runs up.

    tools/balance.py --level 2 --seeds 10 [--trial HARD] [--pilot poor] [--bare]

Build first (./play or ./check), also after a change to tools/levels/.
"""
import argparse
import concurrent.futures
import os
import pathlib
import re
import subprocess
import tempfile

ROOT = pathlib.Path(__file__).resolve().parent.parent
TOLD = re.compile(r"(\d+) s: level (\d+), (\d+) kills, \d+ gold; health (-?\d+); (\d+) enemies, (\d+) bullets(; a boss)?")
TELLS = 2  # seconds between the pilot's lines
PILOTS = {"good": "TestPilot", "middling": "TestMiddlingPilot", "poor": "TestPoorPilot"}
MOST_TICKS = 25 * 60 * 60


def hurt(rows):
    """How much health was lost from line to line."""
    healths = [row[1] for row in rows]
    return sum(max(before - after, 0) for before, after in zip(healths, healths[1:]))


def fly(scene, level, seed, env):
    """How the run ended, a line about it, and for each minute the health that was lost."""
    end, minutes, bosses = "stuck", {}, {}
    with tempfile.TemporaryDirectory() as data, subprocess.Popen(
            ["build/dev/starveil", "--offline", "--headless", "--data", data, "--scene", scene, "--level", str(level), "--seed", str(seed),
             "--ticks", str(MOST_TICKS)], cwd=ROOT, env=env, stdout=subprocess.PIPE, stderr=subprocess.STDOUT, text=True) as game:
        for line in game.stdout:
            if told := TOLD.search(line):
                second, rank, kills, health, enemies, bullets = map(int, told.groups()[:6])
                minutes.setdefault(max(second - 1, 0) // 60, []).append((rank, max(health, 0), enemies, bullets))
                if told[7]:
                    bosses[second] = bosses.get(second, 0) + TELLS
                if health <= 0:
                    end = "died"
            elif "WIN CHAPTER" in line:
                end = "won"
            if end != "stuck":
                game.kill()
                break
    if not minutes:
        raise SystemExit("balance: the pilot told nothing")
    lines = [f"seed {seed}: {end} at {second // 60}:{second % 60:02}, {kills} kills; seconds of bosses {list(bosses.values())}"]
    for column, (name, pick) in enumerate([("level", max), ("least health", min), ("most enemies", max), ("most bullets", max)]):
        lines.append(f"  {name:13}" + "".join(f"{pick(row[column] for row in rows):5}" for rows in minutes.values()))
    return end, lines, [hurt(rows) for rows in minutes.values()]


def main():
    parser = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
    parser.add_argument("--level", type=int, default=1)
    parser.add_argument("--seeds", type=int, default=10)
    parser.add_argument("--jobs", type=int, default=4)
    parser.add_argument("--trial", choices=["NORMAL", "HARD", "CRAZY"])
    parser.add_argument("--pilot", choices=PILOTS, default="good", help="the poor one hardly dodges; both lesser ones take any skill")
    parser.add_argument("--bare", action="store_true", help="with starting gear in the later levels too")
    parser.add_argument("--minutes", action="store_true", help="also a column for each minute")
    asked = parser.parse_args()
    env = os.environ | ({} if asked.bare else {"PILOT_GEAR": "1"}) | ({"PILOT_TRIAL": asked.trial} if asked.trial else {})
    won, losses = 0, []
    with concurrent.futures.ThreadPoolExecutor(asked.jobs) as pool:
        for end, lines, lost in pool.map(lambda seed: fly(PILOTS[asked.pilot], asked.level, seed, env), range(1, asked.seeds + 1)):
            print("\n".join(lines if asked.minutes else lines[:1]), flush=True)
            won += end == "won"
            losses.append(lost)
    means = [sum(column) / len(column) for minute in range(max(map(len, losses))) if (column := [lost[minute] for lost in losses if len(lost) > minute])]
    print(f"won {won} of {asked.seeds}; health lost in each minute " + " ".join(f"{mean:.0f}" for mean in means))


if __name__ == "__main__":
    main()
