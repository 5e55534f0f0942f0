#!/usr/bin/env python3
"""Makes skeletons with their animations from short descriptions.

    tools/make_skeleton.py tools/skeletons/ships.json     into assets/skeletons; the build does so for each file

A description names its parts and its animations:

    "bosses/tyrant": {
      "faces": "down",
      "parts": {
        "wing_left|wing_right": {"sways": 2, "opens": 14},
        "body": {"floats": 4},
        "core": {"on": "body", "breathes": 0.06, "grows": 0.5} },
      "animations": {"idle": "idle 3", "attack": "volley 2.4 shoot@0.9 shoot@1.3"} }

Parts stand from back to front. A part's picture is NAME/PART, its place and joint come from the drawing. Two names
with a bar between them are a pair: the first one does everything mirrored. What a part may say:

    picture, at, size, color, glow     what it shows: a picture's name ("" for none: a muzzle), its joint's place from
                                       the middle, y upwards (several places make so many parts); how large; its
                                       colour; whether it adds its light
    on          the part that carries it; for a pair it may be a pair
    sways       degrees to both sides while idle        floats    up and down
    breathes    grows and shrinks by this share         spins     turns in each idle round
    flickers    its length flutters by this share: flames
    opens       degrees, slides [x, y], grows by this share when the skeleton opens
    recoils     how far it jumps back at a shot         flashes   is seen at shots only
    aims        turns to the bone "aim", which code sets
    poses       what it does in poses of any name: {"raised": {"opens": 90, "slides": [0, 8]}}. A part that
                flashes is seen in those it names; one that is "hidden" only there. In a pose "strides" are
                degrees to both sides, by which a pair steps in turn

An animation is "STYLE SECONDS EVENT@SECONDS ...":

    idle, open, opened, close          at rest; to the open pose; at rest there; and back
    fire        only the parts that shoot move: play it over another one
    braced      shoots while it stays open
    volley      opens, gathers before each event, shoots, closes
    charge      gathers for an event at its end
    left, right leans to a side and stays so            boost     speeds, again and again
    enter       flies in and unfolds                    appear, vanish   pops up, shrinks away
    hit, die    shakes; falls apart                     spin, pulse      one turn; a heartbeat
    pose        goes through poses, which stand among the events: "pose 0.5 raised=0 cut=0.1 rest=0.5"
    layer       the same, but only the parts that have one of them move: play it over another one

"like" takes everything over from another description, member by member. "skins" maps a name to the folder or picture
that replaces the art: {"golden": "bosses/tyrant_golden"}.
"""
import json
import math
import pathlib
import random
import sys
import xml.etree.ElementTree as ElementTree

ROOT = pathlib.Path(__file__).resolve().parent.parent
TRAITS = {"picture", "at", "size", "color", "glow", "on", "sways", "floats", "breathes", "spins", "flickers", "opens",
          "slides", "grows", "recoils", "flashes", "aims", "poses", "hidden"}
KNOWN = {"like", "art", "faces", "parts", "animations", "skins", "mix"}


def merged(below, above):
    """Members of `above` replace those of `below`; null removes."""
    if not (isinstance(below, dict) and isinstance(above, dict)):
        return above
    result = dict(below)
    for key, value in above.items():
        result[key] = merged(below.get(key), value)
    return {key: value for key, value in result.items() if value is not None}


# --- Motions: what a part does at a moment. They add up. ---

class Moment:
    """A part's difference from its place at rest."""

    def __init__(self):
        self.angle = self.x = self.y = 0.0
        self.wide = self.high = self.seen = 1.0

    def grow(self, by):
        self.wide *= by
        self.high *= by


def wave(t):
    return math.sin(2 * math.pi * t)


def smooth(t):
    t = min(1, max(0, t))
    return t * t * (3 - 2 * t)


def beyond(t):
    """To 1 with a swing past it."""
    t = min(1, max(0, t)) - 1
    return 1 + 2.7 * t ** 3 + 1.7 * t ** 2


