/*
 * Turns SVG texts and picture files into Cairo surfaces and writes surfaces out again, as the
 * engine's packed pixels or as PNG. A surface carries its size in points as a device scale over
 * its pixels: whatever makes a surface for callers sets that scale, and GetSize divides by it.
 * Pixels that pass between Cairo and the engine go through SwapColours. What fails is thrown as a
 * Problem.
 */
#include "content/tool/drawing.h"

#include <librsvg/rsvg.h>

#include <algorithm>
#include <cmath>
#include <fstream>

#include "content/tool/problem.h"
#include "content/tool/source.h"
#include "engine/draw/image.h"

namespace content {

namespace {

Surface NewPixels(int width, int height) {
  Surface surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height));
  // Cairo reports a failure through the status of the surface, not with a null pointer.
  if (cairo_surface_status(surface.get()) != CAIRO_STATUS_SUCCESS) {
    throw Problem("no picture of " + std::to_string(width) + " x " + std::to_string(height) + " can be made");
  }
  return surface;
}

// Cairo has the blue byte first, the engine the red one.
void SwapColours(const uint8_t* from, uint8_t* to, int pixels) {
  // Works in both directions, as swapping twice restores the order. The buffers must differ, or
  // the first write would destroy the byte that the third one needs. Rows can be run through as
  // one block, since Cairo adds no padding to rows of four-byte pixels.
  for (int i = 0; i < 4 * pixels; i += 4) {
    to[i] = from[i + 2];
    to[i + 1] = from[i + 1];
    to[i + 2] = from[i];
    to[i + 3] = from[i + 3];
  }
}

}  // namespace

Surface NewSurface(double width, double height, double pixelsPerPoint) {
  const int columns = std::max(1l, std::lround(width * pixelsPerPoint));
  const int rows = std::max(1l, std::lround(height * pixelsPerPoint));
  Surface surface = NewPixels(columns, rows);
  // The scale comes from the rounded pixel counts, not from pixelsPerPoint, so that GetSize gives
  // back the size asked for: 33 points at 1.5 make 50 pixels and a scale of 50 / 33. Width and
  // height must be above zero, as they divide here.
  cairo_surface_set_device_scale(surface.get(), columns / width, rows / height);
  return surface;
}

engine::Size GetSize(cairo_surface_t* surface) {
  double x = 1, y = 1;
  cairo_surface_get_device_scale(surface, &x, &y);
  return {static_cast<float>(cairo_image_surface_get_width(surface) / x),
          static_cast<float>(cairo_image_surface_get_height(surface) / y)};
}

Surface DrawSvg(const std::string& svg) {
  GError* error = nullptr;
  std::unique_ptr<RsvgHandle, void (*)(void*)> handle(
      rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), &error),
      g_object_unref);
  if (error != nullptr) {
    // The message is copied first, because g_error_free releases it.
    Problem problem(std::string("the drawing is no SVG: ") + error->message);
    g_error_free(error);
    throw problem;
  }
  double width = 0, height = 0;
  if (!rsvg_handle_get_intrinsic_size_in_pixels(handle.get(), &width, &height) || width < 1 || height < 1) {
    throw Problem("the drawing's <svg> needs a width and a height");
  }
  // A fraction of a point gets a whole one, so 40.2 becomes 41.
  width = std::ceil(width);
  height = std::ceil(height);
  Surface surface = NewSurface(width, height);
  // Groups and blurs look at the scale of the drawing alone.
  double scaleX = 1, scaleY = 1;
  cairo_surface_get_device_scale(surface.get(), &scaleX, &scaleY);
  cairo_surface_set_device_scale(surface.get(), 1, 1);
  std::unique_ptr<cairo_t, void (*)(cairo_t*)> cairo(cairo_create(surface.get()), cairo_destroy);
  // The context takes over the scale that the surface has just lost, so the area below is still in
  // points.
  cairo_scale(cairo.get(), scaleX, scaleY);
  const RsvgRectangle area{0, 0, width, height};
  if (!rsvg_handle_render_document(handle.get(), cairo.get(), &area, &error)) {
    Problem problem(std::string("the drawing can't be drawn: ") + error->message);
    g_error_free(error);
    throw problem;
  }
  // Without this, GetSize would answer in pixels, such as 62 for a drawing of 41 points.
  cairo_surface_set_device_scale(surface.get(), scaleX, scaleY);
  return surface;
}

void WritePicture(cairo_surface_t* surface, const std::filesystem::path& path) {
  // Pending drawing has to reach the memory before the pixels are read directly.
  cairo_surface_flush(surface);
  engine::Image image{cairo_image_surface_get_width(surface), cairo_image_surface_get_height(surface)};
  image.points = GetSize(surface);
  image.pixels.resize(size_t{4} * image.width * image.height);
  SwapColours(cairo_image_surface_get_data(surface), image.pixels.data(), image.width * image.height);
  std::ofstream out(path, std::ios::binary);
  // The flush belongs to the check: an error may show only when the buffered bytes are written. A
  // file that didn't open fails here too.
  if (!(out << engine::PackPixels(image)).flush()) throw Problem(path, 0, "can't be written");
}

Surface ReadPicture(const std::filesystem::path& path) {
  const std::string bytes = ReadTextFile(path);
  const auto image = engine::DecodeImage(bytes.data(), bytes.size(), 32767);
  if (!image) throw Problem(path, 0, "is no readable picture");
  // The size is in pixels already, so NewSurface with its rounding is passed over and the scale is
  // set below.
  Surface surface = NewPixels(image->width, image->height);
  SwapColours(image->pixels.data(), cairo_image_surface_get_data(surface.get()),
              image->width * image->height);
  // Tells Cairo that the memory was changed behind its back.
  cairo_surface_mark_dirty(surface.get());
  const engine::Size size = image->GetSize();
  cairo_surface_set_device_scale(surface.get(), image->width / size.width, image->height / size.height);
  return surface;
}

void WritePng(cairo_surface_t* surface, const std::filesystem::path& path) {
  // Cairo converts its own byte order for PNG, so no swap is needed.
  if (cairo_surface_write_to_png(surface, path.c_str()) != CAIRO_STATUS_SUCCESS) {
    throw Problem(path, 0, "can't be written");
  }
}

}  // namespace content
