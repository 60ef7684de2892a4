#include "platform/drawing/pictures.h"

#include <algorithm>
#include <filesystem>

#include "platform/core/exception.h"
#include "platform/core/files.h"
#include "platform/core/log.h"
#include "platform/drawing/fingerprint.h"

namespace platform {
namespace {

std::string AsFileName(std::string_view name) {
  std::string plain;
  for (const char letter : name) {
    if (letter == '\'') continue;
    plain += letter == ' ' || letter == '-' ? '_' : static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
  }
  return plain;
}

}  // namespace

Pictures::Pictures(const std::string& folder, std::size_t budget) : _budget(budget) {
  std::vector<std::filesystem::path> files;
  std::error_code noFolder;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder, noFolder)) {
    if (entry.path().extension() == ".svg" || entry.path().extension() == ".png") files.push_back(entry.path());
  }
  std::ranges::sort(files);
  for (const std::filesystem::path& file : files) {
    _names.push_back(file.lexically_relative(folder).replace_extension().string());
    _files[AsFileName(_names.back())] = file.string();
    _files.emplace(AsFileName(file.stem().string()), file.string());
  }
}

Ref<const Picture> Pictures::Get(std::string_view name) {
  const auto known = _pictures.find(name);
  if (known != _pictures.end() && known->second) return known->second;
  Ref<const Picture> picture = Load(name);
  return _pictures[std::string(name)] = std::move(picture);
}

Ref<const Picture> Pictures::Find(std::string_view name) {
  if (const auto known = _pictures.find(name); known != _pictures.end()) return known->second;
  try {
    return Get(name);
  } catch (const Exception& problem) {
    _pictures.emplace(name, nullptr);
    Log::Error(problem.Message());
    return nullptr;
  }
}

Ref<const Picture> Pictures::Load(std::string_view name) const {
  const std::size_t stop = std::min(name.find('.'), name.size());
  const auto file = _files.find(AsFileName(name.substr(0, stop)));
  if (file == _files.end()) throw Exception("There is no picture \"" + std::string(name) + "\"");
  const std::string& path = file->second;
  std::string content = ReadFile(path);
  if (path.ends_with(".png")) {
    Ref<Surface> bitmap = Surface::DecodePng(content);
    if (!bitmap) throw Exception(path + ": not a PNG that can be read");
    return Make<Picture>(std::move(bitmap));
  }

  std::string variants;
  for (std::string_view rest = name.substr(stop); !rest.empty();) {
    const std::string_view selector = rest.substr(0, rest.find('.', 1));
    if (content.find(selector) == std::string::npos) throw Exception(path + ": no variant " + std::string(selector));
    variants.append(selector.substr(1)).push_back(' ');
    rest.remove_prefix(selector.size());
  }
  try {
    return Make<Picture>(std::move(content), variants);
  } catch (const Exception& problem) {
    throw Exception(path + ": " + problem.Message());
  }
}

Ref<const Surface> Pictures::Rasterized(const Picture& picture, Vector2 size, float density) {
  // Sizes that differ by less than a pixel share their surface.
  const Vector2 pixels{std::round(size.X * density), std::round(size.Y * density)};
  return Keep(Fingerprint().Add(picture.Serial(), pixels, density).Value(), [&] {
    return picture.Rasterize(Vector2{std::max(pixels.X, 1.0f), std::max(pixels.Y, 1.0f)} / density, density);
  });
}

Ref<const Surface> Pictures::Tinted(const Ref<const Surface>& surface, const Tint& tint) {
  if (tint == Tint()) return surface;
  return Keep(Fingerprint().Add(tint, surface->Serial()).Value(), [&] { return platform::Tinted(*surface, tint); });
}

Ref<const Surface> Pictures::Keep(std::uint64_t key, FunctionRef<Ref<Surface>()> make) {
  if (const auto kept = _surfaces.find(key); kept != _surfaces.end()) {
    kept->second.LastUse = ++_uses;
    return kept->second.Pixels;
  }
  const Ref<const Surface> surface = make();
  _surfaces.emplace(key, Kept{surface, ++_uses});
  _bytes += surface->Pixels().size_bytes();
  if (_bytes > _budget) DropOldest();
  return surface;
}

// Down to half of the budget, so that it is seldom done.
void Pictures::DropOldest() {
  std::vector<std::pair<std::uint64_t, std::uint64_t>> byAge;
  for (const auto& [key, kept] : _surfaces) byAge.emplace_back(kept.LastUse, key);
  std::ranges::sort(byAge);
  for (const auto& [lastUse, key] : byAge) {
    if (_bytes <= _budget / 2) break;
    _bytes -= _surfaces.extract(key).mapped().Pixels->Pixels().size_bytes();
  }
}

}  // namespace platform
