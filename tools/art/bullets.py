#!/usr/bin/env python3
"""Bullets point up. Enemies' ones: white core, coloured body, dark rim. The player's are light one sees through."""
from pen import Drawing, mirrored, mix, ring, smooth

RIM = "#2A0618"
RED, ORANGE = "#FF3524", "#FF8A3C"  # no pink: that is a family of enemies


def oval(width, height):
    a, b = width / 2, height / 2
    return f"M{-a} 0A{a} {b} 0 0 1 {a} 0A{a} {b} 0 0 1 {-a} 0Z"


def enemy(name, size, color, shape, core, rim=2.6):
    """`shape` and `core` are outlines or paths around the middle."""
    d = Drawing(*size)
    outer, inner = (s if isinstance(s, str) else smooth(s, 2) for s in (shape, core))
    d.path(outer, color, filter=d.blur(1.6), opacity=0.75)
    d.path(outer, RIM, stroke=RIM, stroke_width=rim, stroke_linejoin="round")
    d.path(outer, d.radial([mix(color, "#FFFFFF", 0.5), (mix(color, "#FFFFFF", 0.12), 1, 0.55), color, mix(color, "#B0002A", 0.25)]),
           stroke=mix(color, "#FFFFFF", 0.35), stroke_width=0.9, stroke_linejoin="round")
    d.path(inner, mix(color, "#FFFFFF", 0.55), filter=d.blur(1.1))
    d.path(inner, "#FFFFFF")
    d.write(f"bullets/{name}", zoom=1.5 if max(size) < 30 else 1.25)


def player(name, size, color, shape, core):
    d = Drawing(*size)
    outer, inner = (s if isinstance(s, str) else smooth(s, 3) for s in (shape, core))
    d.path(outer, "#4FB8FF", filter=d.blur(2.4), opacity=0.8)
    d.path(outer, d.linear([(mix(color, "#FFFFFF", 0.5), 0.85), (color, 0.6, 0.5), (color, 0.1)]))
    d.path(outer, stroke=d.linear([("#FFFFFF", 0.9), (color, 0.9, 0.5), (color, 0)]), stroke_width=0.8)
    d.path(inner, d.linear(["#FFFFFF", ("#FFFFFF", 0.9, 0.6), ("#FFFFFF", 0)]))
    d.write(f"bullets/{name}")


