"""Words to write levels with: who comes, along which way, and what it does there.

    wedge = formation("stinger", slots=vee(5, y=4), way=hook(-1), hp=200, then=roam(speed=1.2))
    level("test/1", [duration(20, turns=[turn(wedge)])])

Places are world units: the screen reaches from -3.6 to 3.6 and from -6.4 to 6.4. It follows the ship, so whoever
hovers must come within 1.8 of the middle to be found. Ways are laid with points at even distances, so that whoever
flies them keeps its speed.
"""
import functools
import json
import math
from pathlib import Path

LEVELS = Path(__file__).resolve().parents[2] / "assets/levels"
# In the order of `baseEnemies` in assets/config/chapters/one.json.
ENEMIES = ["stinger", "wasp", "mantis", "moth", "crab", "hammer", "drill", "anvil", "prism", "orbiter", "jelly", "shard"]
LIGHTNING, FIRE, ICE, POISON = 1, 2, 3, 4
LINEAR = 1  # the ease of an even speed


def point(at):
    return {"x": round(at[0], 3), "y": round(at[1], 3)}


def index(name):
    return ENEMIES.index(name)


# --- Ways ---

def curve(corners, step=0.7):
    """A smooth way through the corners, as points at even distances."""
    return list(laid(tuple(corners), step))


@functools.cache
def laid(corners, step):
    ends = [corners[0], *corners, corners[-1]]
    fine = []
    for p0, p1, p2, p3 in zip(ends, ends[1:], ends[2:], ends[3:]):
        for i in range(24):
            u = i / 24
            fine.append(tuple(0.5 * (2 * b + (c - a) * u + (2 * a - 5 * b + 4 * c - d) * u * u + (3 * b - a - 3 * c + d) * u ** 3)
                              for a, b, c, d in zip(p0, p1, p2, p3)))
    fine.append(corners[-1])
    lengths = [math.dist(a, b) for a, b in zip(fine, fine[1:])]
    pieces = max(2, round(sum(lengths) / step))
    wanted, walked, way = sum(lengths) / pieces, 0, [fine[0]]
    for a, b, length in zip(fine, fine[1:], lengths):
        while length and walked + length >= wanted * len(way) and len(way) < pieces:
            share = (wanted * len(way) - walked) / length
            way.append(tuple(p + (q - p) * share for p, q in zip(a, b)))
        walked += length
    return way + [fine[-1]]


def hook(side):
    """In from one side, down across the screen and up into the slot."""
    return lambda slot: [(side * 5, 4), (side * 2.2, 1.2), (-side * 1.6, -1.2), (-side * 3, 1.4), slot]


def dive(side=1):
    """From above, past the slot, and back up in a bow."""
    return lambda slot: [(slot[0] + side * 1.2, 8), (slot[0] + side * 0.4, 3), (slot[0] - side, slot[1] - 2.6), (slot[0] - side * 0.8, slot[1] - 0.6), slot]


def drop(slot):
    return [(slot[0], 8), (slot[0], (slot[1] + 8) / 2), slot]


def spiral(side):
    """Round and round, closer each time."""
    def way(slot):
        turns = [(2.9 * (1 - i / 16) * math.cos(side * i * 0.8 + 1.6), 1.6 + 2.2 * (1 - i / 16) * math.sin(side * i * 0.8 + 1.6)) for i in range(2, 14)]
        return [(0, 8), *turns, slot]
    return way


# --- Slots ---

def row(count, y, width=5.4):
    return [(-width / 2 + width * i / max(1, count - 1), y) for i in range(count)]


def vee(count, y, width=5, deep=1.4):
    return [(x, y + deep * (abs(x) * 2 / width) - deep / 2) for x, _ in row(count, y, width)]


def circle(count, y, radius=1.6, x=0):
    return [(x + radius * math.cos(2 * math.pi * i / count), y + radius * math.sin(2 * math.pi * i / count)) for i in range(count)]


def grid(columns, rows, top, width=5, apart=1.1):
    return [(x, top - r * apart) for r in range(rows) for x, _ in row(columns, top, width)]


# --- What they do once they are there ---

def roam(speed=1.2, kind=0, rate=0.2, rush=3, area=0, depth=0.5, delay=0):
    """kind: 0 plainly, 1 with rushes at the ship, 2 with chases, 3 always after it."""
    return {"usingRandomPath": True, "randomMoveDatas": [delay, kind, rate, rush, area, depth, speed, 1.5],
            "offsetRandom": point((0.06, 0.06)) | {"z": 0.05}}


