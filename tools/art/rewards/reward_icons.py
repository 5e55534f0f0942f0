#!/usr/bin/env python3
"""An icon for every kind of reward, 96 units, named like its RewardItem: rewards/KeyMyth. The drones' are made by
drone_art.py, the wings' with the wings themselves."""
from icons import BLUE, CYAN, DARK, GOLD, GREEN, ORANGE, PURPLE, RED, SHARD, STEEL, SURF, bar, disc, planet
from pen import Drawing, Tone, flipped, mirrored, mix, ring
from ships import SHIPS, parts_of
from token_art import SIZE, Group, Token, craft, letters, moved, tone_of

LIME = Tone("#F6FFD0", "#B8F23C", "#3E7A0A", "#FFFFFF")
IRON = Tone("#D8E0FF", "#5A66A0", "#141A40", "#FF8A3C")
PINK, SNOW = tone_of("#FF6FC8"), Tone("#FFFFFF", "#EEF4FF", "#8E9CD0", "#FFFFFF")
SHIP_ORDER = ["azure", "falcon", "comet", "lancer", "nova", "titan", "phantom", "aurora"]

BOLT = [(7, -28), (-17, 5), (-3, 5), (-8, 28), (17, -7), (3, -7)]
SHIELD = mirrored([(0, -27, 3), (22, -19, 5), (21, 6, 10), (0, 27, 4)])
HEART = "M0 25C-34 2 -26 -23 -11 -23C-4 -23 0 -17 0 -14C0 -17 4 -23 11 -23C26 -23 34 2 0 25Z"
CROSS = [(-3, -9), (3, -9), (3, -3), (9, -3), (9, 3), (3, 3), (3, 9), (-3, 9), (-3, 3), (-9, 3), (-9, -3), (-3, -3)]


def cog(teeth, inner, outer):
    step = 360 / teeth
    return [moved([(0, -r, 1.2)], turn=(n + share) * step)[0] for n in range(teeth)
            for share, r in ((-0.3, inner), (-0.18, outer), (0.18, outer), (0.3, inner))]


def ship(drawing, number):
    design = SHIPS[SHIP_ORDER[number - 1]]
    craft(drawing, design["tone"], [(rows, side) for _, rows, side in parts_of(design)])


def coin(i, x, y, r, tone, sign=None):
    with Group(i, x, y, r / 25):
        i.piece(disc(0, 0, 25), tone)
        i.path(disc(0, 0, 18.5), i.linear([mix(tone.body, tone.deep, 0.5), mix(tone.body, tone.light, 0.25)]),
               stroke=tone.deep, stroke_width=1.1)
        if sign:
            i.plate(sign, tone, 1.1, 0.45, 1.2)
    return i


def stacks(i):
    for x, top in ((-13, 4), (10, 6)):
        for level in range(top):
            y = 19 - level * 6.6
            i.piece(f"M{x - 14} {y}A14 5.5 0 0 1 {x + 14} {y}v4A14 5.5 0 0 1 {x - 14} {y + 4}Z", light=-0.1)
            i.add(f'<ellipse cx="{x}" cy="{y:.1f}" rx="13" ry="4.7" fill="#FFE27A" stroke="#FFF6C8" stroke-width="0.7"/>')
    return i


def chapter_money():
    i = stacks(Token("ChapterGold", SURF).halo(GOLD.body, 0.5))
    with Group(i, -6, 10, 0.72):
        i.piece(ring(6, 28), radius=4).path(disc(0, 0, 18.5), i.linear(["#FFE27A", "#E09A1C"]), stroke="#8A4E08", stroke_width=1.2)
        planet(i, 0, 0, 8)
    i.shine(-16, -2, 6).shine(19, -18, 5).done()
    i = Token("ChapterGem", SURF).halo()
    for x, y, scale, turn in ((-15, 9, 0.6, -24), (15, 9, 0.6, 24), (0, 0, 0.98, 0)):
        with Group(i, x, y, scale, turn):
            i.crystal(SHARD)
    i.shine(-7, -13, 7).shine(17, 13, 4).done()
    i = Token("ChapterEnergy", SURF).halo().piece(disc(0, 0, 25), light=-0.35)
    i.path(disc(0, 0, 19.5), DARK, opacity=0.82)
    i.piece(moved(BOLT, scale=1.04), light=0.45, radius=1.5).shine(-2, -9, 6).done()