def jolt(t):
    """Up at once, down within a quarter of a second."""
    return 0 if t < 0 else min(1, t / 0.03) * math.exp(-max(0, t - 0.03) * 14)


def rest(part, m, t, length):
    """Idle motion with whole waves in each round. Parts far out follow a little later."""
    share = t / length
    m.angle += part.side * part.get("sways", 0) * wave(share - 0.12 * part.depth)
    m.angle += part.side * part.get("spins", 0) * 360 * share
    m.y += part.get("floats", 0) * wave(share)
    m.grow(1 + part.get("breathes", 0) * wave(2 * share + 0.25))
    flutter = part.get("flickers", 0)
    m.high *= 1 + flutter * (0.6 * wave(round(4 * length) * share) + 0.4 * wave(round(7 * length) * share + 0.3))


def unfold(part, m, amount, pose=None):
    pose = part.traits if pose is None else pose
    m.angle += part.side * pose.get("opens", 0) * amount
    x, y = pose.get("slides", (0, 0))
    m.x += part.side * x * amount
    m.y += y * amount
    m.grow(1 + pose.get("grows", 0) * amount)


def strike(part, m, t, length, poses):
    """Between the pose before this moment and the one after it."""
    start, before = max([pose for pose in poses if pose[0] <= t] or poses[:1])
    end, after = min([pose for pose in poses if pose[0] > t] or poses[-1:])
    way = smooth((t - start) / (end - start)) if end > start else 0
    own = part.get("poses", {})
    shares = [(own[name], share) for name, share in ((before, 1 - way), (after, way)) if name in own]
    for pose, share in shares:
        unfold(part, m, share, pose)
        m.angle += pose.get("strides", 0) * share * wave(t / length - 0.12 * part.depth)
    if part.unseen():
        m.seen = sum(share for _, share in shares)


def shoot(part, m, t, events):
    kick = sum(jolt(t - at) for at, _ in events)
    m.y -= part.up * part.get("recoils", 0) * kick
    if part.get("flashes"):
        m.seen *= min(1, kick * 1.5)
        m.grow(0.7 + 0.5 * kick)


def gather(part, m, t, events, before=0.35):
    """What breathes draws itself together before a shot and bursts with it; all tremble."""
    for at, _ in events:
        near = smooth((t - at + before) / before) if t < at else 0
        if part.get("breathes", 0):
            m.grow(1 - 0.16 * near + 0.35 * jolt(t - at))
        if part.root:
            m.x += 1.2 * near * wave(t * 15)


def lean(part, m, amount, side):
    if part.root:
        m.wide *= 1 - 0.14 * amount
        m.angle -= side * 5 * amount
    elif part.paired:
        inner = part.side == side
        m.wide *= 1 - (0.22 if inner else -0.06) * amount
        m.angle += part.side * (-6 if inner else 3) * amount


def scatter(part, m, t, length):
    """Trembles, then falls apart."""
    chance = random.Random(part.name)
    shake = smooth(t / 0.25 / length) * (t < 0.45 * length)
    share = max(0, t / length - 0.35) / 0.65
    if part.root:
        m.x += 3 * shake * wave(t * 17)
        m.y += 2 * shake * wave(t * 23)
        return
    reach = math.hypot(*part.at) + 1
    away = 46 * (1 - (1 - share) ** 2) * (0.6 + 0.8 * chance.random())
    m.x += part.at[0] / reach * away + 18 * share * (chance.random() - 0.5)
    m.y += part.at[1] / reach * away + 18 * share * (chance.random() - 0.5)
    m.angle += 160 * share * (chance.random() - 0.5) * 2
    m.seen *= 1 - smooth((share - 0.35) / 0.65)
    m.grow(1 - 0.3 * share)


