/*
 * Measures text with cairo on a 1x1 surface and a context that are made once and kept; callers on
 * several threads take turns through a mutex.
 */
#include "content/tool/text_width.h"

#include <mutex>

#include "content/tool/drawing.h"

namespace content {

double TextWidth(const std::string& text, const std::string& family) {
  static std::mutex mutex;
  std::lock_guard lock(mutex);
  static const Surface surface = NewSurface(1, 1);
  static cairo_t* cairo = [] {
    cairo_t* made = cairo_create(surface.get());
    cairo_font_options_t* options = cairo_font_options_create();
    cairo_font_options_set_hint_metrics(options, CAIRO_HINT_METRICS_OFF);
    cairo_set_font_options(made, options);
    cairo_font_options_destroy(options);
    // Measured at size 100 with unrounded metrics, then divided: an advance of 250 gives 2.5.
    cairo_set_font_size(made, 100);
    return made;
  }();
  cairo_select_font_face(cairo, family.c_str(), CAIRO_FONT_SLANT_NORMAL, CAIRO_FONT_WEIGHT_BOLD);
  cairo_text_extents_t extents;
  cairo_text_extents(cairo, text.c_str(), &extents);
  return extents.x_advance / 100;
}

}  // namespace content