def currencies():
    chapter_money()
    i = stacks(Token("Gold", GOLD).halo(alpha=0.5))
    coin(i, -6, 11, 17, GOLD, ring(5, 13.5, 0, 6.4)).shine(-16, 1, 6).shine(19, -18, 5).done()

    i = Token("Gem", PURPLE).halo().piece([(-15, -21), (15, -21), (28, -6), (0, 27), (-28, -6)], radius=1.2)
    for points, light in (([(-15, -21), (0, -21), (-10, -6), (-28, -6)], 0.55), ([(0, -21), (15, -21), (28, -6), (10, -6)], 0.15),
                          ([(0, -21), (10, -6), (-10, -6)], 0.8), ([(-10, -6), (10, -6), (0, 27)], 0.15),
                          ([(10, -6), (28, -6), (0, 27)], -0.55), ([(-28, -6), (-10, -6), (0, 27)], -0.15)):
        i.facet(points, light)
    i.shine(-13, -14, 8).shine(17, 13, 4).done()

    Token("Energy", LIME).halo().piece(moved(BOLT, scale=1.04), radius=1.5).shine(-2, -9, 6).done()
    i = Token("Health", RED).halo().piece(HEART)
    i.path(moved(CROSS, 0, -1, 1.1), "#FFFFFF")
    i.shine(-16, -14, 5).done()
    i = Token("Exp", BLUE).halo().piece(ring(6, 29, 30), radius=3).piece(ring(6, 22, 30), light=-0.5)
    letters(i, "XP", 0, 0, 1.45)
    i.done()
    swords = [(0, -15), (4, -4), (15, 0), (4, 4), (0, 15), (-4, 4), (-15, 0), (-4, -4)]
    i = Token("ChallengeCoin", CYAN).halo(alpha=0.5).piece(ring(8, 29, 22.5), BLUE, radius=3)
    coin(i, 0, 0, 22, CYAN, swords).shine(-14, -15, 6).done()
    i = Token("BP_POINT", GOLD).piece([(-15, 6), (-19, 29), (-9, 24), (-2, 29), (0, 8)], RED).piece([(15, 6), (19, 29), (9, 24), (2, 29), (0, 8)], RED, -0.2)
    i.piece(moved(ring(12, 23, 0, 19), 0, -6), radius=1.5).piece(disc(0, -6, 14.5), BLUE, -0.3).piece(moved(ring(5, 11, 0, 5), 0, -6), light=0.4, radius=1).done()

    i = Token("TalentCore", CYAN).halo()
    for turn in (0, 60, 120):
        with Group(i, turn=turn):
            i.line("M-27 0A27 10.5 0 0 1 27 0A27 10.5 0 0 1 -27 0", DARK, 5.5).line("M-27 0A27 10.5 0 0 1 27 0A27 10.5 0 0 1 -27 0", "#BFF6FF", 2.6)
    for x, y in ring(3, 27, 90):
        i.piece(disc(x, y, 3.4), GOLD, 0.3)
    i.piece(disc(0, 0, 11)).core(0, 0, 7, "#6FF3FF")
    i.done()
    i = Token("ChaosCore", tone_of("#7A2CC9")).halo("#FF4FD8", 1)
    for turn in range(0, 360, 60):
        i.piece(moved([(-7, -14), (3, -30, 0.5), (9, -12)], turn=turn), PINK, -0.2)
    i.piece(disc(0, 0, 18), light=-0.5).line("M-15 -5L-7 -2L-4 -12M14 -8L7 -1L13 7M-8 14L-2 7L4 15", "#FF9BEA", 1.6).core(0, 0, 5.5, "#FF4FD8")
    i.done()