def main():
    enemy("ember", (24, 24), RED, oval(17, 17), oval(8, 8))
    enemy("flare", (20, 20), ORANGE, oval(13.5, 13.5), oval(6.6, 6.6), 2.2)
    enemy("orb", (32, 32), RED, oval(25, 25), oval(12, 12), 3)
    enemy("sun", (32, 32), ORANGE, ring(10, 13, 0, 9.6), oval(11, 11), 2.6)
    enemy("needle", (16, 32), RED, mirrored([(0, -13.5, 1), (4.4, -2, 3), (3.6, 8, 3), (0, 12.5, 3)]), oval(3.4, 15), 2.2)
    enemy("seed", (20, 28), ORANGE, mirrored([(0, -11.5, 3), (6.6, 0, 5), (5, 8, 4), (0, 11, 4)]), oval(5.4, 10.5), 2.4)
    enemy("thorn", (24, 26), RED, mirrored([(0, -10.5, 1), (8.4, 8, 2), (0, 5, 2)]), mirrored([(0, -5, 1), (3.4, 4.2, 1), (0, 3, 1)]), 2.4)
    enemy("star", (28, 28), ORANGE, ring(5, 11.5, 0, 6.4), oval(7.6, 7.6), 2.4)
    enemy("sickle", (30, 20), RED, "M-12 5Q-9 -7.5 0 -7.5Q9 -7.5 12 5Q6 -0.5 0 -0.5Q-6 -0.5 -12 5Z",
          "M-7 -1.6Q-4 -5.6 0 -5.6Q4 -5.6 7 -1.6Q3 -3.2 0 -3.2Q-3 -3.2 -7 -1.6Z", 2.4)
    enemy("cross", (28, 28), RED, ring(4, 11.5, 45, 5), oval(7, 7), 2.4)
    # Those with a will of their own.
    enemy("bomb", (34, 34), ORANGE, ring(8, 14, 22.5, 10.4), oval(11, 11), 3)
    enemy("hunter", (28, 32), RED, mirrored([(0, -13, 1), (5, -3, 2), (11, 10, 1), (4, 6.5, 2), (0, 12, 2)]), oval(4.6, 11), 2.4)
    enemy("boomerang", (32, 26), ORANGE, mirrored([(0, -9.5, 3), (13, 7, 2), (8, 9.5, 2), (0, 2, 3)]),
          mirrored([(0, -6, 2), (8.6, 5.4, 1), (0, -1.6, 2)]), 2.4)
    enemy("prism", (22, 28), RED, mirrored([(0, -11.5, 1), (7.5, 0, 1), (0, 11.5, 1)]), mirrored([(0, -6, 1), (3.6, 0, 1), (0, 6, 1)]), 2.4)
    enemy("rocket", (24, 40), ORANGE, mirrored([(0, -17, 2), (5, -8, 4), (5, 6, 1), (9, 14, 1), (4, 12, 1), (0, 15, 1)]), oval(4.6, 17), 2.4)
    # Of poisonous and of icy enemies: the element within a warm skin.
    for name, size, shape, inside, core in (
            ("venom", (26, 26), ring(5, 10, 0, 8.2), ["#F0FFB0", ("#9CEB2E", 1, 0.5), "#6CC81E"], oval(6.6, 6.6)),
            ("icicle", (22, 34), mirrored([(0, -14, 1), (6.4, -4, 1), (5, 6, 1), (0, 14, 1)]), ["#FFFFFF", ("#A8E4FF", 1, 0.5), "#58B4F0"], oval(3.6, 12))):
        d = Drawing(*size)
        skin = smooth(shape, 4)
        d.path(skin, RED, filter=d.blur(1.8), opacity=0.8)
        d.path(skin, RIM, stroke=RIM, stroke_width=4.4, stroke_linejoin="round")
        d.path(skin, d.radial(inside), stroke=mix(RED, ORANGE, 0.5), stroke_width=2.2, stroke_linejoin="round")
        d.path(core, "#FFFFFF")
        d.write(f"bullets/{name}", zoom=1.4)

    cyan = "#8FF6FF"
    player("bolt", (20, 44), cyan, mirrored([(0, -19, 4), (5, -12, 5), (3.6, 8, 4), (0, 19, 2)]), mirrored([(0, -16, 3), (2, -9, 3), (1.2, 6, 2), (0, 12, 1)]))
    # A drop, since round ones are what enemies shoot.
    player("pulse", (22, 36), cyan, mirrored([(0, -14, 6), (6, -8, 6), (4.4, 2, 5), (0, 15, 1)]), mirrored([(0, -11, 3), (2.8, -7, 3), (1.4, 2, 2), (0, 8, 1)]))
    player("lance", (16, 72), cyan, mirrored([(0, -33, 2), (3.4, -18, 4), (2.6, 20, 4), (0, 33, 2)]), mirrored([(0, -30, 1), (1.4, -14, 1), (0, 22, 1)]))
    player("wave", (52, 24), cyan, "M-23 8Q-14 -9 0 -9Q14 -9 23 8Q12 -1 0 -1Q-12 -1 -23 8Z", "M-14 -1.5Q-7 -7 0 -7Q7 -7 14 -1.5Q6 -4.4 0 -4.4Q-6 -4.4 -14 -1.5Z")
    player("arrow", (28, 34), cyan, mirrored([(0, -14, 1), (10, 4, 2), (4, 2, 2), (2.4, 14, 2), (0, 14, 1)]), mirrored([(0, -10, 1), (4, -1, 1), (0, 8, 1)]))
    # Its missile is a thing, not light.
    d = Drawing(20, 40)
    d.path(mirrored([(3, 6, 0), (8, 13, 1), (3, 12, 1), (0, 12, 1)]), "#6F8CE0", stroke="#E8F1FF", stroke_width=0.8)
    d.path(mirrored([(0, -16, 3), (4, -9, 2), (4, 11, 1), (0, 11, 0)]), d.linear(["#FFFFFF", "#AFC6FF", "#5A74C8"], 0, 0, 1, 0),
           stroke="#F4F8FF", stroke_width=0.8)
    d.path([(-4, -5, 0), (4, -5, 0), (4, -2, 0), (-4, -2, 0)], "#6FF3FF")
    d.glow(0, 14, 5, cyan, 1, 1.1)
    d.write("bullets/missile")


if __name__ == "__main__":
    main()
