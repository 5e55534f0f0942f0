"""Mini laser drones: the icon, a drone, and its shot."""
from pen import Drawing, flipped, mirrored
from skills.badge import ICE, STEEL, badge


def drone(d):
    wing = [(7, -2), (15, -15), (19, 3), (9, 12)]
    d.glow(0, 13, 7, "#6FF3FF", 1, 1.3)
    for side in (wing, flipped(wing)):
        d.plate(side, ICE, 0.7, radius=1)
    d.plate(mirrored([(0, -14, 1), (8, -3, 3), (6, 10, 3), (0, 12)]), STEEL, 0.8)
    d.core(0, 0, 3.2, "#6FF3FF")


def main():
    d = badge()
    for x, y, size, top in ((-25, 16, 0.8, -32), (25, 16, 0.8, -32), (0, 10, 1.25, -44)):
        d.lamp([(x - 1.8, top), (x + 1.8, top), (x + 1.2, y - 18), (x - 1.2, y - 18)], "#6FF3FF", 2)
        d.add(f'<g transform="translate({x} {y}) scale({size})">')
        drone(d)
        d.add("</g>")
    d.write("skill_icons/MiniLaserDrones")
    d = Drawing(46)
    drone(d)
    d.write("skills/mini_laser_drones/drone")
    d = Drawing(22, 90)
    d.lamp(mirrored([(0, -38), (3.2, -26), (0, 38)]), "#FFFFFF", 2.5)
    d.write("skills/mini_laser_drones/shot")


if __name__ == "__main__":
    main()
