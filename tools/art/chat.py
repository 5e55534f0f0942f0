#!/usr/bin/env python3
"""The chat's emoji and signs, 64 units."""
from icons import DARK, GOLD, RED, Icon, bar, disc

TEAR, TONGUE = "#5CC8FF", "#FF5A7A"


class Sign(Icon):
    def write(self, name, zoom=1):
        super().write(name.replace("icons/", "chat/"), zoom)

    def line(self, d, width=3.6):
        self.path(d, stroke=DARK, stroke_width=width, stroke_linecap="round", stroke_linejoin="round")
        return self

    def blot(self, d, color):
        self.path(d, color)
        return self

    def eyes(self, r=3.8):
        return self.dark(disc(-10, -7, r)).dark(disc(10, -7, r))


def face(name, tone=GOLD):
    return Sign(name, tone).piece(disc(0, 0, 28))


def emoji():
    smile, frown = "M-14 8Q0 22 14 8", "M-11 16Q0 6 11 16"
    face("smile").eyes().line(smile).done()
    face("laugh").line("M-16 -6Q-10 -15 -4 -6M4 -6Q10 -15 16 -6").dark("M-17 3H17A17 18 0 0 1 -17 3Z").blot("M-14 4H14L13 9H-13Z", "#FFFFFF").done()
    face("wink").dark(disc(-10, -7, 3.8)).line("M5 -6Q11 -11 17 -6").line("M-13 9Q3 22 15 6").done()
    face("sad").eyes().line(frown).done()
    face("cry").line("M-17 -7Q-11 -2 -5 -7M5 -7Q11 -2 17 -7").line(frown).blot("M-17 -1Q-27 15 -18 17Q-9 15 -17 -1Z", TEAR).done()
    face("wow").eyes(4.6).dark(disc(0, 13, 7.5)).done()
    face("tongue").eyes().blot("M-7 10H9V17A8 8 0 0 1 -7 17Z", TONGUE).line("M-15 7Q0 14 15 7").done()
    face("angry", RED).eyes().line("M-18 -16L-5 -10M18 -16L5 -10").line(frown).done()
    face("cool").dark("M-25 -13H25L22 -3Q13 6 4 -3L2 -8H-2L-4 -3Q-13 6 -22 -3Z").line("M-10 13Q3 20 13 10").done()
    face("sleepy").line("M-17 -4Q-11 1 -5 -4M5 -4Q11 1 17 -4").dark(disc(0, 14, 4)).line("M14 -24H24L14 -14H24", 3).done()


def signs():
    Sign("send").piece([(-24, -22), (28, 0), (-24, 22), (-16, 0, 1)]).dark(bar(-4, 0, 22, 3)).done()


if __name__ == "__main__":
    emoji()
    signs()
