#pragma once

#include <cairo.h>

#include <filesystem>
#include <memory>
#include <string>

namespace content {

struct SurfaceDeleter {
  void operator()(cairo_surface_t* surface) const { cairo_surface_destroy(surface); }
};
using Surface = std::unique_ptr<cairo_surface_t, SurfaceDeleter>;

Surface NewSurface(int width, int height);
Surface DrawSvg(const std::string& svg);  // in the size that the drawing names; throws Problem
Surface ReadPng(const std::filesystem::path& path);
void WritePng(cairo_surface_t* surface, const std::filesystem::path& path);

}  // namespace content
