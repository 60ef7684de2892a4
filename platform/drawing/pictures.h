// The pictures of a folder, read when first asked for, and their pixels at the sizes in use.
//
// A picture is named by its path without the extension ("kit/button") or, since texts name them so, by its file's name
// alone, in any case and with spaces and apostrophes as in prose ("Miller's Cat" is millers_cat.svg). Variants follow
// after full stops: "button.amber.pressed".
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
  static constexpr std::size_t DefaultBudget = 96 << 20;

  // Of what surfaces may take while nobody shows them.
  explicit Pictures(const std::string& folder, std::size_t budget = DefaultBudget);

  // Throws Exception for a picture that is missing or broken.
  Ref<const Picture> Get(std::string_view name);
  // Absent for one that is missing, which is logged as an error the first time. A broken one is told of when it is
  // drawn, and can't be seen.
  Ref<const Picture> Find(std::string_view name);
  // Every file's path without the extension, sorted.
  const std::vector<std::string>& Names() const { return _names; }

  Ref<const Surface> Rasterized(const Picture& picture, Vector2 size, float density);

  // A frame that shows much for the first time has it drawn by all cores. From TakeOrders() on, these are absent for
  // what has yet to be drawn. DrawOrders() draws that, and is true if there was any: then the frame asks for everything
  // again, until there is nothing left. So long, all that is needed to draw it must live.
  void TakeOrders();
  bool HasOrders() const { return !_orders.empty(); }
  bool DrawOrders();
  Ref<const Surface> Ordered(const Picture& picture, Vector2 size, float density);
  // Kept while it is shown. The key stands for all that `draw` depends on.
  Ref<const Surface> Ordered(std::uint64_t key, std::function<Ref<const Surface>()> draw);
  // Kept for a while, since a page that returns says much the same.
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
  std::map<std::string, Ref<const Picture>, std::less<>> _pictures;  // absent: reported already
  SurfaceCache _drawn;
  // Made of others in no time, and so kept only while they are shown: a scroll that unrolls asks for another size in
  // every frame, and would push out what took long to draw.
  SurfaceCache _derived;
  SurfaceCache _words;
  bool _takesOrders = false;
  std::vector<Order> _orders;
  std::vector<Ref<const Surface>> _latestOrdered;
};

}  // namespace platform
