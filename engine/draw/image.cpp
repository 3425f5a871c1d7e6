/*
 * Reads packed pixels, PNG and JPEG into RGBA images, and writes the first two. DecodeImage
 * chooses the reader by the leading bytes, and each reader checks the claimed size before it makes
 * room for pixels. A failure gives no image, never a partly filled one. PackPixels puts a plain
 * header before zstd data; UnpackPixels and ReadPackedSize both go through ReadPackedHeader, so
 * they accept the same headers.
 */
#include "engine/draw/image.h"

#include <png.h>
#include <zstd.h>

#include <csetjmp>
#include <cstdio>
#include <cstring>

// Needs <cstdio> before it.
#include <jpeglib.h>

namespace engine {
namespace {

// Small files can claim huge pictures.
constexpr int64_t kMostPixels = 8192 * 8192;

// The sides are compared first and the product is taken in 64 bits, so it can't overflow. With a
// large enough maximum, 16384 by 4096 just passes and 16384 by 8192 does not.
bool IsAcceptable(int64_t width, int64_t height, int maximumSide) {
  return width > 0 && height > 0 && width <= maximumSide && height <= maximumSide &&
         width * height <= kMostPixels;
}

void Premultiply(std::vector<uint8_t>& pixels) {
  for (size_t i = 0; i + 3 < pixels.size(); i += 4) {
    const int alpha = pixels[i + 3];
    if (alpha == 255) continue;
    // Adding 127 rounds to the nearest: 100 with alpha 130 gives 13127 / 255 = 51, where plain
    // division would give 50.
    for (size_t part = i; part < i + 3; ++part)
      pixels[part] = static_cast<uint8_t>((pixels[part] * alpha + 127) / 255);
  }
}

std::optional<Image> DecodePng(const void* data, size_t size, int maximumSide) {
  png_image reader{};
  reader.version = PNG_IMAGE_VERSION;
  if (!png_image_begin_read_from_memory(&reader, data, size)) return std::nullopt;
  // Makes libpng convert whatever the file holds to four bytes a pixel. PNG_IMAGE_SIZE depends on
  // it, so it is set first.
  reader.format = PNG_FORMAT_RGBA;
  Image image;
  bool read = false;
  if (IsAcceptable(reader.width, reader.height, maximumSide)) {
    image.width = static_cast<int>(reader.width);
    image.height = static_cast<int>(reader.height);
    image.pixels.resize(PNG_IMAGE_SIZE(reader));
    read = png_image_finish_read(&reader, nullptr, image.pixels.data(), 0, nullptr);
  }
  // Needed when the size was refused, as the reader then still holds its memory.
  png_image_free(&reader);
  if (!read) return std::nullopt;
  Premultiply(image.pixels);
  return image;
}

// Before the compressed pixels of a packed picture.
struct PackedHeader {
  char magic[8];
  uint32_t width, height;
  float pointsWide, pointsHigh;
};
constexpr int kPackingLevel = 9;  // of zstd: the build does it once, reading costs the same
// Eight bytes count; the ninth is the closing zero, which is neither written nor compared.
constexpr char kPackedMagic[9] = "\x89PIXELS\n";

std::optional<PackedHeader> ReadPackedHeader(const void* data, size_t size, int maximumSide) {
  PackedHeader header;
  if (size < sizeof header || std::memcmp(data, kPackedMagic, sizeof header.magic) != 0) return std::nullopt;
  std::memcpy(&header, data, sizeof header);
  // Written as "not greater than 0" so that NaN is refused too. A picture may not claim more
  // points than it has pixels.
  if (!IsAcceptable(header.width, header.height, maximumSide) || !(header.pointsWide > 0) ||
      !(header.pointsHigh > 0) || header.pointsWide > header.width || header.pointsHigh > header.height)
    return std::nullopt;
  return header;
}

std::optional<Image> UnpackPixels(const void* data, size_t size, int maximumSide) {
  const std::optional<PackedHeader> header = ReadPackedHeader(data, size, maximumSide);
  if (!header) return std::nullopt;
  Image image{static_cast<int>(header->width), static_cast<int>(header->height)};
  image.points = {header->pointsWide, header->pointsHigh};
  image.pixels.resize(size_t{4} * image.width * image.height);
  const size_t read = ZSTD_decompress(image.pixels.data(), image.pixels.size(),
                                      static_cast<const char*>(data) + sizeof *header, size - sizeof *header);
  // Errors of zstd come back as very large sizes, so this one comparison catches them as well as
  // data that is too short.
  if (read != image.pixels.size()) return std::nullopt;
  return image;
}

// The manager must stay the first member: the error handler gets a pointer to it and casts that to
// the whole struct.
struct JpegErrors {
  jpeg_error_mgr manager;
  jmp_buf leave;
};

// Nothing with a destructor is made here: an error jumps out of it.
bool ReadJpeg(jpeg_decompress_struct& reader, JpegErrors& errors, const void* data, size_t size,
              int maximumSide, Image& image) {
  reader.err = jpeg_std_error(&errors.manager);
  errors.manager.error_exit = [](j_common_ptr state) {
    longjmp(reinterpret_cast<JpegErrors*>(state->err)->leave, 1);
  };
  errors.manager.output_message = [](j_common_ptr) {};
  // Errors in the calls below jump back to here, so this has to stand before the first of them.
  if (setjmp(errors.leave)) return false;
  jpeg_create_decompress(&reader);
  jpeg_mem_src(&reader, static_cast<const unsigned char*>(data), size);
  if (jpeg_read_header(&reader, TRUE) != JPEG_HEADER_OK) return false;
  if (!IsAcceptable(reader.image_width, reader.image_height, maximumSide)) return false;
  // Reading the header sets a default, so this must come after it and before the start. The fourth
  // byte is filled with 255, so nothing needs to be premultiplied.
  reader.out_color_space = JCS_EXT_RGBA;
  jpeg_start_decompress(&reader);
  image.width = static_cast<int>(reader.output_width);
  image.height = static_cast<int>(reader.output_height);
  image.pixels.resize(size_t{4} * image.width * image.height);
  // The library itself advances output_scanline with each row it delivers.
  while (reader.output_scanline < reader.output_height) {
    JSAMPROW row = &image.pixels[size_t{4} * image.width * reader.output_scanline];
    jpeg_read_scanlines(&reader, &row, 1);
  }
  return jpeg_finish_decompress(&reader);
}

std::optional<Image> DecodeJpeg(const void* data, size_t size, int maximumSide) {
  jpeg_decompress_struct reader{};
  JpegErrors errors;
  Image image;
  const bool read = ReadJpeg(reader, errors, data, size, maximumSide, image);
  // Done out here so that it also happens after an error jump. The reader began as zeros, so this
  // works even if creating it failed.
  jpeg_destroy_decompress(&reader);
  if (!read) return std::nullopt;
  return image;
}

}  // namespace

std::optional<Image> DecodeImage(const void* data, size_t size, int maximumSide) {
  const auto startsWith = [&](const char* magic, size_t length) {
    return size > length && std::memcmp(data, magic, length) == 0;
  };
  if (startsWith(kPackedMagic, 8)) return UnpackPixels(data, size, maximumSide);
  if (startsWith("\x89PNG\r\n\x1a\n", 8)) return DecodePng(data, size, maximumSide);
  if (startsWith("\xff\xd8\xff", 3)) return DecodeJpeg(data, size, maximumSide);
  return std::nullopt;
}

std::optional<Size> ReadPackedSize(const void* data, size_t size, int maximumSide) {
  const std::optional<PackedHeader> header = ReadPackedHeader(data, size, maximumSide);
  if (!header) return std::nullopt;
  return Size{header->pointsWide, header->pointsHigh};
}

// GetSize puts the pixel size in place of missing points, since ReadPackedHeader refuses a size of
// 0.
std::string PackPixels(const Image& image) {
  PackedHeader header{{},
                      static_cast<uint32_t>(image.width),
                      static_cast<uint32_t>(image.height),
                      image.GetSize().width,
                      image.GetSize().height};
  std::memcpy(header.magic, kPackedMagic, sizeof header.magic);
  // Room for the worst case that zstd can produce, cut to the true length afterwards.
  std::string packed(sizeof header + ZSTD_compressBound(image.pixels.size()), '\0');
  std::memcpy(packed.data(), &header, sizeof header);
  packed.resize(sizeof header + ZSTD_compress(packed.data() + sizeof header, packed.size() - sizeof header,
                                              image.pixels.data(), image.pixels.size(), kPackingLevel));
  return packed;
}

// Colours are written as they are, not divided by alpha, so only opaque pictures keep their look.
std::string EncodePng(const Image& image) {
  png_image writer{};
  writer.version = PNG_IMAGE_VERSION;
  writer.width = image.width;
  writer.height = image.height;
  writer.format = PNG_FORMAT_RGBA;
  // An upper bound at first; writing replaces it with the true length.
  png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(writer);
  std::string png(size, '\0');
  if (!png_image_write_to_memory(&writer, png.data(), &size, 0, image.pixels.data(), 0, nullptr)) return "";
  png.resize(size);
  return png;
}

}  // namespace engine
