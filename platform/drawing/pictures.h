// The pictures in a folder, which are read when they are first used, and their pixels at the current sizes.
//
// The name of a picture is its path without the extension ("kit/button"). The name of its file alone also works,
// because texts use it. In that case, upper case, spaces and apostrophes are allowed ("Miller's Cat" is
// millers_cat.svg). Variants follow after full stops: "button.amber.pressed".
#pragma once

#include <cstddef>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "platform/drawing/effects.h"
#include "platform/drawing/picture.h"
#include "platform/drawing/surface_cache.h"

namespace platform {

class Pictures {
 public:
  static constexpr std::size_t DefaultBudget = 80 << 20;

  // `budget` is the number of bytes that pictures may take, and texts may take another fifth of it. Surfaces that are
  // shown are kept even if they need more.
  explicit Pictures(const std::string& folder, std::size_t budget = DefaultBudget);

  // Throws an Exception if the picture is missing or invalid.
  Ref<const Picture> Get(std::string_view name);
  // Returns nothing if the picture is missing, and logs an error the first time. An invalid picture is reported when it
  // is drawn, and is invisible.
  Ref<const Picture> Find(std::string_view name);
  // The paths of all files, sorted and without the extension.
  const std::vector<std::string>& Names() const { return _names; }

  Ref<const Surface> Rasterized(const Picture& picture, Vector2 size, float density);

  // Lets all cores draw new surfaces for a frame at the same time. After TakeOrders(), the functions below return
  // nothing for a surface that has not been drawn yet, and add it to a list. DrawOrders() draws this list, and returns
  // true if it was not empty. In that case the caller must request everything again, until it returns false. Everything
  // that is needed for drawing must exist until then.
  void TakeOrders();
  bool HasOrders() const { return !_orders.empty(); }
  bool DrawOrders();
  Ref<const Surface> Ordered(const Picture& picture, Vector2 size, float density);
  // The surface is kept while it is shown. The key must be a hash of everything on which `draw` depends.
  Ref<const Surface> Ordered(std::uint64_t key, std::function<Ref<const Surface>()> draw);
  // The surface is kept for some time after it was shown, because pages are often opened again with similar texts.
  Ref<const Surface> OrderedWords(std::uint64_t key, std::function<Ref<const Surface>()> draw);
  Ref<const Surface> Tinted(const Ref<const Surface>& surface, const Tint& tint);

 private:
  struct Order {
    std::uint64_t Key;
    std::function<Ref<const Surface>()> Draw;
    Ptr<SurfaceCache> Cache;
  };

  Ref<const Picture> Load(std::string_view name);
  Order OrderOf(const Picture& picture, Vector2 size, float density);
  static Ref<const Surface> Fetch(const Order& order);
  Ref<const Surface> Take(Order order);

  std::vector<std::string> _names;
  std::unordered_map<std::string, std::string> _files;
  std::map<std::string, Ref<const Picture>, std::less<>> _pictures;  // absent pictures were already reported as missing
  SurfaceCache _drawn;
  // Surfaces that are made quickly from others. They are kept only while they are shown. Otherwise a scroll that
  // unrolls, which needs a new size in every frame, would remove surfaces that took long to draw.
  SurfaceCache _derived;
  SurfaceCache _words;
  bool _takesOrders = false;
  std::vector<Order> _orders;
  std::vector<Ref<const Surface>> _latestOrdered;
};

}  // namespace platform
