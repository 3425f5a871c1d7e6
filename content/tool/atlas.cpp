/*
 * Cuts the empty edges off a set of pictures, packs what is left into one sheet and writes it
 * beside a property list that says where each frame lies. WriteAtlas drives it: Trim measures each
 * picture, then Pack places them all for one trial width after another. Placed carries a frame
 * through these steps and points into the vector WriteAtlas owns, so that vector must not change
 * meanwhile. The packing counts in pixels, the list in points.
 */
#include "content/tool/atlas.h"

#include <algorithm>
#include <cstdint>
#include <fstream>
#include <iomanip>
#include <sstream>

#include "content/tool/problem.h"

namespace content {
namespace {

// In pixels, as everything here but what the list says.
constexpr int kLargest = 2048;
constexpr int kGap = 2;  // keeps a neighbour out of a frame's filtered edge

struct Placed {
  const AtlasFrame* frame;
  engine::Size size;  // untrimmed, in points
  int trimX, trimY;   // taken off both opposite sides: a frame is drawn about its centre
  int width, height;
  int x = 0, y = 0;
};

// Finds the box of pixels that aren't 0 and cuts the smaller of two opposite margins off both
// sides. In a picture 10 wide with pixels in columns 2 to 6 the margins are 2 and 3, so trimX is 2
// and 6 columns stay.
Placed Trim(const AtlasFrame& frame) {
  cairo_surface_t* surface = frame.picture.get();
  const int width = cairo_image_surface_get_width(surface), height = cairo_image_surface_get_height(surface);
  const int stride = cairo_image_surface_get_stride(surface);
  const unsigned char* data = cairo_image_surface_get_data(surface);
  int left = width, right = -1, bottom = height, top = -1;
  for (int y = 0; y < height; ++y) {
    const auto* row = reinterpret_cast<const uint32_t*>(data + static_cast<ptrdiff_t>(y) * stride);
    for (int x = 0; x < width; ++x) {
      if (row[x] == 0) continue;
      left = std::min(left, x);
      right = std::max(right, x);
      bottom = std::min(bottom, y);
      top = std::max(top, y);
    }
  }
  const engine::Size size = GetSize(surface);
  // An empty picture keeps its middle, so that it still has a frame: a width of 10 gives a trim of
  // 4 and 2 pixels, a width of 9 a trim of 4 and 1 pixel.
  if (right < 0)
    return {&frame, size, (width - 1) / 2, (height - 1) / 2, 1 + (width - 1) % 2, 1 + (height - 1) % 2};
  const int trimX = std::min(left, width - 1 - right), trimY = std::min(bottom, height - 1 - top);
  return {&frame, size, trimX, trimY, width - 2 * trimX, height - 2 * trimY};
}

// Rows of falling height. Returns the height used.
int Pack(std::vector<Placed>& frames, int width) {
  int x = 0, y = 0, rowHeight = 0;
  for (Placed& placed : frames) {
    // Can't happen at the start of a row, since WriteAtlas tries no width below that of the widest
    // frame.
    if (x + placed.width > width) {
      x = 0;
      y += rowHeight + kGap;
      rowHeight = 0;
    }
    placed.x = x;
    placed.y = y;
    x += placed.width + kGap;
    rowHeight = std::max(rowHeight, placed.height);
  }
  return y + rowHeight;
}

}  // namespace

void WriteAtlas(const std::filesystem::path& list, std::vector<AtlasFrame> frames) {
  std::vector<Placed> placed;
  int widest = 0;
  for (const AtlasFrame& frame : frames) {
    placed.push_back(Trim(frame));
    widest = std::max(widest, placed.back().width);
  }
  // Pack makes a row as high as its tallest frame, so neighbours of like height waste little.
  // Frames of equal height keep the order they came in.
  std::stable_sort(placed.begin(), placed.end(),
                   [](const Placed& a, const Placed& b) { return a.height > b.height; });
  // Three frames of 60 x 60 need a height of 184 at width 64. At 128 two fit side by side, 60 + 2
  // + 60 = 122, the third goes below, and the height of 122 ends the search. The last call of Pack
  // is the one for the final width, so the places fit it.
  int width = 64, height = 0;
  while (width < widest) width *= 2;
  while ((height = Pack(placed, width)) > width && width < kLargest) width *= 2;
  if (height > kLargest || width > kLargest) {
    throw Problem("the atlas needs " + std::to_string(width) + " x " + std::to_string(height) +
                  " pixels, more than " + std::to_string(kLargest) + " x " + std::to_string(kLargest) +
                  ": divide it");
  }

  Surface sheet = NewSurface(width / kPixelsPerPoint, height / kPixelsPerPoint);
  // With scale 1 the drawing below counts in pixels, as Pack did; the real scale returns before
  // WritePicture.
  cairo_surface_set_device_scale(sheet.get(), 1, 1);
  cairo_t* cairo = cairo_create(sheet.get());
  for (const Placed& one : placed) {
    cairo_surface_set_device_scale(one.frame->picture.get(), 1, 1);
    // Moves the picture so that its first kept pixel falls on the frame's place; the rectangle
    // holds back the trimmed edges.
    cairo_set_source_surface(cairo, one.frame->picture.get(), one.x - one.trimX, one.y - one.trimY);
    cairo_rectangle(cairo, one.x, one.y, one.width, one.height);
    cairo_fill(cairo);
  }
  cairo_destroy(cairo);
  std::filesystem::path picture = list;
  picture.replace_extension(".png");
  cairo_surface_set_device_scale(sheet.get(), kPixelsPerPoint, kPixelsPerPoint);
  WritePicture(sheet.get(), picture);

  std::sort(placed.begin(), placed.end(),
            [](const Placed& a, const Placed& b) { return a.frame->name < b.frame->name; });
  std::ofstream out(list);
  out << "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n<plist version=\"1.0\">\n<dict>\n  <key>frames</key>\n "
         " <dict>\n";
  const auto pair = [](double x, double y) {
    std::ostringstream text;
    text << std::setprecision(8) << '{' << x / kPixelsPerPoint << ',' << y / kPixelsPerPoint << '}';
    return text.str();
  };
  for (const Placed& one : placed) {
    out << "    <key>" << one.frame->name << "</key>\n    <dict><key>frame</key><string>{"
        << pair(one.x, one.y) << ',' << pair(one.width, one.height)
        << "}</string><key>rotated</key><false/><key>sourceSize</key>"
        << "<string>{" << one.size.width << ',' << one.size.height << "}</string></dict>\n";
  }
  out << "  </dict>\n  <key>metadata</key>\n  "
         "<dict><key>format</key><integer>2</integer><key>size</key><string>"
      << pair(width, height) << "</string><key>textureFileName</key><string>" << picture.filename().string()
      << "</string></dict>\n</dict>\n</plist>\n";
  if (!out.flush()) throw Problem(list, 0, "can't be written");
}

}  // namespace content
