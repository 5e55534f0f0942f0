"""The run's drones: their icons, from the rows of their menu pictures, and the plasma orbs."""
from pen import Drawing
from rewards.drone_art import DRONES, whole
from rewards.token_art import Group, craft
from skills.badge import badge

NAMES = ("Hornet", "Halo", "Lancet", "Ripsaw", "Bulwark", "Tempest", "Ronin", "Knuckle")


def orb(name, color, rim):
    d = Drawing(48)
    d.glow(0, 0, 23, color, 0.9)
    d.circle(0, 0, 11, d.radial([("#FFFFFF", 1, 0.35), rim, color]))
    d.circle(0, 0, 15, "none", stroke=rim, stroke_width=1.6, stroke_dasharray="20 11.4", stroke_linecap="round")
    d.write(f"skills/drones/{name}")


def main():
    for name, drone in zip(NAMES, DRONES):
        d = badge()
        with Group(d, scale=0.95):
            craft(d, drone["tone"], whole(drone))
        d.write(f"skill_icons/Drone{name}")
    orb("orb", "#3F9CFF", "#8FF6FF")
    orb("orb_evolved", "#8A5CFF", "#E0CCFF")


if __name__ == "__main__":
    main()
