"""The elemental cards: their icons, the fan in the character's hand, and the four kinds. Even fire burns blue."""
from pen import Drawing, mix, ring, smooth
from skills.badge import badge

# Each kind's colour and emblem.
KINDS = {
    "regular": ("#8FF6FF", smooth(ring(4, 12, 0, 4.5), 0.5)),
    "electric": ("#6CFFD0", smooth([(4, -14), (-7, 2), (-1, 2), (-4, 14), (7, -3), (1, -3)], 0.3)),
    "ice": ("#BFE4FF", smooth(ring(6, 11.5, 0, 3.6), 0.3)),
    "fire": ("#7C8CFF", "M1 -14Q2 -6 6 -2Q11 5 5 10Q0 14 -5 10Q-11 4 -5 -4Q-4 1 -2 0Q-5 -8 1 -14Z"),
}
FACE = smooth([(-14, -21), (14, -21), (14, 21), (-14, 21)], 4)


def card(d, kind, evolved, alpha):
    color, emblem = KINDS[kind]
    ground = "#7A35D8" if evolved else mix(color, "#1B3AA0", 0.6)
    d.aura(FACE, "#A78BFF" if evolved else color, 3.5, 0.7)
    d.path(FACE, d.linear([ground, mix(ground, "#080818", 0.6)]), opacity=alpha)
    d.path(FACE, stroke=mix(color, "#FFFFFF", 0.45), stroke_width=2)
    d.lamp(emblem, color, 2)


def fan(d, kinds, evolved, step, scale, drop):
    for i, kind in sorted(enumerate(kinds), key=lambda one: -abs(one[0] - (len(kinds) - 1) / 2)):
        d.add(f'<g transform="translate(0 {drop}) scale({scale}) rotate({(i - (len(kinds) - 1) / 2) * step}) translate(0 -30)">')
        card(d, kind, evolved, 1)
        d.add("</g>")


def main():
    for name, evolved, kinds, step, scale in (("ElementalCard", False, ["ice", "electric", "fire"], 36, 1.15),
                                              ("ElementalCardEvolved", True, ["regular", "ice", "electric", "fire", "regular"], 36, 0.92)):
        d = badge("evolved" if evolved else "active")
        fan(d, kinds, evolved, step, scale, 18 if evolved else 28)
        d.write(f"skill_icons/{name}")
    d = Drawing(56)
    fan(d, ["ice", "regular", "fire"], False, 30, 0.45, 3)
    d.write("skills/elemental_card/model")
    d = Drawing(32)  # of the fire card's blast
    d.path(KINDS["fire"][1], d.linear([("#FFFFFF", 0.5), "#FFFFFF"]), filter=d.blur(0.7))
    d.write("skills/elemental_card/flame", zoom=2)
    for kind, (color, _) in KINDS.items():
        for evolved in (False, True):
            d = Drawing(80)
            if evolved:
                d.path(ring(4, 38, 0, 15), d.radial([(color, 0.8), (color, 0.35)]))
            card(d, kind, evolved, 0.7)
            d.write(f"skills/elemental_card/{kind}{'_evolved' if evolved else ''}")


if __name__ == "__main__":
    main()
