#include "content/tool/drawing.h"

#include <librsvg/rsvg.h>

#include <cmath>

#include "content/tool/problem.h"

namespace content {

Surface NewSurface(int width, int height) {
  Surface surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height));
  if (cairo_surface_status(surface.get()) != CAIRO_STATUS_SUCCESS) {
    throw Problem("no picture of " + std::to_string(width) + " x " + std::to_string(height) + " can be made");
  }
  return surface;
}

Surface DrawSvg(const std::string& svg) {
  GError* error = nullptr;
  std::unique_ptr<RsvgHandle, void (*)(void*)> handle(
      rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), &error),
      g_object_unref);
  if (error != nullptr) {
    Problem problem(std::string("the drawing is no SVG: ") + error->message);
    g_error_free(error);
    throw problem;
  }
  double width = 0, height = 0;
  if (!rsvg_handle_get_intrinsic_size_in_pixels(handle.get(), &width, &height) || width < 1 || height < 1) {
    throw Problem("the drawing's <svg> needs a width and a height");
  }
  const int columns = static_cast<int>(std::ceil(width)), rows = static_cast<int>(std::ceil(height));
  Surface surface = NewSurface(columns, rows);
  std::unique_ptr<cairo_t, void (*)(cairo_t*)> cairo(cairo_create(surface.get()), cairo_destroy);
  const RsvgRectangle area{0, 0, width, height};
  if (!rsvg_handle_render_document(handle.get(), cairo.get(), &area, &error)) {
    Problem problem(std::string("the drawing can't be drawn: ") + error->message);
    g_error_free(error);
    throw problem;
  }
  return surface;
}

Surface ReadPng(const std::filesystem::path& path) {
  Surface surface(cairo_image_surface_create_from_png(path.c_str()));
  if (cairo_surface_status(surface.get()) != CAIRO_STATUS_SUCCESS)
    throw Problem(path, 0, "is no readable picture");
  return surface;
}

void WritePng(cairo_surface_t* surface, const std::filesystem::path& path) {
  if (cairo_surface_write_to_png(surface, path.c_str()) != CAIRO_STATUS_SUCCESS) {
    throw Problem(path, 0, "can't be written");
  }
}

}  // namespace content
