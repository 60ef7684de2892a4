/*
 * Finds picture files by loosely written names, opens them on first use, and caches their pixels
 * by a hash of what they depend on. A request for pixels becomes an Order with a key, a draw
 * function and a cache. Fetch draws a missing surface at once, while Take lists it from TakeOrders
 * until DrawOrders finds the list empty. Only the draw functions run in parallel. The maps, caches
 * and list are used without a lock.
 */
#include "platform/drawing/pictures.h"

#include <tbb/parallel_for.h>

#include <algorithm>
#include <filesystem>

#include "platform/core/exception.h"
#include "platform/core/files.h"
#include "platform/core/log.h"
#include "platform/drawing/fingerprint.h"

namespace platform {
namespace {

// The index and the lookups both use this form, so "Miller's Cat" and "millers-cat" both become
// "millers_cat". Slashes stay, so paths work too.
std::string AsFileName(std::string_view name) {
  std::string plain;
  for (const char letter : name) {
    if (letter == '\'') continue;
    plain += letter == ' ' || letter == '-' ? '_' : static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
  }
  return plain;
}

// `selectors` is empty or starts with a full stop: ".amber.pressed" becomes the class list "amber
// pressed ".
Ref<const Picture> Open(const std::string& path, std::string_view selectors) {
  std::string content = ReadFile(path);
  if (path.ends_with(".png")) {
    Ref<Surface> bitmap = Surface::DecodePng(content);
    if (!bitmap) throw Exception(path + ": not a PNG that can be read");
    return Make<Picture>(std::move(bitmap));
  }

  std::string variants;
  for (std::string_view rest = selectors; !rest.empty();) {
    const std::string_view selector = rest.substr(0, rest.find('.', 1));
    if (content.find(selector) == std::string::npos) throw Exception(path + ": no variant " + std::string(selector));
    variants.append(selector.substr(1)).push_back(' ');
    rest.remove_prefix(selector.size());
  }
  return Make<Picture>(std::move(content), variants, path);
}

// DrawOrders calls this in parallel tasks, where an escaping exception would cancel other
// drawings. The transparent 1 x 1 surface is cached like a real result, so the error is not logged
// again while it is kept.
Ref<const Surface> RasterizeOrReport(const Picture& picture, Vector2 size, float density) {
  try {
    return picture.Rasterize(size, density);
  } catch (const Exception& problem) {
    Log::Error(problem.Message());
    return Make<Surface>(1, 1);
  }
}

}  // namespace

Pictures::Pictures(const std::string& folder, std::size_t budget) : _drawn(budget), _derived(0), _words(budget / 5) {
  std::vector<std::filesystem::path> files;
  std::error_code noFolder;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder, noFolder)) {
    if (entry.path().extension() == ".svg" || entry.path().extension() == ".png") files.push_back(entry.path());
  }
  std::ranges::sort(files);
  for (const std::filesystem::path& file : files) {
    _names.push_back(file.lexically_relative(folder).replace_extension().string());
    // A full path replaces an existing entry, but a bare file name does not. So "duck" means
    // duck.svg in the top folder, even if a/duck.svg was indexed first.
    _files[AsFileName(_names.back())] = file.string();
    _files.emplace(AsFileName(file.stem().string()), file.string());
  }
}

Ref<const Picture> Pictures::Get(std::string_view name) {
  Ref<const Picture> picture = Load(name);
  picture->Check();
  return picture;
}

Ref<const Picture> Pictures::Load(std::string_view name) {
  const auto known = _pictures.find(name);
  if (known != _pictures.end() && known->second) return known->second;
  const std::size_t stop = std::min(name.find('.'), name.size());
  const auto file = _files.find(AsFileName(name.substr(0, stop)));
  if (file == _files.end()) throw Exception("There is no picture \"" + std::string(name) + "\"");
  // Different names, such as "Duck" and "items/duck", may refer to the same file.
  Ref<const Picture>& picture = _pictures[file->second + std::string(name.substr(stop))];
  if (!picture) picture = Open(file->second, name.substr(stop));
  // Inserting this second key leaves the reference `picture` valid, because a std::map does not
  // move its elements.
  return _pictures[std::string(name)] = picture;
}