# Each level has a cut and a colour of its own.
STONES = [("#9FB4D8", [(-8, -19), (12, -16), (21, 3), (10, 19), (-14, 18), (-21, -2)]),
          ("#52E08C", [(0, -23), (25, 20), (-25, 20)]),
          ("#4FB4FF", [(0, -27), (20, 0), (0, 27), (-20, 0)]),
          ("#3FE6DA", [(-9, -24), (9, -24), (17, -15), (17, 15), (9, 24), (-9, 24), (-17, 15), (-17, -15)]),
          ("#FFD23C", ring(5, 26)),
          ("#FF8A3C", ring(6, 26, 30)),
          ("#FF4F5E", [(0, -28), (12, -10), (20, 8), (12, 23), (0, 27), (-12, 23), (-20, 8), (-12, -10)]),
          ("#B06BFF", ring(4, 29, 0, 14)),
          ("#FF7AD0", ring(6, 28, 0, 17)),
          ("#DDEBFF", ring(8, 29, 0, 19))]


def stones():
    for number, (color, outline) in enumerate(STONES, 1):
        i = Token(f"Stone{number}", tone_of(color)).halo()
        with Group(i, -2, 2):
            i.crystal(outline).shine(-7, -7, 6)
        i.mark(str(number)).done()
    i = Token("StoneRandom", IRON).halo("#B06BFF")
    for (color, outline), x, y in ((STONES[2], -4, -11), (STONES[6], 14, 11), (STONES[1], -13, 12)):
        with Group(i, x, y, 0.66):
            i.crystal(outline, tone_of(color))
    i.mark("?").done()


def boosters():
    def capsule(name, tone):
        i = Token(name, tone).halo().piece(disc(0, 0, 28), STEEL)
        i.path(disc(0, 0, 23.5), i.radial([mix(tone.body, tone.deep, 0.3), mix(tone.deep, DARK, 0.5)]), stroke=tone.body, stroke_width=2.0)
        return i

    arrow = [(0, -19), (16, -2), (7.5, -2), (7.5, 6), (-7.5, 6), (-7.5, -2), (-16, -2)]
    capsule("Power", GREEN).piece(arrow, light=0.3).piece(bar(0, 13, 15, 6, 0, 1), light=0.2).done()
    capsule("Super", GOLD).piece(ring(5, 20, 0, 9.5), light=0.3).shine(-4, -7, 5).done()
    i = capsule("Bomb", RED).line("M6 -8Q9 -17 15 -14", "#FFD24A", 2.6).piece(bar(5, -6, 9, 7, 40), STEEL).piece(disc(-2.5, 4, 13), IRON, -0.2)
    i.glow(15, -14, 9, "#FFB04A", 1)
    i.shine(15, -14, 6).shine(-7, -1, 3.5).done()
    capsule("Shield", BLUE).piece(moved(SHIELD, 0, 1, 0.7), light=0.3).piece(moved(SHIELD, 0, 1, 0.38), CYAN, 0.5).done()
    i = capsule("ShipDamage", ORANGE)
    for x, y in ((-10, 4), (10, 4), (0, -2)):
        i.piece(moved(mirrored([(0, -16, 2), (4.4, -7, 4), (4.4, 11, 1)]), x, y), light=0.3).line(f"M{x - 3.4} {y + 6}h6.8", "#9A3210", 1.4)
    i.done()
    i = capsule("RandomBooster", PURPLE)
    letters(i, "?", 0, 0, 2.3)
    i.done()


def tickets():
    stub = [(-29, -19), (29, -19), (29, -6, 1), (24, 0, 3), (29, 6, 1), (29, 19), (-29, 19), (-29, 6, 1), (-24, 0, 3), (-29, -6, 1)]

    def ticket(name, tone):
        i = Token(name, tone)
        with Group(i, 0, 2, 0.96, -12):
            i.piece(stub).path(bar(0, 0, 42, 30, 0, 3), mix(tone.deep, DARK, 0.45), stroke=tone.light, stroke_width=0.8, stroke_dasharray="2 1.6")
        return i

    for number, (color, _) in enumerate(STONES, 1):
        i = ticket(f"Ticket{number}", tone_of(color))
        with Group(i, -1, 2, 0.43, -12):
            if number <= len(SHIP_ORDER):
                ship(i, number)
            else:
                i.piece(mirrored([(0, -36), (9, -8), (36, 22), (9, 18), (0, 30)]), STEEL, 0.2)
        i.mark(str(number)).done()
    for name, tone, colors in (("SpinTicket", ORANGE, ["#FF5A6A", "#FFE9B0", "#4FB4FF", "#FFE9B0"]),
                               ("MythSpinTicket", PURPLE, ["#FF6FC8", "#35207A", "#6FF3FF", "#35207A"])):
        i = ticket(name, tone).piece(disc(0, 1, 20), GOLD)
        for n in range(8):
            (ax, ay), (bx, by) = moved([(0, -16.5)], 0, 1, turn=n * 45)[0], moved([(0, -16.5)], 0, 1, turn=n * 45 + 45)[0]
            i.path(f"M0 1L{ax:.2f} {ay:.2f}A16.5 16.5 0 0 1 {bx:.2f} {by:.2f}Z", colors[n % 4], stroke=DARK, stroke_width=0.6)
        i.piece(disc(0, 1, 4), GOLD, 0.3).piece([(-5, -25), (5, -25), (0, -13)], RED, 0.2, 1)
        if tone is PURPLE:
            i.shine(-23, -17, 7).shine(23, 20, 6)
        i.done()


