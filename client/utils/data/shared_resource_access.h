// A busy flag with any number of holders: in use while at least one holds it. Observers hear of the first hold and the
// last release, inside those calls. A hold may outlive the flag.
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
  // For a holder that must not hold twice, or is released by name. A key that is held already is logged, and gives an
  // empty hold.
  platform::Hold Acquire(Key key);
  void Release(const Key& key);

  void PrintDebug() const;

 private:
  struct Holders;
  platform::Ref<Holders> _holders;
};

}  // namespace client
