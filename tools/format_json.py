#!/usr/bin/env python3
"""Brings JSON files into the project's one format.

    tools/format_json.py [--check] [FILE...]

Without files: all that git has or would add. With --check nothing is written; files that differ are listed.

A value that fits into a line of 120 stands in one. A longer map has a line for each member, a longer list of plain
values fills its lines, any other list has a line for each item. A table's "rows" always have a line each.
Texts and numbers keep their spelling.
"""
import json
import pathlib
import re
import subprocess
import sys

ROOT = pathlib.Path(__file__).resolve().parent.parent
WIDTH = 120
TOKEN = re.compile(r'"(?:[^"\\]|\\.)*"|[\[\]{}]|[^\s,:\[\]{}"]+')


class Group:
    """A list or a map. Its items are pairs of a label ('"key": ', or nothing in a list) and a token or a Group."""

    def __init__(self, opening, tokens):
        self.opening, self.closing = opening, "}" if opening == "{" else "]"
        self.items = []
        for token in tokens:
            if token == self.closing:
                break
            label, token = (token + ": ", next(tokens)) if opening == "{" else ("", token)
            self.items.append((label, Group(token, tokens) if token in ("{", "[") else token))
        blank = " " if opening == "{" and self.items else ""
        self.line = opening + blank + ", ".join(label + str(item) for label, item in self.items) + blank + self.closing
        self.has_rows = any(is_table(label, item) or getattr(item, "has_rows", False) for label, item in self.items)

    def __str__(self):
        return self.line


def is_table(label, item):
    return label == '"rows": ' and isinstance(item, Group) and item.line.startswith("[[")


def filled(words, indent):
    lines = []
    for word in words:
        if lines and len(lines[-1]) + len(word) + 3 <= WIDTH:
            lines[-1] += ", " + word
        else:
            lines.append(indent + word)
    return lines


def written(label, value, indent, is_row=False):
    line = indent + label + str(value)
    if not isinstance(value, Group) or not value.items or is_row:
        return line
    if indent and len(line) < WIDTH and not value.has_rows and not is_table(label, value):
        return line
    inner = indent + "  "
    if value.opening == "[" and not any(isinstance(item, Group) for _, item in value.items):
        lines = filled([item for _, item in value.items], inner)
    else:
        lines = [written(*item, inner, is_table(label, value)) for item in value.items]
    return f"{indent}{label}{value.opening}\n" + ",\n".join(lines) + f"\n{indent}{value.closing}"


def formatted(text):
    json.loads(text)  # the tokens below take well-formed JSON for granted
    tokens = iter(TOKEN.findall(text))
    first = next(tokens)
    return written("", Group(first, tokens) if first in ("{", "[") else first, "") + "\n"


def project_files():
    listed = subprocess.run(["git", "ls-files", "-z", "--cached", "--others", "--exclude-standard", "*.json"],
                            cwd=ROOT, check=True, capture_output=True, text=True).stdout
    return [ROOT / name for name in listed.split("\0") if (ROOT / name).is_file()]


def main(arguments):
    check = "--check" in arguments
    faults = []
    for path in [pathlib.Path(name) for name in arguments if name != "--check"] or project_files():
        text = path.read_text(encoding="utf-8")
        try:
            wanted = formatted(text)
        except ValueError as fault:
            faults.append(f"{path}: {fault}")
            continue
        if wanted != text and check:
            faults.append(f"{path}: not formatted")
        elif wanted != text:
            path.write_text(wanted, encoding="utf-8")
    for fault in faults:
        print(fault)
    return 1 if faults else 0


if __name__ == "__main__":
    sys.exit(main(sys.argv[1:]))
