"""Which traps the chapter's levels have. Each level has a few kinds of its own, and none in a boss's minute."""
from ideas import Strength
from traps import *

# A choice, from the minute's damage and the hit points of a light enemy.
CHOICES = {
    "rocks": lambda damage, hp: meteorites(6, round(hp * 1.5), damage),
    "slanting rocks": lambda damage, hp: meteorites(9, round(hp * 1.5), damage, 2.6, 14, seed=5),
    "rockets": lambda damage, hp: rockets(3, damage),
    "slanting rockets": lambda damage, hp: rockets(4, damage, -14, width=5.4),
    "lasers": lambda damage, hp: lasers(2, damage),
    "laser grid": lambda damage, hp: lasers(3, damage) + after(2.2, lasers(2, damage, heading=75)),
    "oil": lambda damage, hp: oil(2, damage),
    "mines": lambda damage, hp: emps(damage=damage),
    "crystals": lambda damage, hp: crystals(2, round(damage * 0.6), RING),
    "aiming crystals": lambda damage, hp: crystals(2, round(damage * 0.6), FAN),
    "star fall": lambda damage, hp: star_fall(damage=round(damage * 0.7)),
    "chains": lambda damage, hp: chains(2, damage, turns=QUARTERS),
    "pulsing chains": lambda damage, hp: chains(2, damage, TRIANGLE, STRIDE, BREATHE, SPIN),
    "hive": lambda damage, hp: hives(1, hp * 2, round(damage * 0.5), fires=SIDE_BY_SIDE),
    "hostile hornet": lambda damage, hp: hostile(HORNET, round(damage * 0.6), 5),
    "hostile bulwark": lambda damage, hp: hostile(BULWARK, damage, 10, 2),
    "hostile lancet": lambda damage, hp: hostile(LANCET, round(damage * 0.7), 10, 2),
}
# By level: the minutes that have one.
PLANS = [
    {1: "rocks", 3: "rockets", 6: "slanting rocks", 7: "crystals", 8: "chains", 10: "slanting rockets", 11: "hostile hornet", 13: "rocks"},
    {1: "lasers", 3: "oil", 6: "hive", 7: "laser grid", 8: "mines", 10: "oil", 11: "hostile bulwark", 13: "laser grid"},
    {1: "rockets", 2: "star fall", 5: "aiming crystals", 6: "pulsing chains", 7: "slanting rocks", 10: "star fall", 11: "slanting rockets", 12: "hostile lancet", 13: "crystals"},
]
# By level: the groups that hard and crazy trials add in the third, eighth and thirteenth minute.
BARRAGES = [(METEORITE, ROCKET), (LASER_STRIKE, CRYSTAL_OIL, EMP), (STAR_FALL, CRYSTAL_BULLETS, ROCKET)]


def lay(turns, now):
    """Into the last turn of the minute `now`, once its enemies have come in. Barrages go into the first."""
    if choice := PLANS[now.level].get(now.minute):
        trapped(turns[-1], after(0.8, CHOICES[choice](Strength.damage(), Strength.hp(1))))
    if now.minute % 5 == 2:
        trapped(turns[0], barrage(BARRAGES[now.level], (0, 1, 2), Strength.damage(), Strength.hp(1.5), pause=8))
