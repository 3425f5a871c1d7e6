#pragma once

#include <cairo.h>

#include <filesystem>
#include <memory>
#include <string>

#include "engine/base/geometry.h"

namespace content {

struct SurfaceDeleter {
  void operator()(cairo_surface_t* surface) const { cairo_surface_destroy(surface); }
};
using Surface = std::unique_ptr<cairo_surface_t, SurfaceDeleter>;

// Pictures are drawn finer than they are named, so that wide phones show them sharp.
constexpr double kPixelsPerPoint = 1.5;

// In points, as everything drawn on it.
Surface NewSurface(double width, double height, double pixelsPerPoint = kPixelsPerPoint);
Surface DrawSvg(const std::string& svg);         // in the size that the drawing names; throws Problem
engine::Size GetSize(cairo_surface_t* surface);  // in points

// As the game reads it.
void WritePicture(cairo_surface_t* surface, const std::filesystem::path& path);
Surface ReadPicture(const std::filesystem::path& path);
void WritePng(cairo_surface_t* surface, const std::filesystem::path& path);

}  // namespace content
