/*
 * Creates bitmaps whose pixels Cairo and the program's own code can both write, and converts them
 * from and to PNG. The constructor takes zeroed pixel memory and wraps a Cairo surface around it
 * without a copy. Decoding therefore lets Cairo read the PNG into a surface of its own, and then
 * paints that onto a new Surface.
 */
#include "platform/drawing/surface.h"

#include <algorithm>
#include <atomic>
#include <bit>
#include <cstring>
#include <fstream>

#include "platform/core/exception.h"
#include "platform/drawing/native.h"
#include "platform/drawing/pixel_memory.h"

namespace platform {
namespace {

// Atomic, because surfaces are created on several threads at once. The first serial is 1.
std::atomic<std::uint64_t> lastSurfaceSerial{0};

// Checked before decoding, because a few downloaded bytes can claim gigabytes of pixels.
bool PngFitsASurface(std::string_view bytes) {
  // A PNG starts with a signature of 8 bytes and the length and type of its first chunk, 4 bytes
  // each. Then follow width and height, with the highest byte first.
  constexpr std::size_t WidthAt = 16, HeightAt = 20;
  const auto fits = [bytes](std::size_t at) {
    std::uint32_t side = 0;
    for (const char byte : bytes.substr(at, 4)) side = side << 8 | static_cast<unsigned char>(byte);
    return side <= Surface::LongestSide;
  };
  return bytes.size() >= HeightAt + 4 && fits(WidthAt) && fits(HeightAt);
}

}  // namespace

Surface::Surface(int width, int height)
    : _width(std::clamp(width, 1, LongestSide)),
      _height(std::clamp(height, 1, LongestSide)),
      _serial(++lastSurfaceSerial) {
  const std::size_t count = static_cast<std::size_t>(_width) * static_cast<std::size_t>(_height);
  _pixels = {static_cast<std::uint32_t*>(TakePixelMemory(count * sizeof(std::uint32_t))), count};
  _native = cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(_pixels.data()), CAIRO_FORMAT_ARGB32,
                                                _width, _height, _width * static_cast<int>(sizeof(std::uint32_t)));
}

// The Cairo surface points into the pixel memory, so it must go first.
Surface::~Surface() {
  cairo_surface_destroy(_native);
  GiveBackPixelMemory(_pixels.data());
}

Ref<Surface> Surface::DecodePng(std::string_view bytes) {
  if (!PngFitsASurface(bytes)) return nullptr;
  const auto read = [](void* source, unsigned char* data, unsigned length) {
    std::string_view& rest = *static_cast<std::string_view*>(source);
    // Cairo asks for the bytes piece by piece. A truncated file ends here, and DecodePng returns
    // nothing.
    if (rest.size() < length) return CAIRO_STATUS_READ_ERROR;
    std::memcpy(data, rest.data(), length);
    rest.remove_prefix(length);
    return CAIRO_STATUS_SUCCESS;
  };
  const Owned<cairo_surface_t, cairo_surface_destroy> decoded(cairo_image_surface_create_from_png_stream(read, &bytes));
  if (cairo_surface_status(decoded.get()) != CAIRO_STATUS_SUCCESS) return nullptr;
  auto surface =
      Make<Surface>(cairo_image_surface_get_width(decoded.get()), cairo_image_surface_get_height(decoded.get()));
  const Pen pen(*surface);
  cairo_set_source_surface(pen, decoded.get(), 0, 0);
  cairo_paint(pen);
  return surface;
}

std::string Surface::EncodePng() const {
  std::string bytes;
  const auto write = [](void* target, const unsigned char* data, unsigned length) {
    static_cast<std::string*>(target)->append(reinterpret_cast<const char*>(data), length);
    return CAIRO_STATUS_SUCCESS;
  };
  cairo_surface_write_to_png_stream(_native, write, &bytes);
  return bytes;
}

void Surface::SavePng(const std::string& path) const {
  std::ofstream file(path, std::ios::binary);
  // The flush comes before the test, so that an error while writing out the buffer, such as a full
  // disk, is noticed too.
  if (!(file << EncodePng() << std::flush)) throw Exception("Cannot write " + path);
}

Color Surface::Pixel(int x, int y) const {
  if (x < 0 || y < 0 || x >= _width || y >= _height) return Color::Clear();
  // The rotation turns 0xAARRGGBB into 0xRRGGBBAA. The division below undoes the multiplication by
  // alpha: half transparent red is stored as 0x80800000 and returned with a full red of 1. Alpha 0
  // must be handled before it.
  const Color stored = Color::FromRgba(std::rotl(_pixels[y * _width + x], 8));
  if (stored.A == 0) return Color::Clear();
  return {stored.R / stored.A, stored.G / stored.A, stored.B / stored.A, stored.A};
}

void Surface::FindOutIfOpaque() {
  // Alpha is the highest byte, so one comparison is enough: even 0xFEFFFFFF is smaller.
  _isOpaque = std::ranges::all_of(_pixels, [](std::uint32_t pixel) { return pixel >= 0xFF000000; });
}

}  // namespace platform

// Called by the leak sanitizer. The libraries for fonts and for the desktop bus keep their tables until the process
// ends.
extern "C" const char* __lsan_default_suppressions() { return "leak:libfontconfig\nleak:libdbus-1\n"; }
extern "C" const char* __lsan_default_options() { return "print_suppressions=0"; }