def patrol(*ways, seconds=2, fire=None):
    """To each offset from its slot in turn, again and again."""
    return {"patrol": ways, "seconds": seconds, "fire": fire, "isLoopRuntimeMovement": True}


def circuit(corners, seconds):
    """Round and round the closed way through the corners, of which its slot is the first."""
    return {"circuit": curve([*corners, corners[0]], 0.45), "seconds": seconds, "isLoopRuntimeMovement": True}


def leave(seconds=2.5, to=(0, -9)):
    return {"leave": to, "seconds": seconds}


def visit(legs, seconds=2.5, width=1.2):
    """To and fro around its slot, so many times, and then off over the top."""
    return {"visit": (legs, width), "seconds": seconds}


# --- How they shoot: see EnemyAttack::SetFireAllPath ---

def fan(ways=3, bullets=1, angle=14, speed=3.4, every=2.6, first=0.6, aimed=False):
    """`bullets` in each way."""
    return [3 if aimed else 1, ways, ways * bullets, angle, 0.12, speed, every, first]


def aimed(bullets=1, speed=4, every=2.4, first=0.8):
    return [2, bullets, speed, 1, every, first]


# --- Enemies ---

def enemy(name, slot, way=drop, hp=200, damage=6, delay=0.0, speed=5.5, then=None, fire=None, shield=None, golden=False,
          element=0, numbers=None, volley=None, explodes=False, teleports=False, drops=0, counted=True):
    base = {"spawnDelay": round(delay, 3), "hp": hp, "damage": damage, "skinIndex": index(name)}
    if golden:
        base["isGolden"] = True
    if element:
        base |= {"element": element, "extendDatas": numbers}
    if volley:
        base["expBulletDatas"] = volley
    if drops:
        base["dropRatio"] = drops
    corners = way(slot)
    points = [corners[0], slot] if teleports else curve(corners)
    length = sum(math.dist(a, b) for a, b in zip(points, points[1:]))
    start = {"moveEase": 7, "duration": round(length / speed, 3), "paths": [point(p) for p in points]}
    if fire:
        start |= {"isFireAllPath": True, "fireAllPathVals": fire}
    movement = {"runFromFirstPathPos": True, "startMovePath": start}
    if teleports:
        movement["isStartTele"] = True
    if explodes:
        movement["onDieExp"] = True
    if shield:
        movement |= {"makeShieldType": shield[0], "shieldDatas": shield[1:]}
    then = dict(then or {})
    ways, seconds, fires = then.pop("patrol", None), then.pop("seconds", 2), then.pop("fire", None)
    gone = then.pop("leave", None)
    if ways:
        ends = [point((slot[0] + x, slot[1] + y)) for x, y in ways]
        movement["runtimePaths"] = [{"moveEase": 7, "duration": seconds, "paths": [point(slot), end]} for end in ends]
        if shield:  # a single path to and fro, since each path's shield starts whole
            movement["runtimePaths"] = [{"moveEase": 7, "duration": seconds, "loopType": 2, "loopNumber": 50, "paths": ends[::-1]}]
        for path in movement["runtimePaths"]:
            if fires or fire:
                path |= {"isFireAllPath": True, "fireAllPathVals": fires or fire}
    if lap := then.pop("circuit", None):
        movement["runtimePaths"] = [{"moveEase": LINEAR, "duration": seconds, "paths": [point(p) for p in lap]} |
                                    ({"isFireAllPath": True, "fireAllPathVals": fire} if fire else {})]
    if gone:
        movement["runtimePaths"] = [{"moveEase": 7, "duration": seconds, "doneAction": 1,
                                     "paths": [point(slot), point((slot[0], slot[1] - 3)), point((slot[0] + gone[0], gone[1]))]}]
    if visits := then.pop("visit", None):
        legs, width = visits
        ends = [point((slot[0] + x, slot[1])) for x in (-width / 2, width / 2)]
        movement["runtimePaths"] = [{"moveEase": 7, "duration": seconds, "loopType": 2, "loopNumber": legs, "paths": ends},
                                    {"moveEase": 5, "duration": 1.5, "doneAction": 1, "paths": [point(slot), point((slot[0], 8))]}]
    if shield:
        for path in movement.get("runtimePaths", []):
            path |= {"shieldType": shield[0], "shieldDatas": shield[1:]}
    made = {"baseData": base, "movementData": movement | then}
    if not counted:
        made["isAddToEnemyList"] = False
    return made


def formation(name, slots, every=0.16, start=0.0, **how):
    """One after the other into their slots. `name` may be a list that is gone through."""
    names = [name] if isinstance(name, str) else name
    return [enemy(names[i % len(names)], slot, delay=start + i * every, **how) for i, slot in enumerate(slots)]


