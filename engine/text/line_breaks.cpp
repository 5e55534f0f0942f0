#include "engine/text/line_breaks.h"

namespace engine {
namespace {

bool Among(char32_t c, std::u32string_view set) { return set.find(c) != set.npos; }

bool IsBlank(char32_t c) { return c == ' ' || c == '\t' || c == 0x200B || c == 0x3000; }

// Drawn on the letter before it.
bool IsMark(char32_t c) {
  return (c >= 0x300 && c < 0x370) || (c >= 0x610 && c <= 0x61A) || (c >= 0x64B && c <= 0x65F) ||
         c == 0x670 || c == 0x0E31 || (c >= 0x0E34 && c <= 0x0E3A) || (c >= 0x0E47 && c <= 0x0E4E) ||
         (c >= 0xFE00 && c <= 0xFE0F) || c == 0x200D || (c >= 0x3099 && c <= 0x309A);
}

bool IsHan(char32_t c) {
  return (c >= 0x2E80 && c < 0xA4D0 && !(c >= 0x3130 && c < 0x3190)) || (c >= 0xF900 && c < 0xFB00) ||
         (c >= 0xFF00 && c < 0xFF66) || (c >= 0x20000 && c < 0x40000);
}
bool IsKatakana(char32_t c) { return (c >= 0x30A1 && c <= 0x30FA) || c == 0x30FC; }
bool MayNotBegin(char32_t c) {
  return Among(
      c, U"、。，．・：；？！）」』】〕〉》”’ー々ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ…,.:;?!)]}%");
}
bool MayNotEnd(char32_t c) { return Among(c, U"（「『【〔〈《“‘([{$¥￥"); }

bool IsThai(char32_t c) { return c >= 0x0E01 && c <= 0x0E5B; }
bool OpensSyllable(char32_t c) { return c >= 0x0E40 && c <= 0x0E44; }
bool ClosesSyllable(char32_t c) {
  return c == 0x0E30 || c == 0x0E33 || c == 0x0E45 || c == 0x0E46 || c == 0x0E2F;
}

bool IsDigit(char32_t c) { return c >= '0' && c <= '9'; }

// French sets a blank between a word and these, and between a number and its percent sign; Russian before a
// dash.
bool IsSetApart(char32_t c) { return Among(c, U":;!?%»—"); }
bool IsCyrillic(char32_t c) { return c >= 0x400 && c < 0x530; }

LineBreak Between(char32_t before, char32_t a, char32_t b) {
  if (a == '\n') return LineBreak::Must;
  if (IsMark(b) || a == 0x200D) return LineBreak::Never;
  if (IsBlank(b)) return LineBreak::Forced;
  if (IsBlank(a)) return IsSetApart(b) || before == U'«' ? LineBreak::Forced : LineBreak::Allowed;
  if (a == 0xA0 || b == 0xA0 || a == 0x2060 || b == 0x2060) return LineBreak::Forced;
  if (IsThai(a) && IsThai(b)) {
    if (OpensSyllable(a) || b == 0x0E30 || b == 0x0E32 || b == 0x0E33) return LineBreak::Never;
    if (ClosesSyllable(b)) return LineBreak::Forced;
    if (a == 0x0E30 || a == 0x0E33) return LineBreak::Forced;  // the word mostly goes on: กระสุน, กำจัด
    return OpensSyllable(b) || ClosesSyllable(a) ? LineBreak::Allowed : LineBreak::Forced;
  }
  if (IsKatakana(a) && IsKatakana(b)) return LineBreak::Forced;  // foreign words stay whole
  if (IsHan(a) || IsHan(b)) return MayNotEnd(a) || MayNotBegin(b) ? LineBreak::Forced : LineBreak::Allowed;
  if ((a == '-' || a == 0x2010) && !IsDigit(b) && before != 0 && !IsBlank(before)) return LineBreak::Allowed;
  if (a == 0x2014) return LineBreak::Allowed;
  return LineBreak::Forced;
}

}  // namespace

void FindLineBreaks(std::u32string_view text, std::vector<LineBreak>& to) {
  to.resize(text.size());
  for (size_t i = 0; i < text.size(); ++i) {
    const char32_t next = i + 1 < text.size() ? text[i + 1] : 0;
    to[i] = Between(i > 0 ? text[i - 1] : 0, text[i], next);
    // A Russian word of one letter stays with the next: в бою, с места.
    const bool isOfOneLetter = i > 0 && IsCyrillic(text[i - 1]) && (i == 1 || IsBlank(text[i - 2]));
    if (isOfOneLetter && to[i] == LineBreak::Allowed) to[i] = LineBreak::Forced;
  }
  // No single letter is left for the last line.
  if (const size_t size = text.size();
      size > 2 && IsHan(text[size - 1]) && to[size - 2] == LineBreak::Allowed)
    to[size - 2] = LineBreak::Forced;
}

}  // namespace engine
