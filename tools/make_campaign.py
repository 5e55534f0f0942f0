#!/usr/bin/env python3
"""Lays out the campaign map and writes the campaign's reward tables. Run it, and commit what it writes."""
import json
import pathlib
import random
import subprocess

ROOT = pathlib.Path(__file__).resolve().parent.parent
NORMAL, MINI_BOSS, BOSS, BLACK_HOLE, DAILY_CHALLENGE = range(5)

# Title, the ten levels, the black hole, and the daily challenge: place, kind, stars. Places count from the map's middle.
PAGES = [
    ("Violet Reach", [(-265, -330), (-100, -290), (70, -335), (245, -265), (150, -95), (-50, -120), (-240, -60), (-260, 95), (-105, 150), (95, 205)],
     (280, 60), ((268, 240), 0, 9)),
    ("Ringfall", [(120, -335), (-50, -310), (-220, -335), (-270, -180), (-100, -70), (90, -150), (255, -90), (265, 65), (110, 100), (-70, 210)],
     (285, -290), ((-280, 60), 1, 24)),
    ("Frozen Drift", [(-270, 210), (-215, 70), (-280, -70), (-240, -230), (-60, -295), (130, -335), (270, -230), (150, -110), (-20, -30), (130, 190)],
     (290, 40), ((-44, 240), 2, 42)),
    ("The Tidal Deep", [(-110, -340), (70, -320), (250, -290), (270, -130), (220, 100), (80, 250), (-75, 250), (-265, 170), (-260, 0), (-20, -70)],
     (-280, -260), ((-170, -167), 3, 60)),
    ("Cinder Belt", [(260, -335), (90, -300), (-80, -340), (-250, -275), (-170, -85), (30, -120), (210, -100), (270, 50), (110, 110), (-90, 200)],
     (-280, 100), ((250, 240), 0, 80)),
    ("Foundry of Suns", [(110, 250), (-60, 225), (-225, 210), (-275, 70), (-90, 10), (110, 50), (265, -20), (250, -185), (110, -310), (-130, -255)],
     (285, 190), ((-262, -100), 1, 100)),
    ("Shattered Veil", [(0, -345), (-180, -315), (-275, -190), (-110, -140), (110, -170), (270, -60), (130, 30), (-60, 30), (-245, 85), (-40, 225)],
     (240, 220), None),
    ("The Last Eclipse", [(-270, -30), (-260, -190), (-130, -300), (50, -335), (230, -220), (275, -20), (130, 15), (30, -110), (-100, -10), (0, 200)],
     (-275, 150), None),
]

# What a level's first win brings beside gold and gems. The lessons of the play dialog and the hangar need the early ones:
# no item drops before level 5, and the hangar's lesson after level 4 begins only with one to upgrade and equip.
EXTRAS = {2: [("Energy", 10)], 3: [("KeyRare", 1), ("RecipeWeapon", 2)], 4: [("Power", 3), ("CommonItemWeaponRandom", 1)],
          5: [("ship_2", 1)], 6: [("Super", 2)], 7: [("Shield", 2)], 9: [("Bomb", 2)], 10: [("ship_3", 1), ("KeyMyth", 1)]}
# Nothing else gives a wing.
EXTRAS |= {level: [(wing, 1), ("KeyRare", 1)]
           for level, wing in {15: "WingFreezeEnemy", 35: "WingBuffShield", 55: "WingHeal", 75: "WingEvil"}.items()}
BY_PLACE_ON_PAGE = {2: [("Power", 1)], 3: [("RecipeWeapon", 2)], 4: [("Super", 1)], 5: [("KeyRare", 1)], 6: [("Energy", 10)],
                    7: [("RecipeArmor", 2)], 8: [("SpinTicket", 1)], 9: [("Bomb", 1)], 0: [("KeyMyth", 1)]}


def point(place, kind):
    return {"xPos": place[0], "yPos": place[1], "LevelType": kind}


def page(slide, title, levels, hole, challenge):
    kinds = [NORMAL] * 4 + [MINI_BOSS] + [NORMAL] * 4 + [BOSS]
    return {"ChapterName": title, "StartLevel": 10 * slide + 1, "Points": [point(*one) for one in zip(levels, kinds)],
            "BlackHolePoint": point(hole, BLACK_HOLE),
            "dailyChallenge": challenge and {"DailyChallengePoint": point(challenge[0], DAILY_CHALLENGE),
                                             "dailyChallengeType": challenge[1], "starRequire": challenge[2]}}


def rewards(*entries):
    return [{"rewardItem": item, "amount": amount} for item, amount in entries]


