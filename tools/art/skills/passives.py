"""The icons of the ten passive skills."""
from pen import GOLDEN, Tone, flipped, mirrored, ring
from skills.badge import ICE, MINT, STEEL, badge

ROSE = Tone("#FFE0E6", "#FF5A7A", "#5A0B24", "#FFFFFF")


def power_cell(d):
    d.plate([(-9, -39), (9, -39), (9, -30), (-9, -30)], STEEL)
    d.plate([(-22, -31), (22, -31), (22, 37), (-22, 37)], STEEL, light=-0.55, radius=6)
    d.lamp([(6, -24), (-13, 7), (-2, 7), (-6, 30), (13, -3), (2, -3)], "#FFD24A")


def vital_suit(d):
    d.plate("M0 35C-52 0 -36 -44 0 -19C36 -44 52 0 0 35Z", ROSE)
    d.path("M-27 -1H-12L-6 -12L3 13L9 -1H27", stroke="#FFFFFF", stroke_width=4, stroke_linejoin="round", stroke_linecap="round")


def alloy_plating(d):
    outline = mirrored([(0, -38), (31, -26), (29, 10, 14), (0, 39)])
    d.plate(outline, STEEL)
    d.plate([(p[0] * 0.58, p[1] * 0.58) for p in outline], ICE)


def targeting_lens(d):
    d.band(27, 6, STEEL)
    d.path("M0 -41V-15M0 41V15M-41 0H-15M41 0H15", stroke="#FFFFFF", stroke_width=5, stroke_linecap="round")
    d.core(0, 0, 7, "#FF5A7A")


def overclock(d):
    d.plate(mirrored([(0, -30), (21, -30), (18, -12, 9), (4, 0), (18, 12, 9), (21, 30), (0, 30)]), ICE, light=-0.3)
    d.lamp([(0, 7), (15, 27), (-15, 27)], "#FFD24A")
    for y in (-37, 29):
        d.plate([(-27, y), (27, y), (27, y + 8), (-27, y + 8)], STEEL)


def field_amplifier(d):
    for turn in range(45, 360, 90):
        d.add(f'<g transform="rotate({turn})">')
        d.plate(mirrored([(0, -45), (14, -28), (5, -28), (5, -17), (0, -17)]), MINT, 1.1, radius=1)
        d.add("</g>")
    d.core(0, 0, 9, "#6FF3FF")


def accelerator(d):
    for i, x in enumerate((-35, -14, 7)):
        d.plate([(x, -26), (x + 13, -26), (x + 33, 0), (x + 13, 26), (x, 26), (x + 19, 0)], ICE, light=0.3 * i - 0.3)


def capacitor(d):
    d.plate([(-8, -42), (8, -42), (8, -28), (-8, -28)], STEEL)
    d.add('<g transform="translate(0 5)">')
    d.band(30, 6, STEEL)
    d.lamp("M0 0V-22A22 22 0 1 1 -21 7Z", "#6FF3FF")
    d.add("</g>")


def nanobots(d):
    arm = [(0, -33), (11, -33), (11, -11), (33, -11), (33, 11), (11, 11), (11, 33), (0, 33)]
    d.plate(mirrored(arm), MINT, radius=4)
    for x, y in ring(4, 36, 45):
        d.core(x, y, 3.4, "#B8FFDA")


def scavenger(d):
    pole = [(12, -30), (31, -30), (31, -14), (12, -14)]
    d.plate("M-31 -16V6A31 31 0 0 0 31 6V-16H12V6A12 12 0 0 1 -12 6V-16Z", ROSE)
    for side in (pole, flipped(pole)):
        d.plate(side, STEEL)
    d.add('<g transform="translate(0 -27)">')
    d.plate(ring(4, 15, 0, 6), GOLDEN, 0.8, radius=0.5)
    d.add("</g>")


def main():
    for draw in (power_cell, vital_suit, alloy_plating, targeting_lens, overclock, field_amplifier, accelerator, capacitor, nanobots, scavenger):
        d = badge("passive")
        draw(d)
        d.write("skill_icons/" + draw.__name__.title().replace("_", ""))


if __name__ == "__main__":
    main()
