/*
 * Keeps a table from names to pictures, filled from two atlas folders when the service is first
 * needed, and later by pictures made at run time. Once the atlases are read, an entry keeps its
 * address: Find creates one for an unknown name, Add and AddView refill it, and Remove only
 * empties it. So a PictureRef may hold on to the pointer that Find gave it.
 */
#include "engine/draw/picture.h"

#include "engine/asset/check.h"
#include "engine/file/files.h"
#include "engine/object/game.h"
#include "engine/value/log.h"

namespace engine {

namespace {
constexpr const char* kDrawn = "build/art";  // where the build puts the atlas
}

Pictures& Pictures::Made() { return Exists() ? Get() : App().Add<Pictures>(); }

Pictures::Pictures() {
  plain.size = area.size = {100, 100};
  // A UV area without size gives all four corners the same -1, so the picture has no place in a
  // texture.
  plain.uv = {-1, -1, 0, 0};
  ReadAtlas(kDrawn);
  // Read second, so that its pictures replace those of the same name from the build.
  ReadAtlas(App().options.assets + "/atlas");
}
Pictures::~Pictures() = default;

void Pictures::ReadAtlas(const std::string& folder) {
  const std::string path = folder + "/atlas.json";
  const std::optional<std::string> text = ReadFile(path);
  // A missing index is no error. A broken one is logged below, and the pictures stored before the
  // error stay.
  if (!text) return;
  try {
    const Json index = Json::Parse(*text, path);
    // Page numbers count from 0 in each atlas: if the first brought 3 pages, page 0 of the second
    // is pages[3].
    const size_t firstPage = pages.size();
    std::vector<Vec2> sizes;
    for (const Json& page : index.At("pages").Items()) {
      pages.push_back(Texture::FromFile(folder + "/" + page.At("file").Text()));
      pages.back()->enlarged = true;  // until a picture of it says otherwise
      const Vec2 size = sizes.emplace_back(page.At("width").Float(), page.At("height").Float());
      pages.back()->pagePixels = static_cast<int>(size.x * size.y);
    }
    for (const auto& [name, json] : index.At("pictures").Members()) {
      const int page = json.At("page").Int();
      if (page < 0 || page >= static_cast<int>(sizes.size())) throw JsonError(json, "there is no such page");
      Reading reading;
      Rect pixels, slice;
      auto made = std::make_unique<Known>();
      Picture& picture = made->picture;
      Value<Rect>::Read(pixels, json.At("rect"), reading);
      Value<Rect>::Read(slice, json.At("slice"), reading);
      Value<Vec2>::Read(picture.size, json.At("size"), reading);
      Value<Vec2>::Read(picture.pivot, json.At("pivot"), reading);
      picture.name = Name(name);
      picture.texture = pages[firstPage + page].get();
      // One picture is enough to clear this for its whole page: 50 pixels across for a size of 100
      // keep it, 60 clear it.
      picture.texture->enlarged &= pixels.width <= picture.size.x / 2;
      picture.uv = {pixels.x / sizes[page].x, pixels.y / sizes[page].y, pixels.width / sizes[page].x,
                    pixels.height / sizes[page].y};
      // The slice is no area but four border widths, in the order left, bottom, right, top.
      picture.left = slice.x, picture.bottom = slice.y, picture.right = slice.width,
      picture.top = slice.height;
      // Stored only when complete, so that an exception above leaves no half-read entry.
      known[name] = std::move(made);
    }
  } catch (const std::exception& e) {
    LogError(e.what());
  }
}

const Picture& Pictures::White() { return Made().plain; }
const Picture& Pictures::Area() { return Made().area; }

const Picture& Pictures::Find(Name name) {
  if (name.Empty()) return White();
  Pictures& pictures = Made();
  // This makes the entry if there is none. The placeholder then stays in it, so a second search
  // for the name logs nothing.
  std::unique_ptr<Known>& entry = pictures.known[name.Text()];
  if (!entry) {
    LogError("there is no picture '" + name.Text() + "'");
    if (!pictures.mark) pictures.mark = Texture::Mark();
    entry = std::make_unique<Known>();
    entry->picture.name = name;
    entry->picture.texture = pictures.mark.get();
    entry->picture.size = {64, 64};
  }
  return entry->picture;
}

bool Pictures::Has(Name name) {
  const Pictures& pictures = Made();
  const auto found = pictures.known.find(name.Text());
  return found != pictures.known.end() && found->second->picture.texture != pictures.mark.get();
}

void Pictures::ReadAhead(Name name) {
  // Has comes first because Find would add a placeholder and log. The texture can still be null
  // after Remove.
  Texture* page = Has(name) ? Find(name).texture : nullptr;
  if (page) page->ReadAhead();
}

std::vector<Name> Pictures::In(const std::string& folder) {
  std::vector<std::string> found;
  for (const auto& [name, one] : Made().known) {
    // For "enemies" this takes "enemies/stinger", but neither "enemies2/stinger" nor, by the next
    // line, "enemies/boss/eye".
    const bool inside = name.size() > folder.size() && name.starts_with(folder) && name[folder.size()] == '/';
    if (inside && name.find('/', folder.size() + 1) == name.npos && Has(name)) found.push_back(name);
  }
  std::sort(found.begin(), found.end());
  return {found.begin(), found.end()};
}

const Picture& Pictures::Add(Name name, std::unique_ptr<Texture> texture) {
  std::unique_ptr<Known>& entry = Made().known[name.Text()];
  if (!entry) entry = std::make_unique<Known>();
  entry->picture = {};
  entry->picture.name = name;
  entry->picture.texture = texture.get();
  entry->picture.size = Vec2(texture->Width(), texture->Height());
  // Last, since it empties `texture` and frees the one that the entry owned before.
  entry->own = std::move(texture);
  return entry->picture;
}

void Pictures::AddView(Name name, Vec2 size) {
  std::unique_ptr<Known>& entry = Made().known[name.Text()];
  // A view of unchanged size keeps its texture. After Remove the size is zero, so the view is made
  // anew.
  if (entry && entry->picture.size == size) return;
  Add(name, std::make_unique<Texture>(static_cast<int>(size.x), static_cast<int>(size.y)));
  entry->picture.uv = {0, 1, 1, -1};  // the graphics library draws upwards
}

void Pictures::Remove(Name name) {
  const auto found = Made().known.find(name.Text());
  // Atlas pictures and placeholders own no texture and are left alone.
  if (found == Made().known.end() || !found->second->own) return;
  found->second->picture.size = {};
  found->second->picture.texture = nullptr;
  found->second->own.reset();
}

void Value<PictureRef>::Read(PictureRef& to, const Json& from, Reading&) {
  const std::string& name = from.Text();
  to.Set(Name(name));
  // Outside the check nothing is looked up here: an unknown name shows only when the reference is
  // first used.
  if (!CheckingAssets() || name.empty() || name.starts_with("view/") || name.starts_with("made/")) return;
  if (!Pictures::Has(name)) throw JsonError(from, "there is no picture '" + name + "'");
}

}  // namespace engine