def feathers(i, tone, count=4):
    for turn in (list, flipped):
        for n in reversed(range(count)):
            length = 31 - n * 4.6
            i.piece(turn(moved([(0, -3), (length * 0.6, -6.4, 6), (length, -3, 0.6), (length * 0.6, 3.6, 6), (0, 3)], 3, 4, turn=-46 + n * 27)), tone, 0.3 - n * 0.17)


def emblem(i, kind, tone):
    """The sign of a type of equipment, some 50 units wide."""
    if kind == "Weapon":
        with Group(i, turn=45):
            for x in (-6, 6):
                i.piece(bar(x, -10, 7, 32, 0, 1), tone, 0.2).piece(bar(x, -24, 10, 6, 0, 1), tone, 0.5)
            i.piece(mirrored([(0, -2), (13, -2), (15, 16), (8, 25)]), tone).dark(disc(0, 11, 4.6))
    elif kind == "Armor":
        i.piece(moved(SHIELD, scale=0.94), tone).piece(moved(SHIELD, scale=0.52), tone, -0.5)
    elif kind == "Chip":
        for at in (-10, 0, 10):
            i.piece(bar(at, 0, 4.6, 50, 0, 1), tone, 0.4).piece(bar(0, at, 50, 4.6, 0, 1), tone, 0.4)
        i.piece(bar(0, 0, 35, 35, 0, 4), tone).dark(bar(0, 0, 16, 16))
    elif kind == "Energy":
        i.piece(bar(0, -23, 12, 7), tone, 0.4).piece(bar(0, 2, 30, 46, 0, 5), tone).dark(moved(BOLT, 0, 2, 0.6), 0.5)
    else:
        feathers(i, tone, 3)
        i.piece(disc(0, 5, 6), tone, 0.4)


def recipes():
    for kind, color in (("Weapon", "#F2545E"), ("Armor", "#3F8CF2"), ("Chip", "#2FBF7A"), ("Energy", "#F2A32F"), ("Wing", "#A05CF2"), ("Random", "#6C7CB8")):
        tone = tone_of(color)
        i = Token(f"Recipe{kind}", tone).piece(bar(0, 0, 44, 48, 0, 1), light=-0.4)
        i.line("".join(f"M{at} -22V22M-20 {at}H20" for at in (-14, -7, 0, 7, 14)), tone.light, 0.5, 0.35)
        for y in (-24, 24):
            i.piece(bar(0, y, 56, 4, 0, 2), GOLD).piece(bar(0, y, 48, 9, 0, 4), light=0.4)
        if kind == "Random":
            letters(i, "?", 0, 0, 2.1)
        else:
            with Group(i, scale=0.66):
                emblem(i, kind, SNOW)
        i.done()


# The colours of the rarities, and how many studs each shows.
RARITIES = [("Common", "#9AA6C4"), ("Rare", "#52D05C"), ("Epic", "#4D95F0"), ("Myth", "#BE6BF7"), ("Unique", "#FFA82C"), ("Legendary", "#FF4F5E")]


