#!/usr/bin/env python3
"""The warning of a boss that is about to dive straight down."""
from pen import Drawing, mirrored, smooth


def main():
    d = Drawing(180, 1300, scale=0.4)
    fill = d.linear([("#FF3524", 0.55), ("#FF3524", 0.14, 0.22), ("#FF3524", 0.14, 0.78), ("#FF3524", 0.55, 1)], 0, 0, 1, 0)
    d.add(f'<rect x="-86" y="-650" width="172" height="1300" fill="{fill}"/>')
    d.path("M-86 -650V650M86 -650V650", stroke="#FF8A5C", stroke_width=5)
    for y in range(-560, 650, 130):
        d.path(smooth(mirrored([(0, y), (44, y - 36), (0, y + 44)]), 1), "#FF6A3C", opacity=0.55)
    d.write("bosses/dive_lane")


if __name__ == "__main__":
    main()
