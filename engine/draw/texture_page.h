#pragma once

#include <memory>

#include "engine/base/geometry.h"
#include "engine/draw/box_packer.h"
#include "engine/draw/gl_name.h"

namespace engine {

// What GL calls a texture. A large picture has one for itself; small ones lie side by side on shared pages,
// so that neighbours in the scene are drawn in one call.
class TexturePage {
 public:
  TexturePage(int width, int height) : width_(width), height_(height), room_(width, height) {}
  ~TexturePage();
  TexturePage(const TexturePage&) = delete;
  TexturePage& operator=(const TexturePage&) = delete;

  unsigned GetGlName() const { return glName_.IsAlive() ? glName_.name : 0; }
  // Replaces an area. After a lost context the page begins anew.
  void Write(int x, int y, int width, int height, const void* premultipliedRgba);
  void CopyFrame();  // what was drawn last, upside down

 private:
  void Bind();
  friend class PagePlace;
  int width_, height_;
  BoxPacker room_;
  GlName glName_;
};

// Where a picture lies; free again when this dies.
class PagePlace {
 public:
  PagePlace(int width, int height, bool mayShare = true);
  ~PagePlace();
  PagePlace(const PagePlace&) = delete;
  PagePlace& operator=(const PagePlace&) = delete;

  const TexturePage& GetPage() const { return *page_; }
  const Rect& GetBoxOnPage() const { return boxOnPage_; }  // 0 to 1
  int GetWidth() const { return width_; }
  int GetHeight() const { return height_; }

  void Write(const void* premultipliedRgba);
  void WritePart(int x, int y, int width, int height, const void* premultipliedRgba);
  void CopyFrame() { page_->CopyFrame(); }  // only where nobody shares

 private:
  void TakeSharedPlace(int side, int width, int height);

  std::shared_ptr<TexturePage> page_;
  int x_ = 0, y_ = 0, width_, height_;
  bool isShared_;
  Rect boxOnPage_;
};

int GetLongestTextureSide();

}  // namespace engine
