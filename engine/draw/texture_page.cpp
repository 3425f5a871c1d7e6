/*
 * Finds room for pictures in GL textures and uploads their pixels. A PagePlace reserves its box in
 * the constructor, on a shared page or one of its own, and gives shared room back in the
 * destructor. The page makes its GL name at the first Bind, so places can be given out before
 * there is GL. Shared pages are listed by weak pointers and die with their last place.
 */
#include "engine/draw/texture_page.h"

#include <GLES2/gl2.h>

#include <algorithm>
#include <cstdint>
#include <vector>

namespace engine {
namespace {

constexpr int kSharedSide = 2048;
constexpr int kMostSharedPixels = 384 * 384;  // of one picture: 256 points are 384 pixels
// Round a picture its outermost pixels are repeated, as if it lay alone: filtering looks beyond the edge.
constexpr int kEdge = 1;

std::vector<std::weak_ptr<TexturePage>>& SharedPages() {
  static auto* pages = new std::vector<std::weak_ptr<TexturePage>>;
  return *pages;
}

}  // namespace

int GetLongestTextureSide() {
  GLint side = 0;
  if (HasGl()) glGetIntegerv(GL_MAX_TEXTURE_SIZE, &side);
  return side > 0 ? side : 4096;
}

TexturePage::~TexturePage() {
  if (glName_.IsAlive() && HasGl()) glDeleteTextures(1, &glName_.name);
}

// A new name begins without pixels.
void TexturePage::Bind() {
  if (glName_.IsAlive()) return glBindTexture(GL_TEXTURE_2D, glName_.name);
  unsigned name = 0;
  glGenTextures(1, &name);
  glName_ = GlName::Of(name);
  glBindTexture(GL_TEXTURE_2D, name);
  // The default minifying filter wants mipmaps, and ES 2 wants clamping where sides are no powers
  // of two; otherwise the texture would sample as black.
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
}

// A frame need not have an alpha channel to copy.
void TexturePage::CopyFrame() {
  if (!HasGl()) return;
  Bind();
  glCopyTexImage2D(GL_TEXTURE_2D, 0, GL_RGB, 0, 0, width_, height_, 0);
}

void TexturePage::Write(int x, int y, int width, int height, const void* premultipliedRgba) {
  if (!HasGl()) return;
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  // Asked before Bind, which gives a page without a name a new one.
  const bool isWhole = width == width_ && height == height_, isNew = !glName_.IsAlive();
  Bind();
  if (isNew) {
    // Null reserves storage without filling it; the part follows below.
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width_, height_, 0, GL_RGBA, GL_UNSIGNED_BYTE,
                 isWhole ? premultipliedRgba : nullptr);
    if (isWhole) return;
  }
  glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, width, height, GL_RGBA, GL_UNSIGNED_BYTE, premultipliedRgba);
}

PagePlace::PagePlace(int width, int height, bool mayShare) : width_(width), height_(height) {
  const int side = std::min(kSharedSide, GetLongestTextureSide());
  const int fullWidth = width + 2 * kEdge, fullHeight = height + 2 * kEdge;
  // With pages of 2048 a 1022 by 100 picture still shares, as its frame makes it 1024 wide; one of
  // 1023 gets its own page.
  isShared_ = mayShare && width * height <= kMostSharedPixels && std::max(fullWidth, fullHeight) <= side / 2;
  if (isShared_) {
    TakeSharedPlace(side, fullWidth, fullHeight);
  } else {
    page_ = std::make_shared<TexturePage>(width, height);
  }
  const float pageWidth = page_->width_, pageHeight = page_->height_;
  boxOnPage_ = {x_ / pageWidth, y_ / pageHeight, width / pageWidth, height / pageHeight};
}

void PagePlace::TakeSharedPlace(int side, int width, int height) {
  auto& pages = SharedPages();
  // Dropping dead pages first means that lock below gives a page, and that an empty list tells
  // that none is in use.
  std::erase_if(pages, [](const auto& page) { return page.expired(); });
  std::optional<BoxPacker::Place> place;
  for (auto page = pages.begin(); page != pages.end() && !place; ++page) {
    page_ = page->lock();
    place = page_->room_.Take(width, height);
    if (place) std::rotate(pages.begin(), page, page + 1);  // what comes next is seen together with it
  }
  if (!place) {
    // The first takes most of what a scene shows; the rest needs less room.
    page_ = std::make_shared<TexturePage>(side, pages.empty() ? side : side / 2);
    pages.insert(pages.begin(), page_);
    // This fits: the constructor admits no side longer than half of `side`, which is the lower
    // page's height.
    place = page_->room_.Take(width, height);
  }
  x_ = place->x + kEdge;
  y_ = place->y + kEdge;
}

PagePlace::~PagePlace() {
  // The packer knows the framed box, so its corner lies one edge outside the picture.
  if (isShared_) page_->room_.GiveBack({x_ - kEdge, y_ - kEdge});
}

void PagePlace::Write(const void* premultipliedRgba) {
  if (!HasGl()) return;
  if (!isShared_) return page_->Write(0, 0, width_, height_, premultipliedRgba);
  const size_t rowSize = size_t{4} * width_;
  std::vector<uint8_t> framed;
  framed.reserve((rowSize + 8 * kEdge) * (height_ + 2 * kEdge));
  for (int row = -kEdge; row < height_ + kEdge; ++row) {
    // Rows -1 and height_ repeat the first and last row. A 2 by 2 picture becomes 4 by 4, thus 64
    // bytes.
    const auto* line =
        static_cast<const uint8_t*>(premultipliedRgba) + rowSize * std::clamp(row, 0, height_ - 1);
    framed.insert(framed.end(), line, line + 4);
    framed.insert(framed.end(), line, line + rowSize);
    framed.insert(framed.end(), line + rowSize - 4, line + rowSize);
  }
  page_->Write(x_ - kEdge, y_ - kEdge, width_ + 2 * kEdge, height_ + 2 * kEdge, framed.data());
}

void PagePlace::WritePart(int x, int y, int width, int height, const void* premultipliedRgba) {
  page_->Write(x_ + x, y_ + y, width, height, premultipliedRgba);
}

}  // namespace engine
