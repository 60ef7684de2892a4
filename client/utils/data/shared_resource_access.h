// A flag that is set while at least one hold exists. Observers are called when the first hold is acquired and when the
// last one is released, before those calls return. Holds may exist longer than the flag.
#pragma once

#include <cstdint>
#include <string>
#include <variant>

#include "platform/reactive/property.h"

namespace client {

class SharedResourceAccess {
 public:
  using Key = std::variant<std::int64_t, std::string>;

  SharedResourceAccess();
  SharedResourceAccess(const SharedResourceAccess&) = delete;
  ~SharedResourceAccess();

  platform::ReadOnlyReactiveProperty<bool> OnSharedResourceAccessStatusChange() const;
  bool IsUsed() const;

  platform::Hold Acquire();
  // For code that must not hold it twice. If the key is held already, that is logged, and the result is an empty hold.
  platform::Hold Acquire(Key key);
  void Release(const Key& key);

  void PrintDebug() const;

 private:
  struct Holders;
  platform::Ref<Holders> _holders;
};

}  // namespace client
