/*
 * Lays the matching pictures of a folder out in rows on a single sheet and saves it as a PNG. A
 * first pass reads the files in path order and gives them cells, and a second one draws the cells,
 * because the height of the sheet is known only when the last cell has its place. Between the
 * passes the cells own the pictures.
 */
#include "content/tool/contact_sheet.h"

#include <algorithm>
#include <cmath>
#include <iostream>
#include <vector>

#include "content/tool/drawing.h"

namespace content {

void WriteContactSheet(const std::filesystem::path& folder, const std::filesystem::path& png,
                       const std::string& word, bool shapes) {
  constexpr int kWidth = 1500, kTallest = 6000, kLabel = 26;
  const int largest = shapes ? 64 : 360;
  struct Cell {
    Surface picture;
    std::string name;
    double scale;
    int x, y;
  };
  std::vector<std::filesystem::path> files;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
    const std::string path = std::filesystem::relative(entry.path(), folder);
    if (path.ends_with(".png") && path.find(word) != std::string::npos) files.push_back(path);
  }
  std::sort(files.begin(), files.end());
  std::vector<Cell> cells;
  int x = 0, y = 0, row = 0;
  for (const auto& file : files) {
    std::cout << file.string() << "\n";
    Surface picture = ReadPicture(folder / file);
    const int width = std::lround(GetSize(picture.get()).width);
    const int height = std::lround(GetSize(picture.get()).height);
    // Only shrinks: 720 x 360 points with a limit of 360 gets 0.5, while a smaller picture keeps
    // 1.
    const double scale = std::min(1.0, static_cast<double>(largest) / std::max(width, height));
    const int cell = std::max(110, static_cast<int>(width * scale) + 10);
    if (x + cell > kWidth) {
      x = 0;
      y += row;
      row = 0;
    }
    // As y grows only at a wrap, a row that has begun is still filled to its end.
    if (y > kTallest) break;
    cells.push_back({std::move(picture),
                     file.filename().string() + "\n" + std::to_string(width) + " x " + std::to_string(height),
                     scale, x, y});
    x += cell;
    row = std::max(row, static_cast<int>(height * scale) + kLabel + 8);
  }
  // With a scale of 1, a point of the sheet is one pixel.
  Surface sheet = NewSurface(kWidth, y + row + 4, 1);
  cairo_t* cairo = cairo_create(sheet.get());
  cairo_set_source_rgb(cairo, 0.55, 0.68, 0.78);
  cairo_paint(cairo);
  cairo_set_font_size(cairo, 10);
  for (const Cell& cell : cells) {
    cairo_save(cairo);
    cairo_translate(cairo, cell.x + 4, cell.y + kLabel);
    cairo_scale(cairo, cell.scale, cell.scale);
    if (shapes) {
      cairo_set_source_rgb(cairo, 0, 0, 0);
      // The mask takes only the picture's alpha, so its colours don't matter.
      cairo_mask_surface(cairo, cell.picture.get(), 0, 0);
    } else {
      cairo_set_source_surface(cairo, cell.picture.get(), 0, 0);
      cairo_paint(cairo);
    }
    cairo_restore(cairo);
    cairo_set_source_rgb(cairo, 0, 0, 0);
    // Cairo's simple text call breaks no lines, so the two halves are drawn apart, both within the
    // kLabel points above the picture.
    const size_t line = cell.name.find('\n');
    cairo_move_to(cairo, cell.x + 4, cell.y + 11);
    cairo_show_text(cairo, cell.name.substr(0, line).c_str());
    cairo_move_to(cairo, cell.x + 4, cell.y + 22);
    cairo_show_text(cairo, cell.name.substr(line + 1).c_str());
  }
  cairo_destroy(cairo);
  WritePng(sheet.get(), png);
}

}  // namespace content
