"""What the run's offers are made of: cards and stars in three looks, the train's light, and its box."""
from pen import GOLDEN, VIOLET, Drawing, Tone, mix, ring, smooth

LOOKS = {"active": "#2F6BF0", "passive": "#17A084", "evolved": "#9A48FF"}


def square(half, radius):
    return smooth([(-half, -half), (half, -half), (half, half), (-half, half)], radius)


def card(name, color):
    d = Drawing(96, slice=30)
    d.path(square(45, 20), d.linear([mix(color, "#0B0E2C", 0.45), (mix(color, "#0B0E2C", 0.66), 1, 0.32), mix(color, "#0B0E2C", 0.86)]),
           stroke=d.linear([mix(color, "#FFFFFF", 0.7), color]), stroke_width=3.5)
    d.path(square(40, 15), stroke=d.linear([("#FFFFFF", 0.25), ("#FFFFFF", 0.03)]), stroke_width=1.5)
    d.write(f"run/card_{name}")


def star(name, fill, edge):
    d = Drawing(40)
    d.path(smooth([(x, y + 1) for x, y in ring(5, 19, 0, 9.5)], 2), d.linear(fill), stroke=edge, stroke_width=2, stroke_linejoin="round")
    d.write(f"run/{name}")


def main():
    for name, color in LOOKS.items():
        card(name, color)
    d = Drawing(96, slice=30)
    d.path(square(45, 20), "#080A24", opacity=0.75, stroke="#2C3A7A", stroke_width=2.5)
    d.write("run/card_empty")
    d = Drawing(128, slice=48)
    d.path(square(48, 22), stroke="#FFFFFF", stroke_width=12, filter=d.blur(5))
    d.path(square(47, 21), "#FFFFFF", fill_opacity=0.18, stroke="#FFFFFF", stroke_width=7)
    d.write("run/light")
    for name, color in (("new", "#FF5A3C"), ("evolution", "#B03CF0")):
        d = Drawing(60, 38, slice=18)
        d.path(smooth([(-28, -17), (28, -17), (28, 17), (-28, 17)], 16), d.linear([mix(color, "#FFFFFF", 0.25), color]), stroke="#FFFFFF", stroke_width=2)
        d.write(f"run/tag_{name}")
    star("slot-active-star", ["#FFF6C8", "#FFB81F"], "#7A4A00")
    star("slot-passive-star", ["#E0FFEE", "#35D68A"], "#083A2A")
    star("slot-evol-star", ["#FFE6FF", "#E055FF"], "#3A0B5A")
    star("star_socket", ["#080A24", "#121636"], "#4A5CA0")

    d = Drawing(104)
    d.plate([(-36, -8), (36, -8), (33, 36), (-33, 36)], VIOLET, 1.8, radius=6)
    d.plate([(-41, -6, 3), (-37, -34, 14), (37, -34, 14), (41, -6, 3)], VIOLET, 1.8, light=0.25)
    for x in (-27, 18):
        d.plate([(x, -35), (x + 9, -35), (x + 9, 37), (x, 37)], GOLDEN, 1)
    d.plate(ring(5, 19, 0, 9.5), GOLDEN, 1.2, light=0.3, radius=1)
    d.write("pickups/lucky_box")
    d.write("run/lucky_box", zoom=2.4)
    d = Drawing(22, 28)
    d.plate([(0, -11), (7, 0), (0, 11), (-7, 0)], Tone("#EBE0FF", "#8F6BFF", "#2A1B7A", "#FFFFFF"), 0.8, radius=1)
    d.write("pickups/exp_piece")


if __name__ == "__main__":
    main()
