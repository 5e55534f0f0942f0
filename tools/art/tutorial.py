#!/usr/bin/env python3
"""The tutorial's pointing hand."""
from pen import Drawing, smooth

INK = "#0B0E2C"


def hand():
    d = Drawing(130, 154)
    outline = [(-27, -66), (-3, -66), (-3, -22), (15, -26), (18, -15), (34, -17), (37, -6), (55, -4), (55, 30), (40, 56),
               (-14, 56), (-58, 6), (-42, -8), (-27, 8)]
    glove = smooth(outline, 11)
    d.aura(glove, "#6FF3FF", 4)
    d.path(glove, d.linear(["#FFFFFF", "#B9CCF5"]), stroke=INK, stroke_width=4, stroke_linejoin="round")
    for x, y in ((-3, -22), (17, -15), (36, -6)):
        d.path(f"M{x} {y}v18", stroke=INK, stroke_width=3, stroke_linecap="round")
    cuff = smooth([(-20, 52), (46, 52), (46, 72), (-20, 72)], 5)
    d.path(cuff, d.linear(["#FFB36B", "#FF7A3C"]), stroke=INK, stroke_width=4)
    d.write("tutorial/hand")


if __name__ == "__main__":
    hand()
