"""Shock wave: the icon, and the front of the wave."""
from pen import Drawing, ring
from skills.badge import ICE, badge


def main():
    d = badge()
    for radius, width, alpha in ((39, 3, 0.6), (29, 5, 0.85), (19, 4, 1)):
        dashes = f"{radius * 1.22:.1f} {radius * 0.351:.1f}"
        for more in ({"stroke": "#6FF3FF", "filter": d.blur(2.5)}, {"stroke": "#DFFBFF"}):
            d.circle(0, 0, radius, "none", stroke_width=width, opacity=alpha, stroke_dasharray=dashes, stroke_linecap="round",
                     transform=f"rotate({10 + (45 if radius == 29 else 0)})", **more)
    d.plate(ring(8, 14, inner=8), ICE, 0.8, radius=0.6)
    d.core(0, 0, 5, "#6FF3FF")
    d.write("skill_icons/ShockWave")
    d = Drawing(384)
    d.circle(0, 0, 190, d.radial([("#FFFFFF", 0, 0.55), ("#FFFFFF", 0.12, 0.8), ("#FFFFFF", 0.45, 0.94), ("#FFFFFF", 1, 0.975), ("#FFFFFF", 0, 1)]))
    d.circle(0, 0, 160, "none", stroke="#FFFFFF", stroke_width=2, opacity=0.6, stroke_dasharray="60 23.8")
    d.write("skills/shock_wave/front")


if __name__ == "__main__":
    main()