Ref<const Picture> Pictures::Find(std::string_view name) {
  if (const auto known = _pictures.find(name); known != _pictures.end()) return known->second;
  try {
    return Load(name);
  } catch (const Exception& problem) {
    _pictures.emplace(name, nullptr);
    Log::Error(problem.Message());
    return nullptr;
  }
}

Pictures::Order Pictures::OrderOf(const Picture& picture, Vector2 size, float density) {
  // Rounds to whole pixels, so that almost equal sizes share one surface.
  const Vector2 pixels{std::max(std::round(size.X * density), 1.0f), std::max(std::round(size.Y * density), 1.0f)};
  // The size is computed back from whole pixels, so that the drawing matches its key: 10.2 units
  // at density 2 are 20.4 pixels, which become 20 and are drawn as 10 units. The function only
  // refers to the picture, which must outlive the order.
  return {Fingerprint().Add(picture.Serial(), pixels, density).Value(),
          [&picture, pixels, density] { return RasterizeOrReport(picture, pixels / density, density); },
          picture.IsSliced() ? _derived : _drawn};
}

Ref<const Surface> Pictures::Fetch(const Order& order) {
  Ref<const Surface> kept = order.Cache->Find(order.Key);
  return kept ? kept : order.Cache->Keep(order.Key, order.Draw());
}

Ref<const Surface> Pictures::Take(Order order) {
  if (!_takesOrders) return Fetch(order);
  Ref<const Surface> kept = order.Cache->Find(order.Key);
  if (!kept && std::ranges::count(_orders, order.Key, &Order::Key) == 0) _orders.push_back(std::move(order));
  return kept;
}

Ref<const Surface> Pictures::Rasterized(const Picture& picture, Vector2 size, float density) {
  return Fetch(OrderOf(picture, size, density));
}

void Pictures::TakeOrders() {
  _takesOrders = true;
  _latestOrdered.clear();
}

Ref<const Surface> Pictures::Ordered(const Picture& picture, Vector2 size, float density) {
  return Take(OrderOf(picture, size, density));
}

Ref<const Surface> Pictures::Ordered(std::uint64_t key, std::function<Ref<const Surface>()> draw) {
  return Take({key, std::move(draw), _derived});
}

Ref<const Surface> Pictures::OrderedWords(std::uint64_t key, std::function<Ref<const Surface>()> draw) {
  return Take({key, std::move(draw), _words});
}

bool Pictures::DrawOrders() {
  // Must be read before the next line empties the list. If nothing was ordered, this ends the
  // round, and later requests are drawn at once.
  _takesOrders = !_orders.empty();
  const std::vector<Order> orders = std::exchange(_orders, {});
  std::vector<Ref<const Surface>> drawn(orders.size());
  // Each task writes only its own element, so no lock is needed. The caches are filled afterwards,
  // on the calling thread.
  tbb::parallel_for(std::size_t{0}, orders.size(), [&](std::size_t index) { drawn[index] = orders[index].Draw(); });
  for (std::size_t index = 0; index < orders.size(); ++index) {
    // These references mark the surfaces as in use until the next TakeOrders. Without them, the
    // next Keep in _derived, whose budget is 0, would drop a surface before the caller could
    // request it again.
    _latestOrdered.push_back(orders[index].Cache->Keep(orders[index].Key, std::move(drawn[index])));
  }
  return _takesOrders;
}

// With a tint, `surface` must not be null, because its serial goes into the key.
Ref<const Surface> Pictures::Tinted(const Ref<const Surface>& surface, const Tint& tint) {
  if (tint == Tint()) return surface;
  return Ordered(Fingerprint().Add(tint, surface->Serial()).Value(),
                 [surface, tint] { return platform::Tinted(*surface, tint); });
}

}  // namespace platform
