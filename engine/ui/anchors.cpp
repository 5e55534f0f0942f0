/*
 * Reads anchors from JSON: four numbers are a span, a text is looked up in the table of names, and
 * the rest is read as a point. Heights count from below, so "top" has y 1.
 */
#include "engine/ui/anchors.h"

namespace engine {

namespace {
constexpr struct {
  std::string_view name;
  Anchors anchors;
} kNamed[] = {
    {"center", Anchors::At({0.5f, 0.5f})},     {"left", Anchors::At({0, 0.5f})},
    {"right", Anchors::At({1, 0.5f})},         {"top", Anchors::At({0.5f, 1})},
    {"bottom", Anchors::At({0.5f, 0})},        {"topLeft", Anchors::At({0, 1})},
    {"topRight", Anchors::At({1, 1})},         {"bottomLeft", Anchors::At({0, 0})},
    {"bottomRight", Anchors::At({1, 0})},      {"all", Anchors::All()},
    {"stretchTop", {{0, 1}, {1, 1}}},          {"stretchMiddle", {{0, 0.5f}, {1, 0.5f}}},
    {"stretchBottom", {{0, 0}, {1, 0}}},       {"stretchLeft", {{0, 0}, {0, 1}}},
    {"stretchCenter", {{0.5f, 0}, {0.5f, 1}}}, {"stretchRight", {{1, 0}, {1, 1}}},
};
}  // namespace

void Value<Anchors>::Read(Anchors& to, const Json& from, Reading& reading) {
  // The order is that of Write: [0, 0.5, 1, 0.5] gives the same span as "stretchMiddle". A list of
  // another length goes on to the Vec2 reader, whose point becomes both min and max.
  if (from.IsList() && from.Items().size() == 4) {
    Vec4 span;
    Value<Vec4>::Read(span, from, reading);
    to = {{span.x, span.y}, {span.z, span.w}};
  } else if (!from.IsText()) {
    Vec2 point;
    Value<Vec2>::Read(point, from, reading);
    to = Anchors::At(point);
  } else {
    for (const auto& [name, anchors] : kNamed) {
      if (name == from.Text()) return void(to = anchors);
    }
    throw JsonError(from, "there are no anchors '" + from.Text() + "'");
  }
}

}  // namespace engine