def move(style, part, t, length, events, idle, poses):
    m = Moment()
    if style in ("pose", "layer"):
        if style == "pose" or any(name in part.get("poses", {}) for _, name in poses):
            rest(part, m, t, length if len(poses) == 1 else idle)
        strike(part, m, t, length, poses)
        return m
    if style not in ("fire", "left", "right", "hit", "pulse", "spin"):
        rest(part, m, t, length if style in ("idle", "opened", "boost") else idle)
    if style == "open":
        unfold(part, m, beyond(t / length))
    elif style == "opened":
        unfold(part, m, 1)
    elif style == "close":
        unfold(part, m, 1 - smooth(t / length))
    elif style == "fire":
        shoot(part, m, t, events)
    elif style == "braced":
        unfold(part, m, 1)
        shoot(part, m, t, events)
    elif style == "volley":
        first = min([at for at, _ in events] or [length / 2])
        last = max([at for at, _ in events] or [length / 2])
        ready = max(0.15, first - 0.3)
        unfold(part, m, beyond(t / ready) if t < ready else 1 - smooth((t - last - 0.3) / max(0.15, length - last - 0.3)))
        gather(part, m, t, events)
        shoot(part, m, t, events)
    elif style == "charge":
        gather(part, m, t, events or [(length, "")], length * 0.9)
    elif style in ("left", "right"):
        lean(part, m, smooth(t / length), 1 if style == "right" else -1)
    elif style == "boost":
        if part.get("flickers", 0):
            m.high *= 1.7
            m.wide *= 1.15
        elif part.root:
            m.high *= 1.04
            m.wide *= 0.97
    elif style == "enter":
        share = t / length
        if part.root:
            m.y -= part.up * 260 * (1 - smooth(share / 0.6)) ** 2
            m.grow(1.35 - 0.35 * smooth(share / 0.7))
        elif part.paired:
            m.angle -= part.side * part.up * 38 * (1 - beyond((share - 0.45) / 0.5))
        if part.get("flickers", 0):
            m.high *= 2.2 - 1.2 * smooth((share - 0.4) / 0.4)
    elif style in ("appear", "vanish"):
        share = t / length if style == "appear" else 1 - t / length
        if part.root:
            m.grow(max(0.02, beyond(share)))
        m.seen *= smooth(share * 2.5)
    elif style == "hit":
        fades = (1 - t / length) ** 2
        if part.root:
            m.x += 4 * fades * wave(t * 14)
            m.grow(1 - 0.07 * fades)
        elif part.paired:
            m.angle += part.side * 5 * fades * wave(t * 9)
    elif style == "die":
        scatter(part, m, t, length)
    elif style == "spin":
        if part.root:
            m.angle -= 360 * smooth(t / length)
    elif style == "pulse":
        if part.root:
            m.grow(1 + 0.08 * jolt(t) + 0.05 * jolt(t - 0.2))
    if part.get("hidden") or part.get("flashes") and style not in ("fire", "braced", "volley"):
        m.seen = 0
    return m


STYLES = {"idle", "open", "opened", "close", "fire", "braced", "volley", "charge", "left", "right", "boost", "enter", "appear",
          "vanish", "hit", "die", "spin", "pulse", "pose", "layer"}


# --- Parts ---

class Part:
    def __init__(self, name, traits, side, paired, up):
        self.name, self.traits, self.side, self.paired, self.up = name, traits, side, paired, up
        self.root = name == "root"
        self.at, self.depth = (0, 0), 0

    def get(self, trait, other=None):
        return self.traits.get(trait, other)

    def unseen(self):
        """At rest."""
        return bool(self.get("flashes") or self.get("hidden"))


def drawing(picture):
    """What the drawing says of its joint's place in the whole; None if there is no such drawing."""
    path = ROOT / "assets/art" / f"{picture}.svg"
    if not path.exists():
        return None
    at = ElementTree.parse(path).getroot().get("data-at", "0 0")
    return tuple(float(number) for number in at.split())


