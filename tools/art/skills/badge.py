"""What the icons of skills share: a dark round field that the skill's own drawing stands on. 112 wide; keep within 42 of the middle."""
from pen import Drawing, Tone, mix

STEEL = Tone("#F2F7FF", "#8FA8D8", "#1B2A5A", "#6FF3FF")
ICE = Tone("#DFFBFF", "#3FB8F0", "#0B2A55", "#6FF3FF")
MINT = Tone("#E0FFEE", "#35D68A", "#083A2A", "#B8FFDA")
EVOLVED = Tone("#F3E6FF", "#9A6BFF", "#24105A", "#7CFFE8")
GROUNDS = {"active": "#2456C8", "passive": "#14806A", "evolved": "#7A35D8"}


def badge(kind="active"):
    ground = GROUNDS[kind]
    d = Drawing(112)
    d.circle(0, 0, 53, d.radial([mix(ground, "#FFFFFF", 0.08), (mix(ground, "#080818", 0.45), 1, 0.65), mix(ground, "#080818", 0.8)], cy=0.38, r=0.62))
    d.circle(0, 0, 53, "none", stroke=d.linear([mix(ground, "#FFFFFF", 0.75), ground]), stroke_width=3)
    return d
