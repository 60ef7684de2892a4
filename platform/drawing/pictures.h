// The pictures of a folder, read when first asked for, and their pixels at the sizes in use.
//
// A picture is named by its path without the extension ("kit/button") or, since texts name them so, by its file's name
// alone, in any case and with spaces and apostrophes as in prose ("Miller's Cat" is millers_cat.svg). Variants follow
// after full stops: "button.amber.pressed".
#pragma once

#include <cstddef>
#include <map>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "platform/core/function_ref.h"
#include "platform/drawing/effects.h"
#include "platform/drawing/picture.h"

namespace platform {

class Pictures {
 public:
  static constexpr std::size_t DefaultBudget = 96 << 20;

  // Surfaces are let go, longest unasked first, once they take more than `budget` bytes; whoever shows one holds it.
  explicit Pictures(const std::string& folder, std::size_t budget = DefaultBudget);

  // Throws Exception for a picture that is missing or broken.
  Ref<const Picture> Get(std::string_view name);
  // Absent for such a picture, which is logged as an error the first time.
  Ref<const Picture> Find(std::string_view name);
  // Every file's path without the extension, sorted.
  const std::vector<std::string>& Names() const { return _names; }

  Ref<const Surface> Rasterized(const Picture& picture, Vector2 size, float density);
  Ref<const Surface> Tinted(const Ref<const Surface>& surface, const Tint& tint);

 private:
  struct Kept {
    Ref<const Surface> Pixels;
    std::uint64_t LastUse;
  };

  Ref<const Picture> Load(std::string_view name) const;
  Ref<const Surface> Keep(std::uint64_t key, FunctionRef<Ref<Surface>()> make);
  void DropOldest();

  std::vector<std::string> _names;
  std::unordered_map<std::string, std::string> _files;
  std::map<std::string, Ref<const Picture>, std::less<>> _pictures;  // absent: reported already
  std::unordered_map<std::uint64_t, Kept> _surfaces;
  std::size_t _budget;
  std::size_t _bytes = 0;
  std::uint64_t _uses = 0;
};

}  // namespace platform
