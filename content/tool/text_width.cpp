#include "content/tool/text_width.h"

#include <cairo-ft.h>

#include <mutex>

#include "content/tool/bitmap_font.h"
#include "content/tool/drawing.h"
#include "content/tool/problem.h"

namespace content {

double TextWidth(const std::string& text) {
  static std::mutex mutex;
  std::lock_guard lock(mutex);
  static cairo_t* cairo = [] {
    FT_Library library = nullptr;
    FT_Face face = nullptr;
    FT_Init_FreeType(&library);
    if (FT_New_Face(library, FindFont(kLetterFamily, kLetterStyle).c_str(), 0, &face) != 0) {
      throw Problem("the font of the pictures can't be read");
    }
    static Surface surface = NewSurface(1, 1);
    cairo_t* made = cairo_create(surface.get());
    cairo_set_font_face(made, cairo_ft_font_face_create_for_ft_face(face, FT_LOAD_NO_HINTING));
    cairo_set_font_size(made, 100);
    return made;
  }();
  cairo_text_extents_t extents;
  cairo_text_extents(cairo, text.c_str(), &extents);
  return extents.x_advance / 100;
}

}  // namespace content
