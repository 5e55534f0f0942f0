/*
 * Brings textures to the graphics card when they are drawn and spreads the cost of file pages over
 * several pictures. ShownHandleOf either uploads a page within the picture's budgets or notes it
 * as missing and returns 0. TendPages, run between pictures, starts reading the missing pages,
 * uploads those that are ready, resets the budgets and frees pages long unused.
 */
#include "engine/draw/uploads.h"

#include <GLES3/gl3.h>

#include "engine/time/clock.h"

namespace engine {
namespace {

constexpr int kPixelsAtOnce = 150'000;    // a picture, of small pages, which need not wait for a thread
constexpr int kUploadedPixels = 500'000;  // a picture; its last page may go beyond
constexpr double kKeptSeconds = 20;       // so long an unwanted page is kept after its last use

// Expects 4 bytes a pixel, with alpha as the last.
bool HasNoGap(const std::vector<uint8_t>& pixels) {
  for (size_t alpha = 3; alpha < pixels.size(); alpha += 4) {
    if (pixels[alpha] != 255) return false;
  }
  return true;
}

}  // namespace

unsigned Uploads::ShownHandleOf(const Texture& texture) {
  const bool isPage = !texture.path.empty();
  // When the picture waits, HandleOf may block until the file is read.
  if (!isPage || texture.handle || waits) return HandleOf(texture);
  // If a thread ends reading a page in mid-picture, its first sprites are missing already, so the others wait
  // too.
  const bool isRead = texture.ReadyAhead() && !missing.contains(&texture);
  // A page already read may overshoot its budget, but a small one must fit: after one of 100,000
  // pixels, another of that size would make 200,000 and is put off.
  if (isRead ? uploadedPixels <= kUploadedPixels : pixelsAtOnce + texture.pagePixels <= kPixelsAtOnce) {
    (isRead ? uploadedPixels : pixelsAtOnce) += texture.pagePixels;
    return HandleOf(texture);
  }
  missing.insert(&texture);
  return 0;
}

bool Uploads::HasSmallerCopy(const Texture& texture) {
  // A texture of 1 by 1 has no smaller level, and asking for two would be an OpenGL error.
  return !texture.path.empty() && !texture.enlarged && std::max(texture.width, texture.height) > 1;
}

unsigned Uploads::HandleOf(const Texture& texture) {
  if (!texture.path.empty()) used[&texture] = Time().realTime;
  texture.Read();
  const bool color = texture.kind == Texture::Kind::Color;
  const bool fresh = texture.handle == 0;
  if (!fresh && texture.changedPast == 0) return texture.handle;
  // There is nothing to send, as with a file texture whose pixels were dropped after its upload.
  if (texture.pixels.empty()) return texture.handle;
  const int from = fresh ? 0 : texture.changedFrom, past = fresh ? texture.height : texture.changedPast;
  const uint8_t* rows = texture.pixels.data() + size_t(from) * texture.width * (color ? 4 : 1);
  if (fresh) glGenTextures(1, &texture.handle);
  // A partial upload isn't checked for gaps, so the texture no longer counts as opaque.
  opaque.erase(&texture);
  if (fresh && color && HasNoGap(texture.pixels)) opaque.insert(&texture);
  glBindTexture(GL_TEXTURE_2D, texture.handle);
  // Rows are packed without padding. OpenGL expects multiples of 4 bytes by default, which would
  // skew one-byte textures of other widths.
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  const GLenum format = color ? GL_RGBA : GL_RED;
  if (fresh) {
    const bool fromFile = !texture.path.empty();
    const bool hasSmaller = HasSmallerCopy(texture);
    glTexStorage2D(GL_TEXTURE_2D, hasSmaller ? 2 : 1, color ? GL_RGBA8 : GL_R8, texture.width,
                   texture.height);
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, texture.width, texture.height, format, GL_UNSIGNED_BYTE, rows);
    if (hasSmaller) glGenerateMipmap(GL_TEXTURE_2D);
    // A file can be read again. Other textures keep their pixels, as a later Write uploads from
    // them.
    if (fromFile) texture.pixels = std::vector<uint8_t>();
    const GLint between = texture.smooth ? GL_LINEAR : GL_NEAREST;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, between);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, hasSmaller ? GL_LINEAR_MIPMAP_LINEAR : between);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, texture.repeats ? GL_REPEAT : GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, texture.repeats ? GL_REPEAT : GL_CLAMP_TO_EDGE);
    if (!color) {  // white, multiplied by its alpha
      // The one channel is read as all four, which is white already multiplied by alpha.
      for (const GLenum part : {GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B, GL_TEXTURE_SWIZZLE_A}) {
        glTexParameteri(GL_TEXTURE_2D, part, GL_RED);
      }
    }
  } else {
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, from, texture.width, past - from, format, GL_UNSIGNED_BYTE, rows);
  }
  texture.changedFrom = texture.changedPast = 0;
  return texture.handle;
}

void Uploads::TendPages(const std::vector<std::unique_ptr<Texture>>& pages) {
  for (const auto& page : pages) {
    // Loaded also covers pages still being read, so no second thread is started.
    if (!missing.contains(page.get()) || page->Loaded()) continue;
    page->ReadAhead();
    page->wanted = false;  // not by the scene
  }
  for (const auto& page : pages) {  // what is seen came first
    // The budget continues from what the picture itself uploaded.
    if (uploadedPixels > kUploadedPixels || !page->ReadyAhead()) continue;
    HandleOf(*page);
    uploadedPixels += page->pagePixels;
  }
  // Done after the uploads, so the next picture starts with full budgets.
  missing.clear();
  pixelsAtOnce = uploadedPixels = 0;

  for (const auto& page : pages) {
    // HandleOf noted the time when it made the handle, so a page with a handle has an entry here.
    if (!page->wanted && page->handle && Time().realTime - used[page.get()] > kKeptSeconds) page->Free();
  }
}

void Uploads::Forget(const Texture& texture) {
  // A later texture may get the same address and must not inherit the mark.
  opaque.erase(&texture);
  // A camera's render target is not deleted here.
  if (texture.handle && !texture.camera) glDeleteTextures(1, &texture.handle);
}

}  // namespace engine
