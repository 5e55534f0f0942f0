"""The drones in battle: their bodies in parts (drones/NAME/PART), from the rows of their menu pictures, and what
they fire (drones/shots/*)."""
from bosses import draw_boss
from pen import Drawing, Tone, flipped, mirrored, ring
from rewards.drone_art import DRONES, saw

STEEL = Tone("#FFFFFF", "#A8C4F0", "#1B2A5A", "#6FF3FF")

# The drone's index, the joints of wing and weapon, and whether it has one weapon or one on each side.
BODIES = {
    "hornet": (0, (10, 2), (20, 6), "both"),
    "halo": (1, (10, 24), (0, -8), "one"),
    "lancet": (2, (8, 8), (0, -8), "one"),
    "ripsaw": (3, (8, 10), (26, -15), "both"),
    "bulwark": (4, (16, 6), (0, -10), "one"),
    "tempest": (5, (10, 4), (0, 0), "one"),
    "ronin": (6, (8, 18), (0, 10), "one"),
    "knuckle": (7, (12, 12), (33, -6), "both"),
}


def missile(name, tone, length, width):
    d = Drawing(40, 72)
    tail = length * 0.6
    d.glow(0, tail + 8, 9, "#6FF3FF", 1, 1.7)
    fin = [(width * 0.6, tail - 12), (width * 2.1, tail + 2), (width * 0.6, tail - 2)]
    for side in (fin, flipped(fin)):
        d.plate(side, tone, 0.7, radius=0.6)
    d.plate(mirrored([(0, -length, 1), (width, -length * 0.45, 4), (width * 0.85, tail, 1), (0, tail)]), STEEL, 0.7)
    d.lamp(mirrored([(0, 1 - length), (width * 0.75, -length * 0.5), (0, -length * 0.5)]), tone.accent, 1)
    d.write(f"drones/shots/{name}")


def wave():
    d = Drawing(130, 70)
    for drop, size, alpha in ((24, 0.5, 0.35), (13, 0.75, 0.55), (0, 1, 1)):
        x, top = 54 * size, drop - 36 * size
        arc = f"M{-x} {drop + 10 * size}Q0 {top - 10 * size} {x} {drop + 10 * size}Q0 {top + 14 * size} {-x} {drop + 10 * size}Z"
        d.aura(arc, "#3DDC84", 3.5, 0.9 * alpha)
        d.path(arc, d.linear(["#FFFFFF", "#8CFFC4", "#3DDC84"]), opacity=alpha)
    d.write("drones/shots/wave")


def blade():
    d = Drawing(84)
    d.glow(0, 0, 42, "#6FF3FF", 0.5)
    d.plate(saw(0, 0, 35), STEEL, 1.1, 0.4, 0.4)
    d.band(17, 6, DRONES[3]["tone"], 0.8)
    for x, y, *_ in ring(5, 17):
        d.circle(x, y, 1.7, "#452410")
    d.core(0, 0, 6, "#6FF3FF")
    d.write("drones/shots/blade")


def bolt():
    d = Drawing(36, 64)
    d.glow(0, 0, 17, "#9A78FF", 0.9, 1.8)
    d.lamp(mirrored([(0, -22), (6, -8, 3), (0, 24)]), "#C9B0FF", 2)
    d.path("M0 -17L2.6 -7L0 10L-2.6 -7Z", "#FFFFFF")
    d.write("drones/shots/bolt")


def pellet():
    d = Drawing(26, 40)
    d.glow(0, 0, 12, "#C8FF7A", 0.9, 1.6)
    d.path("M0 -11Q6 -8 0 14Q-6 -8 0 -11Z", "#FFFFFF")
    d.write("drones/shots/pellet")


def mark():
    """Where the warhead will fall."""
    d = Drawing(210)
    d.circle(0, 0, 98, "#FFFFFF", fill_opacity=0.1, stroke="#FFFFFF", stroke_width=2, stroke_dasharray="18 7.65")
    for turn in (0, 120, 240):
        d.path("M-6 -10L-22 -38A44 44 0 0 1 22 -38L6 -10A12 12 0 0 0 -6 -10Z", "#FFFFFF", opacity=0.6,
               transform=f"rotate({turn})")
    d.circle(0, 0, 6, "#FFFFFF")
    d.write("drones/shots/mark")


def ball():
    d = Drawing(40)
    d.glow(0, 0, 19, "#4F8CFF", 0.9)
    d.plate(ring(6, 11), STEEL, 0.9, 0.3, 1.5)
    d.core(0, 0, 4, "#6FF3FF")
    d.write("drones/shots/ball")


def petal():
    d = Drawing(32, 48)
    d.glow(0, 0, 15, "#7FB8FF", 0.9, 1.5)
    d.path("M0 -17Q11 -3 0 17Q-11 -3 0 -17Z", d.linear(["#FFFFFF", "#C8F4FF", "#6F9CFF"]))
    d.write("drones/shots/petal")


def sword():
    d = Drawing(64, 150)
    tone = DRONES[6]["tone"]
    d.glow(0, -12, 26, "#8FF6FF", 0.7, 2.3)
    d.plate(mirrored([(0, 34), (3.6, 34), (3.6, 57), (6.5, 61), (0, 68)]), tone, 0.9, -0.2, 0.6)
    d.plate(mirrored([(0, -68, 0.5), (9, -48), (7, 30), (0, 30)]), STEEL, 0.9, 0.65, 0.5)
    d.lamp(mirrored([(0, -54), (2, -45), (2, 24), (0, 24)]), "#6FF3FF", 1)
    d.plate(mirrored([(0, 25), (9, 25), (22, 15, 0.5), (17, 34), (0, 41)]), tone, 0.9, 0.15, 0.6)
    d.core(0, 32, 3.6, tone.accent)
    d.write("drones/shots/sword")


def slash():
    d = Drawing(128)
    cut = "M-60 0Q0 -9 60 0Q0 2 -60 0Z"
    d.aura(cut, "#FFFFFF", 2.5, 0.7)
    d.path(cut, "#FFFFFF")
    d.write("drones/shots/slash")


def gauge():
    d = Drawing(100)
    d.circle(0, 0, 45, "none", stroke="#FFFFFF", stroke_width=4)
    d.write("drones/gauge")


def main():
    for name, (index, wing, weapon, weapons) in BODIES.items():
        rows = DRONES[index]
        draw_boss(name, 110, rows["tone"], 1.3, [("wing", wing, "both", rows["wing"]),
                                                 ("weapon", weapon, weapons, rows["weapon"]),
                                                 ("body", (0, 0), "one", rows["body"])], "drones", 3)
    missile("seeker", DRONES[0]["tone"], 16, 5.6)
    missile("missile", DRONES[5]["tone"], 22, 4.6)
    wave()
    blade()
    bolt()
    pellet()
    mark()
    ball()
    petal()
    sword()
    slash()
    gauge()


if __name__ == "__main__":
    main()