def stones(level):
    """For ship 2 in the first world, then for ship 3: without them none gets beyond level 4. The stages' strength counts on them."""
    if level < 5 or level == 20:
        return []
    return [("Stone2", 1) if level < 20 else ("Stone3", 4 if level == 21 else 3 if level > 50 and level % 2 else 2)]


def first_win(level):
    times = 2 if level % 5 == 0 else 1
    gold = (500 + 150 * (level - 1) + 5 * (level - 1) ** 2) // 50 * 50
    return rewards(("Gold", gold * times), ("Gem", (5 + level // 10) * times), *EXTRAS.get(level, BY_PLACE_ON_PAGE.get(level % 10, [])),
                   *stones(level))


def star_chests(slide):
    size = slide + 1
    return {"rewardNormal": rewards(("Gold", 2000 * size), ("Gem", 15 + 5 * size), ("Energy", 15)),
            "rewardHard": rewards(("Gold", 4000 * size), ("Gem", 30 + 10 * size), ("RecipeRandom", 2 + size), ("KeyRare", 1)),
            "rewardCrazy": rewards(("Gold", 8000 * size), ("Gem", 60 + 20 * size), ("StoneRandom", 2 + size), ("KeyMyth", 1))}


BOSSES, HEROIC_STAGES = 16, 45


def boss_first_wins(boss):
    """One reward for each difficulty."""
    return rewards(("Gem", 15 + 5 * boss), ("RecipeRandom", 2 + boss // 2), ("KeyRare" if boss < 8 else "KeyMyth", 1))


def boss_three_stars(boss):
    return rewards(("RareItemRandom" if boss < 4 else "EpicItemRandom" if boss < 12 else "MythItemRandom", 1))[0]


def heroic_row(stage):
    size = 1 + stage // 10
    extras = [("KeyRare", size), ("Gem", 10 * size), ("Power", 2 * size), ("RecipeRandom", 2 * size), ("Energy", 10)]
    prizes = [("KeyMyth", size), ("StoneRandom", 3 * size), ("RecipeRandom", 5 * size), ("KeyRare", size), ("Super", 3 * size)]
    prize = ("EpicItemRandom" if stage < 30 else "MythItemRandom", 1) if stage % 10 == 0 or stage == HEROIC_STAGES else prizes[stage % 5]
    return {"free": rewards(("Gold", 1250 + 250 * stage), extras[stage % 5]), "paid": rewards(("Gem", 45 + 5 * stage), prize)}


def heroic_map():
    """The columns zigzag into the depth. Only ships that are earned by playing are prescribed."""
    dice, columns, depth = random.Random(1), [], 0
    for index in range(HEROIC_STAGES):
        columns.append([round(dice.uniform(1.1, 1.9) * (1 if index % 2 else -1), 2), round(depth, 2)])
        depth += dice.uniform(4.5, 6)
    ships = {str(stage): 0 if stage in (2, 4, 7) else 2 if stage > 7 and stage % 3 else 1 for stage in range(1, HEROIC_STAGES + 1)}
    return {"class": "HeroicMap", "columns": columns, "shipRequire": ships}


def write(name, content):
    path = ROOT / "assets" / name
    path.parent.mkdir(exist_ok=True)
    path.write_text(json.dumps(content))


if __name__ == "__main__":
    write("maps/chapter.json", {str(10 * (slide // 2) + slide % 2 + 11): page(slide, *row) for slide, row in enumerate(PAGES)})
    write("config/RewardEndBonus/RewardEndBonus.json",
          {"class": "SO_RewardEndBonus", "rewardBonusAllLevel": [{"level": first_win(level)} for level in range(1, 81)]})
    write("config/ChestBonus/Chest10StarReward.json", {"class": "SO_RewardByMode", "rewardByLevel": [star_chests(slide) for slide in range(8)]})
    for name, row in (("RewardEndBonusBossMode", lambda boss: rewards(("Gold", 400 + 200 * boss))), ("RewardBossModeMode", boss_first_wins)):
        write(f"config/RewardEndBonus/{name}.json", {"class": "SO_RewardEndBonus", "rewardBonusAllLevel": [{"level": row(boss)} for boss in range(BOSSES)]})
    write("config/RewardEndBonus/RewardBossThreeStar.json", {"class": "SO_ListReward", "listReward": [boss_three_stars(boss) for boss in range(BOSSES)]})
    write("config/Heroic/HeroicReward.json", {"class": "SO_HeroicReward", "rewards": [heroic_row(stage) for stage in range(1, HEROIC_STAGES + 1)]})
    write("config/Heroic/HeroicMap.json", heroic_map())
    subprocess.run([ROOT / "tools/format_json.py"], check=True)
