#!/usr/bin/env python3
"""Makes the assets that are not committed. Every build runs it.

    tools/art/**/*.py        ->  assets/art        ->  atlas pages in build/art
    tools/skeletons/*.json   ->  assets/skeletons
    tools/levels/**/*.py     ->  assets/levels

A new script is found by itself. While a script runs, the files that it reads and writes are recorded in
build/art/made.json; it runs again only if one of them has changed. A file in the three folders that no script makes is
moved to build/art/stray. With --check, a file that two scripts make is an error.
"""
import concurrent.futures
import fcntl
import hashlib
import json
import os
import pathlib
import runpy
import subprocess
import sys
import tempfile

ROOT = pathlib.Path(__file__).resolve().parent.parent
BUILT = pathlib.Path("build/art")
VIEWERS = {"sheet.py"}  # scripts that make no assets


def digest(path):
    """The hash of a file's bytes, or of a folder's names; None if there is neither."""
    if os.path.isdir(path):
        return hashlib.sha1("/".join(sorted(os.listdir(path))).encode()).hexdigest()
    return hashlib.sha1(pathlib.Path(path).read_bytes()).hexdigest() if os.path.exists(path) else None


def run_recorded(record_file, script, *arguments):
    """Runs a script in this process, and writes down which of the project's files it used."""
    read, written = {script}, set()

    def note(event, facts):
        if event == "open" and not isinstance(facts[0], int):
            (written if facts[2] & (os.O_WRONLY | os.O_RDWR) else read).add(os.fspath(facts[0]))
        elif event == "os.scandir":
            read.add(os.fspath(facts[0]))

    def hashes(paths):
        inside = {os.path.relpath(path, ROOT) for path in paths}
        return {path: digest(path) for path in sorted(inside) if not path.startswith("..")}

    folder = pathlib.Path(script).parent
    sys.path[:1] = [str(ROOT / one) for one in (folder, *folder.parents[:-2])]
    sys.argv = [script, *arguments]
    sys.dont_write_bytecode, sys.pycache_prefix = True, tempfile.gettempdir() + "/none"  # imports read the sources
    sys.addaudithook(note)
    try:
        runpy.run_path(script, run_name="__main__")
    except SystemExit as end:
        if end.code:
            raise
    record = {"read": hashes(list(read)), "written": hashes(list(written))}
    pathlib.Path(record_file).write_text(json.dumps(record))


def made(command, record):
    """The record of a command's files, after running it if the old record no longer holds."""
    if record and all(digest(path) == was for files in record.values() for path, was in files.items()):
        return record
    with tempfile.NamedTemporaryFile() as file:
        if subprocess.run([sys.executable, __file__, "--run", file.name, *command]).returncode != 0:
            return None
        return json.load(file)


def scripts(folder):
    return [(str(path),) for path in sorted(pathlib.Path(folder).rglob("*.py")) if path.name not in VIEWERS]


def steps():
    """Each step's folder and commands. A step may read what earlier ones made."""
    descriptions = sorted(pathlib.Path("tools/skeletons").rglob("*.json"))
    return [("assets/art", scripts("tools/art")),
            ("assets/skeletons", [("tools/make_skeleton.py", str(path)) for path in descriptions]),
            ("assets/levels", scripts("tools/levels")),
            (None, [("tools/atlas.py", "assets/art", str(BUILT))])]


def move_strays(folder, makers, old_records):
    made_before = {path for record in old_records.values() if record for path in record["written"]}
    for path in sorted(pathlib.Path(folder).rglob("*")):
        if path.is_file() and str(path) not in makers:
            if str(path) not in made_before:
                print(f"{path}: no script makes it; moved to {BUILT}/stray")
            os.renames(path, BUILT / "stray" / path)


def main(check):
    os.chdir(ROOT)
    BUILT.mkdir(parents=True, exist_ok=True)
    lock = open(BUILT / "lock", "w")
    fcntl.flock(lock, fcntl.LOCK_EX)  # several build folders share what is made
    records_file = BUILT / "made.json"
    old = json.loads(records_file.read_text()) if records_file.exists() else {}
    records, makers, doubled = {}, {}, False
    for folder, commands in steps():
        names = [" ".join(command) for command in commands]
        with concurrent.futures.ThreadPoolExecutor(4) as workers:
            records.update(zip(names, workers.map(made, commands, map(old.get, names))))
        records_file.write_text(json.dumps(old | records))
        if failed := [name for name in names if records[name] is None]:
            return "\n".join(f"{name}: error: it failed" for name in failed)
        for name in names:
            for path in records[name]["written"]:
                if makers.setdefault(path, name) != name:
                    doubled = True
                    print(f"{path}: made by both {makers[path]} and {name}")
        if folder:
            move_strays(folder, makers, old)
    records_file.write_text(json.dumps(records))
    return 1 if check and doubled else 0


if __name__ == "__main__":
    if sys.argv[1:2] == ["--run"]:
        run_recorded(*sys.argv[2:])
    else:
        sys.exit(main("--check" in sys.argv))