def parts_of(name, description):
    up = -1 if description.get("faces") == "down" else 1
    art = description.get("art", name)
    parts = {"root": Part("root", {"floats": 1.5}, 1, False, up)}
    listed = description.get("parts") or {"body": {"picture": art, "breathes": 0.02, "sways": 1.5}}
    for key, traits in listed.items():
        unknown = set(traits) - TRAITS
        if unknown:
            raise ValueError(f"{key}: no trait {', '.join(sorted(unknown))}")
        names = key.split("|")
        paired = len(names) > 1
        places = traits.get("at")
        if places and isinstance(places[0], list):
            names = [f"{key}{number or ''}" for number in range(len(places))]
        for number, part_name in enumerate(names):
            part = Part(part_name, dict(traits), -1 if paired and number == 0 else 1, paired, up)
            if places and isinstance(places[0], list):
                part.traits["at"] = places[number]
            if "|" in part.get("on", ""):
                part.traits["on"] = part.get("on").split("|")[number]
            picture = part.traits.setdefault("picture", f"{art}/{part_name}")
            place = drawing(picture) if picture else (0, 0)
            if place is None:
                raise ValueError(f"{part_name}: there is no drawing {picture}")
            if part.get("at"):
                x, y = part.get("at")
                place = (x * (part.side if paired else 1), y)
            part.at = place
            parts[part_name] = part
    for part in parts.values():
        if part.root:
            continue
        carrier = part.get("on", "root")
        if carrier not in parts:
            raise ValueError(f"{part.name}: there is no part {carrier}")
        part.depth = parts[carrier].depth + 1
    return parts


# --- Writing ---

def short(number, digits=2):
    number = round(number, digits)
    return int(number) if number == int(number) else number


def thinned(keys, slack):
    """Keys that straight lines between their neighbours replace within `slack` go."""
    if len(keys) < 3:
        return keys
    (t0, *first), (t1, *last) = keys[0], keys[-1]
    worst, at = slack, None
    for i, (t, *values) in enumerate(keys[1:-1], 1):
        share = (t - t0) / (t1 - t0)
        off = max(abs(v - a - (b - a) * share) for v, a, b in zip(values, first, last))
        if off > worst:
            worst, at = off, i
    if at is None:
        return [keys[0], keys[-1]]
    return thinned(keys[:at + 1], slack)[:-1] + thinned(keys[at:], slack)


def timeline(keys, slack, still):
    keys = thinned(keys, slack)
    if all(abs(v - s) <= slack for _, *values in keys for v, s in zip(values, still)):
        return None
    if len(keys) == 2 and keys[0][1:] == keys[1][1:]:
        keys = keys[:1]
    return [[short(t, 3)] + [short(v, 3 if slack < 0.1 else 2) for v in values] for t, *values in keys]


def colour(part, alpha):
    return f"{part.get('color', '#FFFFFF')}{round(255 * min(1, max(0, alpha))):02X}"


def animation(text, parts, idle):
    style, seconds, *marks = text.split()
    if style not in STYLES:
        raise ValueError(f"no style '{style}'; there are {', '.join(sorted(STYLES))}")
    length = float(seconds)
    events = [(float(at), event) for event, at in (mark.split("@") for mark in marks if "@" in mark)]
    poses = [(float(at), pose) for pose, at in (mark.split("=") for mark in marks if "@" not in mark)]
    frames = max(2, round(length * 60))
    bones, slots = {}, {}
    for part in parts.values():
        moments = [(i * length / frames, move(style, part, i * length / frames, length, events, idle, poses))
                   for i in range(frames + 1)]
        size_slack = 0.03 if part.get("flickers") else 0.006
        lines = {"angle": timeline([(t, m.angle) for t, m in moments], 0.25, [0]),
                 "place": timeline([(t, m.x, m.y) for t, m in moments], 0.2, [0, 0]),
                 "scale": timeline([(t, m.wide, m.high) for t, m in moments], size_slack, [1, 1])}
        bones[part.name] = {kind: keys for kind, keys in lines.items() if keys}
        rest_alpha = 0 if part.unseen() else 1
        seen = timeline([(t, m.seen) for t, m in moments], 0.02, [rest_alpha])
        if seen and part.get("picture"):
            slots[part.name] = {"color": [[t, colour(part, a)] for t, a in seen]}
    result = {"length": short(length, 3), "bones": {name: lines for name, lines in bones.items() if lines}}
    if slots:
        result["slots"] = slots
    if events:
        result["events"] = [[short(at, 3), event] for at, event in sorted(events, key=lambda one: one[0])]
    return result