def equipment():
    def crate(name, rank, kind=None):
        tone = tone_of(RARITIES[rank][1])
        i = Token(name, tone).halo(alpha=0.2 * rank)
        if rank >= 3:
            i.piece(ring(6, 31, 30, 22), GOLD if rank > 3 else tone, 0.3, 1)
        i.piece(ring(6, 29), radius=3).path(ring(6, 23.5), i.radial([mix(tone.body, tone.deep, 0.25), mix(tone.deep, DARK, 0.4)]))
        if kind:
            with Group(i, 0, -1, 0.66):
                emblem(i, kind, SNOW)
        else:
            letters(i, "?", 0, -1, 2.0)
        for n in range(rank):
            i.piece(moved(ring(4, 4.2), (n - (rank - 1) / 2) * 8, 23), GOLD, 0.4, 0.4)
        return i

    for rank, (rarity, _) in enumerate(RARITIES):
        crate(f"{rarity}ItemRandom", rank).done()
        for kind in ("Armor", "Chip", "Energy", "Weapon"):
            crate(f"{rarity}Item{kind}Random", rank, kind).done()
    i = Token("ImmortalItemRandom", tone_of("#18D8E0")).halo().piece(ring(12, 31, 0, 24), SNOW, 0.3, 0.6)  # only battles drop it
    i.piece(ring(6, 25), radius=3).path(ring(6, 20), i.radial(["#0E8A9A", "#06283C"]))
    letters(i, "?", 0, -1, 1.8)
    i.done()
    for name, tier, tone in (("MythItemRandomS", "S", tone_of("#DB16DD")), ("SS_MythItem", "SS", tone_of("#F58326")), ("SSS_MythItem", "SSS", tone_of("#9426F5"))):
        i, width = crate(name, 3), 8 + 9.5 * len(tier)
        i.piece(bar(-30 + width / 2, -21, width, 17, 0, 4), tone, -0.15)
        letters(i, tier, -30 + width / 2, -21, 0.92)
        i.done()


