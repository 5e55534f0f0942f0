// EACH(Macro, Same, a, b, c) writes Macro(Same, a) Macro(Same, b) Macro(Same, c).
#pragma once

#define EACH(Macro, Same, ...) __VA_OPT__(EACH_AGAIN_(EACH_ONE_(Macro, Same, __VA_ARGS__)))
#define EACH_ONE_(Macro, Same, First, ...) \
  Macro(Same, First) __VA_OPT__(EACH_NEXT_ EACH_PARENS_(Macro, Same, __VA_ARGS__))
// A macro can't expand inside itself, so EACH_ONE_ is reached by this detour, which is resolved
// only at the next scan.
#define EACH_NEXT_() EACH_ONE_
#define EACH_PARENS_ ()
// Each scan writes one more item; these nested calls give a few hundred scans, and that limits the
// list.
#define EACH_AGAIN_(...) EACH_4_(EACH_4_(EACH_4_(EACH_4_(__VA_ARGS__))))
#define EACH_4_(...) EACH_3_(EACH_3_(EACH_3_(EACH_3_(__VA_ARGS__))))
#define EACH_3_(...) EACH_2_(EACH_2_(EACH_2_(EACH_2_(__VA_ARGS__))))
#define EACH_2_(...) EACH_1_(EACH_1_(EACH_1_(EACH_1_(__VA_ARGS__))))
#define EACH_1_(...) __VA_ARGS__
