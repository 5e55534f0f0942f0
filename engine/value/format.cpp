/*
 * Fills the braces of a pattern with arguments. Fill copies the text, finds each placeholder and
 * hands its format to the argument's Write, which goes by the type held: text is copied, dates and
 * spans use their own patterns, and finite numbers become a Decimal unless written as hexadecimal.
 * WriteNumber then chooses between a letter format and a digit pattern, and WriteDecimal rounds
 * and writes. The signs set by SetNumberSigns are one value shared by all calls and have no lock,
 * so set them while nothing else formats.
 */
#include "engine/value/format.h"

#include <charconv>
#include <cmath>

#include "engine/value/number_signs.h"

namespace engine {
namespace {

struct Signs {
  std::string thousands, point = ".";
};
const Signs kPlain;
// Used by N, P and digit patterns; the other number formats keep to kPlain.
Signs ofLanguage{","};

// A number as decimal digits: 0.DIGITS times ten to the power of `point`. Everything is rounded and written
// from here, so that whole numbers, floats and doubles follow one rule.
struct Decimal {
  std::string digits;
  // 125 is held as 125 with point 3, 0.05 as 5 with point -1. Zero has no digits.
  int point = 0;
  bool negative = false;

  // Keeps so many digits after the point.
  void Round(int places) {
    // The number of digits that stay. Below zero, the first dropped place lies before the first
    // digit, so the value is less than half a step and becomes zero.
    const int keep = point + places;
    if (keep >= static_cast<int>(digits.size())) return;
    if (keep < 0) return digits.clear();
    const char next = digits[keep];
    // It is exactly half only if nothing but zeros follow the 5: 2.5 becomes 2, 3.5 becomes 4, but
    // 2.51 becomes 3.
    const bool half = next == '5' && digits.find_first_not_of('0', keep + 1) == digits.npos;
    const bool odd = keep > 0 && (digits[keep - 1] - '0') % 2 == 1;
    digits.resize(keep);
    if (half ? !odd : next < '5') return;
    // Carries through nines: 9.96 to one place keeps 99, which turns to 00; the 1 put in front
    // moves the point, and 10.0 comes out.
    for (int i = keep - 1; i >= 0; --i) {
      if (digits[i] != '9') return void(++digits[i]);
      digits[i] = '0';
    }
    digits = '1' + digits;
    ++point;
  }
  char Digit(int place) const {  // 0 is the first after the point, -1 the ones
    const int at = point + place;
    return at >= 0 && at < static_cast<int>(digits.size()) ? digits[at] : '0';
  }
  bool Zero() const { return digits.find_first_not_of('0') == digits.npos; }
};

// From "-1.25e+07" or "125".
Decimal FromText(std::string_view text) {
  Decimal decimal;
  decimal.negative = text.starts_with('-');
  bool fraction = false;
  for (size_t i = decimal.negative; i < text.size(); ++i) {
    if (text[i] == 'e') {
      int power = 0;
      std::from_chars(text.data() + i + 1 + (text[i + 1] == '+'), text.data() + text.size(), power);
      decimal.point += power;
      break;
    }
    if (text[i] == '.') {
      fraction = true;
      continue;
    }
    decimal.digits += text[i];
    decimal.point += !fraction;
  }
  // Leading zeros go, so that the size can be judged by point alone: 0.05 arrives here as 005 with
  // point 1 and leaves as 5 with point -1.
  const size_t zeros = std::min(decimal.digits.find_first_not_of('0'), decimal.digits.size());
  decimal.digits.erase(0, zeros);
  decimal.point -= static_cast<int>(zeros);
  return decimal;
}

template <class T, class... How>
std::string Chars(T value, How... how) {
  char text[64];
  return std::string(text, std::to_chars(text, text + sizeof text, value, how...).ptr);
}

Decimal ToDecimal(int64_t value) { return FromText(Chars(value)); }
Decimal ToDecimal(uint64_t value) { return FromText(Chars(value)); }
Decimal ToDecimal(double value) { return FromText(Chars(value)); }
Decimal ToDecimal(float value) {
  // Whole floats are exact: 7 digits would falsify a large amount.
  if (value == std::floor(value) && std::abs(value) < 1e15f)
    return FromText(Chars(double(value), std::chars_format::fixed));
  // Seven digits cut the tail of the binary value: 0.1f is about 0.1000000015 and comes out as
  // 0.1.
  return FromText(Chars(value, std::chars_format::general, 7));
}

// At least so many digits before the point, and from `least` to `most` after it.
std::string WriteDecimal(Decimal number, int whole, int least, int most, const Signs& signs = kPlain) {
  // Rounded first, since that can add a digit before the point, as from 999.96 to 1000.0, or leave
  // zero, which gets no minus sign.
  number.Round(most);
  std::string out = number.negative && !number.Zero() ? "-" : "";
  const int count = std::max(number.Zero() ? 0 : number.point, whole);
  for (int left = count; left > 0; --left) {
    out += number.Digit(-left);
    if (left > 1 && left % 3 == 1) out += signs.thousands;
  }
  int last = most;
  while (last > least && number.Digit(last - 1) == '0') --last;
  if (last > 0) out += signs.point;
  for (int i = 0; i < last; ++i) out += number.Digit(i);
  return out;
}

std::string Plain(const Decimal& number) {
  if (number.point > 21 || (number.point < -6 && !number.Zero())) {  // beyond this nobody counts zeros
    const int power = number.point - 1;
    Decimal one = number;
    // 2.5e-9 is 25 with point -8, so the power is -9; with the point at 1 the digits are written
    // as 2.5, giving 2.5E-09.
    one.point = 1;
    const std::string digits = WriteDecimal(one, 1, 0, 17), shift = std::to_string(std::abs(power));
    return digits + (power < 0 ? "E-" : "E+") + (shift.size() < 2 ? "0" : "") + shift;
  }
  return WriteDecimal(number, 1, 0, 400);
}

// "0.0#", "#,##0", "0.00%", with any text around.
bool WriteByDigits(std::string& out, Decimal number, std::string_view format) {
  size_t first = format.find_first_of("0#");
  if (first == format.npos) return false;
  if (first > 0 && format[first - 1] == '.') --first;
  const size_t last = format.find_last_of("0#") + 1;
  const std::string_view digits = format.substr(first, last - first);
  const std::string_view before = digits.substr(0, digits.find('.'));
  const std::string_view after = digits.substr(std::min(before.size() + 1, digits.size()));
  // The digits written even if they are zeros, from the first 0 on: one for #,##0, and four for
  // 0,000 once its comma is taken off.
  const std::string_view sure = before.substr(std::min(before.find('0'), before.size()));
  const auto commas = std::count(sure.begin(), sure.end(), ',');
  if (format.find('%') != format.npos) number.point += 2;
  // Without a 0 after the point rfind gives npos, and npos + 1 makes the least number of places 0.
  // For 0.0# at least one and at most two places are written.
  std::string text = WriteDecimal(
      std::move(number), static_cast<int>(sure.size() - commas), static_cast<int>(after.rfind('0') + 1),
      static_cast<int>(after.size()),
      {.thousands = before.find(',') == before.npos ? "" : ofLanguage.thousands, .point = ofLanguage.point});
  if (text.starts_with('-')) out += '-', text.erase(0, 1);  // before any text of the format
  out += format.substr(0, first);
  out += text;
  out += format.substr(last);
  return true;
}

bool WriteNumber(std::string& out, Decimal number, std::string_view format) {
  if (format.empty()) return out += Plain(number), true;
  const char letter = format[0] >= 'a' ? static_cast<char>(format[0] - 32) : format[0];
  if (letter < 'A' || letter > 'Z') return WriteByDigits(out, std::move(number), format);
  int count = -1;
  const char* end = format.data() + format.size();
  // A letter not followed by just a number is text before a digit pattern: v0.0 writes 1.5 as
  // v1.5.
  if (format.size() > 1 && std::from_chars(format.data() + 1, end, count).ptr != end) {
    return WriteByDigits(out, std::move(number), format);
  }
  if (count > 99) return false;
  const int places = count < 0 ? 2 : count;
  switch (letter) {
    case 'N':
      out += WriteDecimal(std::move(number), 1, places, places, ofLanguage);
      return true;
    case 'F':
      out += WriteDecimal(std::move(number), 1, places, places);
      return true;
    case 'D':
      // For D the count is digits before the point, not places after it.
      out += WriteDecimal(std::move(number), std::max(count, 1), 0, 0);
      return true;
    case 'P':
      number.point += 2;
      out += WriteDecimal(std::move(number), 1, places, places, ofLanguage) + "%";
      return true;
    case 'G':
      out += Plain(number);
      return true;
    default:
      return false;
  }
}

bool WriteHex(std::string& out, uint64_t bits, size_t size, std::string_view format) {
  // A negative number arrives widened to 64 bits; the mask cuts it back to its own size, so a
  // four-byte -1 gives eight F and not sixteen. Eight bytes are left out because a shift by 64 is
  // undefined.
  if (size < 8) bits &= (uint64_t{1} << (8 * size)) - 1;
  size_t count = 1;
  const char* end = format.data() + format.size();
  if (format.size() > 1 && (std::from_chars(format.data() + 1, end, count).ptr != end || count > 99))
    return false;
  std::string digits = Chars(bits, 16);
  if (format[0] == 'X') {
    for (char& c : digits) c = c >= 'a' ? static_cast<char>(c - 32) : c;
  }
  if (digits.size() < count) out.append(count - digits.size(), '0');
  out += digits;
  return true;
}

// Fills the pattern as well as it can; says whether all went well.
bool Fill(std::string& out, std::string_view pattern, std::span<const FormatArgument> arguments) {
  bool good = true;
  for (size_t i = 0; i < pattern.size(); ++i) {
    const char c = pattern[i];
    if (c != '{' && c != '}') {
      out += c;
      continue;
    }
    if (i + 1 < pattern.size() && pattern[i + 1] == c) {
      out += c;
      ++i;
      continue;
    }
    const size_t end = c == '{' ? pattern.find('}', i) : pattern.npos;
    if (end == pattern.npos) {
      // A lone brace is copied and the work goes on, as FormatAll needs the whole text; only
      // TryFormat turns a false result into nullopt.
      good = false;
      out += c;
      continue;
    }
    const std::string_view inside = pattern.substr(i + 1, end - i - 1);
    const std::string_view number = inside.substr(0, inside.find(':'));
    size_t index = 0;
    const auto read = std::from_chars(number.data(), number.data() + number.size(), index);
    if (number.empty() || read.ec != std::errc() || read.ptr != number.data() + number.size() ||
        index >= arguments.size()) {
      good = false;
      out += pattern.substr(i, end - i + 1);
    } else {
      good &= arguments[index].Write(out, inside.substr(std::min(number.size() + 1, inside.size())));
    }
    i = end;
  }
  return good;
}

}  // namespace

void SetNumberSigns(std::string_view sample) {
  // The sample must have the form of 1.000,5. What stands between the first digit and the first 0
  // is the thousands sign, and what stands between the last 0 and the final digit is the point.
  // Both may be several bytes long, and the thousands sign may be missing.
  const size_t zeros = sample.find('0'), half = sample.rfind('0') + 1;
  ofLanguage = {std::string(sample.substr(1, zeros - 1)),
                std::string(sample.substr(half, sample.size() - 1 - half))};
}

bool FormatArgument::Write(std::string& out, std::string_view format) const {
  return std::visit(
      [&](const auto& held) {
        using T = std::decay_t<decltype(held)>;
        if constexpr (std::is_same_v<T, std::string> || std::is_same_v<T, std::string_view>) {
          out += held;
          return true;
        } else if constexpr (std::is_same_v<T, DateTime> || std::is_same_v<T, TimeSpan>) {
          out += format.empty() ? held.Text() : held.Text(format);
          return true;
        } else {
          if constexpr (std::is_floating_point_v<T>) {
            // Written as words before ToDecimal is reached, since FromText can only read digits.
            if (!std::isfinite(held)) {
              out += std::isnan(held) ? "NaN" : held > 0 ? "Infinity" : "-Infinity";
              return true;
            }
          } else if (format.starts_with('X') || format.starts_with('x')) {
            // If the count after X can't be used, the ordinary number formats get a try.
            if (WriteHex(out, static_cast<uint64_t>(held), size, format)) return true;
          }
          const Decimal number = ToDecimal(held);
          if (WriteNumber(out, number, format)) return true;
          out += Plain(number);
          return false;
        }
      },
      value);
}

std::optional<std::string> TryFormat(std::string_view pattern, std::span<const FormatArgument> arguments) {
  std::string out;
  return Fill(out, pattern, arguments) ? std::optional(std::move(out)) : std::nullopt;
}
std::string FormatAll(std::string_view pattern, std::span<const FormatArgument> arguments) {
  std::string out;
  Fill(out, pattern, arguments);
  return out;
}

std::string NumberText(float value) { return Format("{0}", value); }
std::string NumberText(double value) { return Format("{0}", value); }

}  // namespace engine
