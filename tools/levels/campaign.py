#!/usr/bin/env python3
"""The stages of the wave modes: the tutorial, the campaign's eighty, the try-out, heroic stages and map challenges.

Watch one with ./play --scene TestStage --level N. Their names stand in assets/config/chapters/campaign.json.
"""
import captains
import specials
import traps
from waves import (ENEMIES, aimed, boss_turn, circle, dive, fan, formation, grid, hook, patrol, roam, row, spiral, stage, timed, turn, vee,
                   warped)

STAGES, HEROIC_STAGES, CHALLENGES = 80, 45, 6
RED_FALCON, LYCARUS = 1, 12


def strength(number):
    """A light enemy's hit points and damage in that stage."""
    return 30 + 8 * number, 12 + 2 * number


def waves(number):
    hp, damage = strength(number)
    first, second = ENEMIES[number % len(ENEMIES)], ENEMIES[(number * 5 + 3) % len(ENEMIES)]
    how = {"hp": hp, "damage": damage, "drops": 8}
    sway = patrol((0.6, 0), (-0.6, 0))
    special = specials.KINDS[number % len(specials.KINDS)][2]
    captain = captains.KINDS[number % len(captains.KINDS)][2]
    return [turn(formation(first, vee(7, 3.6), way=hook(-1), then=sway, start=0.5, **how)),
            turn(formation(second, grid(5, 2, 4.4), way=dive(), then=sway, fire=aimed(every=5), start=0.5, **how)),
            traps.trapped(turn(formation([first, second], circle(10, 3), way=spiral(1), then=roam(), start=0.5, **how)),
                          traps.meteorites(4, hp, damage)),
            turn(formation(first, row(6, 2.2), way=hook(1), then=sway, fire=fan(every=5), **how), special=[special((0, 4.2), hp=hp * 8, damage=damage)]),
            warped(turn(special=[captain((0, 3.8), hp=hp * 25, damage=damage)], warns=True))]


def boss(place, number):
    hp, damage = strength(number)
    return boss_turn(place, hp * 70, damage)


def main():
    stage("tutorial", waves(0)[:2] + [boss(LYCARUS, 0)])
    stage("try_out", waves(3)[:2] + [boss(RED_FALCON, 3)])
    for number in range(1, STAGES + 1):
        stage(number, waves(number) + ([boss(number // 5, number)] if number % 5 == 0 else []))
    for number in range(1, HEROIC_STAGES + 1):
        stage(f"heroic/{number}", [timed(one, 20) for one in waves(number + 10)])
    for page in range(1, CHALLENGES + 1):
        stage(f"challenge/{page}", waves(page * 10))


if __name__ == "__main__":
    main()