def things():
    for name, tone, jewel, bow in (("KeyRare", Tone("#FFFFFF", "#A8C4F0", "#34508E", "#FFFFFF"), GREEN, disc(0, -17, 14)),
                                   ("KeyMyth", GOLD, PURPLE, moved(ring(6, 18, 0, 12), 0, -17))):
        i = Token(name, tone).halo(jewel.body)
        with Group(i, 1, -1, 1, -42):
            i.piece(bar(7, 27, 13, 6)).piece(bar(6, 18, 10, 6)).piece(bar(0, 12, 7.5, 42, 0, 3), light=0.2).piece(bar(0, 1, 14, 4.6)).piece(bow, light=0.1)
            with Group(i, 0, -17):
                i.crystal(ring(6, 8.4), jewel)
        i.shine(-17, -21, 5).done()
    i = Token("ChestRandom", ORANGE).piece(bar(-1, 14, 50, 26, 0, 3)).piece(moved([(-25, -4), (-25, -14, 10), (-14, -23, 6), (14, -23, 6), (25, -14, 10), (25, -4)], -1, 4), light=0.25)
    i.piece(bar(-16, 4, 6, 45, 0, 1), GOLD).piece(bar(14, 4, 6, 45, 0, 1), GOLD).piece(bar(-1, 1, 53, 5, 0, 1), GOLD).piece(bar(-1, 5, 12, 15), GOLD, 0.3).dark(disc(-1, 5, 2.8)).mark("?", PURPLE).done()
    i = Token("HandOfMidas", GOLD).halo().piece(bar(-17, 6, 8.5, 24, -36, 4))
    for x, top in ((-8, -22), (0.5, -27), (9, -24), (17, -16)):
        i.piece(bar(x, top + 16, 8, 32, x / 3, 4), light=0.15)
    i.piece([(-13, -2), (20, -2), (19, 14, 8), (13, 22), (-7, 22), (-13, 14, 8)]).piece(bar(3, 25, 26, 7), RED).shine(3, 8, 8).shine(-22, -16, 6).done()

    i = Token("RepairTool", STEEL)
    with Group(i, turn=-45):
        i.piece([(-2, 4), (-2, -21), (-3.6, -24), (-2, -32), (2, -32), (3.6, -24), (2, -21), (2, 4)], light=0.3, radius=0.6).piece(bar(0, 18, 11, 28, 0, 5), ORANGE)
    with Group(i, turn=45):
        i.piece([(-4.5, 32, 4), (-4.5, -9), (-13, -16, 6), (-12, -28, 3), (-5, -32, 1), (-5, -20), (5, -20), (5, -32, 1), (12, -28, 3), (13, -16, 6), (4.5, -9), (4.5, 32, 4)], light=0.15).dark(disc(0, 26, 2))
    i.done()
    i = Token("D_Gear", STEEL).halo("#FFB04A", 0.6).piece(moved(cog(7, 10, 14.5), 16, 15), ORANGE).dark(disc(16, 15, 4))
    i.piece(moved(cog(9, 18.5, 24), -6, -6)).piece(disc(-6, -6, 12), IRON).core(-6, -6, 5.5, "#FFB04A")
    i.done()
    i = Token("Zarn_Food", PINK).halo().piece("M0 -14C-6 -26 -15 -27 -20 -24C-17 -15 -8 -12 0 -14Z", GREEN).piece("M0 -14C4 -28 13 -30 19 -28C18 -18 9 -12 0 -14Z", LIME)
    i.piece("M0 -15C26 -24 31 12 0 28C-31 12 -26 -24 0 -15Z")
    for x, y in ((-11, -3), (1, -5), (12, -2), (-5, 7), (7, 8), (0, 17)):
        i.core(x, y, 1.9, "#B8F23C")
    i.done()
    for name in ("ReviveItem", "ReviveItemUI"):
        i = Token(name, RED).halo("#FFD24A")
        feathers(i, SNOW)
        with Group(i, 0, 7, 0.62):
            i.piece(HEART).line("M-19 -2H-9L-4 -12L3 9L8 -2H19", "#FFFFFF", 3.4)
        i.line("M-10 -19A10 3.6 0 0 1 10 -19A10 3.6 0 0 1 -10 -19", "#FFE27A", 2.8).done()

    i = Token("PumpkinCoin", ORANGE).halo(alpha=0.5).piece([(-3, -16), (-2, -27), (7, -28), (4, -16)], GREEN)
    for x, rx, light in ((-12, 16, -0.2), (12, 16, -0.2), (0, 14, 0.05)):
        i.piece(f"M{x - rx} 4A{rx} 22 0 0 1 {x + rx} 4A{rx} 22 0 0 1 {x - rx} 4Z", light=light)
    for shape in ([(-17, 1), (-11, -8), (-5, 1)], [(17, 1), (11, -8), (5, 1)], mirrored([(0, 13), (4, 9), (8, 13), (18, 7), (10, 20), (4, 17), (0, 21)])):
        i.path([(*p, 0.3) for p in shape], "#FFF2A0", stroke="#5A1A08", stroke_width=1.6, stroke_linejoin="round")
    i.done()
    i = Token("NoelSock", RED).piece([(-4, -16), (20, -16), (20, 12, 12), (-6, 29, 10), (-23, 26, 9), (-22, 10, 9), (-4, 2, 4)])
    i.line("M-2 -5H18M-1 4L17 8", "#FFFFFF", 3).piece("M-14 8C-28 12 -25 30 -8 27Z", GREEN).piece(bar(8, -20, 31, 14, 0, 6), SNOW).shine(-17, -14, 6).done()
    i = Token("DronePart", STEEL).halo("#FFB04A", 0.6).line("M8 12Q20 14 21 25", "#FF5A6A", 2.4).line("M10 4Q25 2 28 12", "#6FF3FF", 2.4)
    i.piece([(-8, -8), (-27, -22), (-29, 4), (-18, 18), (-8, 10)], light=-0.25).piece([(-16, -10, 8), (0, -21, 8), (14, -14, 0), (8, -6, 0), (16, 0, 0), (7, 7, 0), (11, 17, 0), (-4, 19, 8), (-17, 9, 8)], light=0.2)
    i.dark(disc(-3, -1, 8)).core(-3, -1, 4.6, "#FFB04A")
    i.shine(22, -12, 6).done()


def ships():
    for number in range(1, len(SHIP_ORDER) + 1):
        picture = Drawing(SIZE)
        ship(picture, number)
        picture.write(f"rewards/ship_{number}")


if __name__ == "__main__":
    for family in (currencies, stones, boosters, tickets, recipes, equipment, things, ships):
        family()