def skeleton(name, description):
    unknown = set(description) - KNOWN
    if unknown:
        raise ValueError(f"no member {', '.join(sorted(unknown))}")
    parts = parts_of(name, description)
    art = description.get("art", name)
    bones, slots = {}, {}
    if any(part.get("aims") for part in parts.values()):
        bones["aim"] = {"place": [0, parts["root"].up * 2000]}
    waiting = list(parts.values())
    while waiting:  # carriers first
        part = next((p for p in waiting if p.root or p.get("on", "root") in bones), None)
        if part is None:
            raise ValueError(f"{waiting[0].name}: parts carry each other in a circle")
        waiting.remove(part)
        bone = bones[part.name] = {}
        if part.root:
            continue
        carrier = parts[part.get("on", "root")]
        bone["parent"] = carrier.name
        bone["place"] = [short(part.at[0] - carrier.at[0]), short(part.at[1] - carrier.at[1])]
        if part.get("aims"):
            bone.update(looksAt="aim", forward=90 * part.up)
    for part in parts.values():
        if part.root or not part.get("picture"):
            continue
        slot = slots[part.name] = {"bone": part.name, "picture": part.get("picture")}
        if part.get("size"):
            slot["size"] = part.get("size")
        if part.get("color") or part.unseen():
            slot["color"] = colour(part, 0 if part.unseen() else 1)
        if part.get("glow"):
            slot["glow"] = True

    result = {"mix": description.get("mix", 0.15), "bones": bones, "slots": slots}
    skins = {}
    for skin, folder in description.get("skins", {}).items():
        skins[skin] = {}
        for slot, drawn in slots.items():
            if drawn["picture"] == art or drawn["picture"].startswith(art + "/"):
                picture = folder + drawn["picture"][len(art):]
                if drawing(picture) is None:
                    raise ValueError(f"skin {skin}: there is no drawing {picture}")
                skins[skin][slot] = picture
    if skins:
        result["skins"] = skins
    animations = description.get("animations", {})
    idle = next((float(text.split()[1]) for text in animations.values() if text.startswith("idle ")), 2)
    result["animations"] = {key: animation(text, parts, idle) for key, text in animations.items()}
    return result


class Descriptions:
    """Those of one file. Other files are read only for a "like" that it lacks."""

    def __init__(self, path):
        self.own = json.loads(path.read_text())
        self.known = dict(self.own)

    def whole(self, name):
        if name not in self.known:
            for path in sorted((ROOT / "tools/skeletons").rglob("*.json")):
                self.known = json.loads(path.read_text()) | self.known
                if name in self.known:
                    break
        description = self.known[name]
        if "like" not in description:
            return description
        return {k: v for k, v in merged(self.whole(description["like"]), description).items() if k != "like"}


def main(file):
    descriptions = Descriptions(file)
    for name in descriptions.own:
        if name.startswith("like/"):
            continue
        try:
            made = skeleton(name, descriptions.whole(name))
        except (ValueError, KeyError) as error:
            sys.exit(f"{file}: {name}: {error}")
        path = ROOT / "assets/skeletons" / f"{name}.json"
        path.parent.mkdir(parents=True, exist_ok=True)
        path.write_text(json.dumps(made) + "\n")


if __name__ == "__main__":
    for argument in sys.argv[1:] or sorted((ROOT / "tools/skeletons").rglob("*.json")):
        main(pathlib.Path(argument))