# --- Groups that fly as one ---

def stream(name, corners, count, seconds=0.16, behaviour=0, gap=1, **more):
    """A train of enemies: each flies the same way `gap` steps behind the one before."""
    way = curve(corners)
    back = (way[0][0] - way[1][0], way[0][1] - way[1][1])
    made = []
    for i in range(count):
        before = [(way[0][0] + back[0] * k, way[0][1] + back[1] * k) for k in range(i * gap, 0, -1)]
        points = before + way
        made.append({"EnemyIndex": index(name), "Points": [point(p) for p in points], "Duration": round(seconds * len(points), 3),
                     "Behaviour": behaviour} | more)
    return made


# --- Levels ---

def join(turn, special):
    """Turrets stand in the list of captains."""
    turn.setdefault("captainEnemy" if special["baseData"]["enemyType"] == 2 else "specialEnemy", []).append(special)


def turn(*enemies, special=(), timeout=15, warns=False):
    """`special`: enemies made by the words of specials.py."""
    made = {"baseEnemy": [one for group in enemies for one in group], "timeOutNextTurn": timeout}
    for one in special:
        join(made, one)
    return made | ({"showWaring": True} if warns else {})


def loose(name, hp=120, damage=5, roams=1, rushes=0, chases=0, inside=0, outside=1, speed=1.4, rush=3.4, chase_time=2.5,
          rate=0.4, shoots=0, kinds=(1, 0, 0), ways=1, bullets=1, angle=15, bullet_speed=3.6, every=4):
    """How enemies behave that come beside the turns."""
    return {"enemyIndex": index(name), "HP": hp, "Damage": damage, "AttackRate": shoots,
            "AttackTypeRate": dict(zip("xyz", kinds)), "BulletNumber": ways * bullets, "WayNumber": ways, "BetweenAngle": angle,
            "AttackTimeCD": every, "SpawnArenaRate": {"x": inside, "y": outside},
            "BehaviourMovementRate": {"x": roams, "y": rushes, "z": chases}, "RandomMovementSpeed": speed,
            "RushinChaseSpeed": rush, "MoveTime": chase_time, "RushInChaseRate": rate, "speed": bullet_speed}


def often(who, every, least, most):
    made = dict(who)
    made["BulletSpeed"] = made.pop("speed")
    return made | {"TimeCD": every, "MinEnemy": least, "MaxEnemy": most}


def warning(at, who=None, count=0, seconds=0, turn=None, paths=None):
    """Announced at that second. `paths`: numbers of path files, one of which comes by chance."""
    made = dict(who or loose("stinger"))
    made["Speed"] = made.pop("speed")
    made |= {"enemyNum": count, "duration": seconds}
    if turn:
        made["customTurnData"] = turn
    if paths:
        made["ModelStrs"] = ",".join(map(str, paths))
    return at, made


def duration(seconds, turns=(), warnings=(), often=None, boss=None, escort=None, shuffled=False):
    made = {"Duration": seconds, "IsSequenceSpawn": not shuffled, "Turns": list(turns)}
    if warnings:
        made |= {"WarningTimes": [at for at, _ in warnings], "WarningTurns": [one for _, one in warnings]}
    if often:
        made["AutoSpawnData"] = often
    if boss:
        made["BossData"] = boss
    if escort:
        made["BossTurnData"] = escort
    return made


def write(name, record):
    file = LEVELS / f"{name}.json"
    file.parent.mkdir(parents=True, exist_ok=True)
    file.write_text(json.dumps(record, separators=(",", ":")) + "\n")


def level(name, title, durations):
    write(name, {"Name": title, "Durations": durations})


def boss_turn(place, hp, damage, *escort, hp_alone=None):
    """A stage's turn with the boss of that place, 1 to 16. `hp_alone`: its hit points in boss mode."""
    boss = {"bossIndex": place - 1, "hp": hp, "damage": damage, "hpBossMode": hp_alone or hp, "damageBossMode": damage}
    return turn(*escort) | {"turnType": 1, "bossData": boss}


def timed(made, seconds):
    """A stage's turn that also ends at its time. The others last until all their enemies are gone."""
    return made | {"nextTurnType": 1, "timeOutNextTurn": seconds}


def warped(made):
    """A stage's turn that a warp leads into."""
    return made | {"showTransition": True}


def stage(name, turns):
    """Its name stands in assets/config/chapters/campaign.json."""
    write(f"stages/{name}", {"levelType": int("bossData" in turns[-1]), "turns": turns})


def path_file(name, *groups):
    write(f"paths/{name}", {"Datas": [one for group in groups for one in group]})
