/*
 * Keeps the current holders in a map and derives the flag from whether that map is empty.
 * Acquiring adds a key and returns a hold that removes it again, while Release(key) removes it at
 * once, whichever hold it belongs to. The map, the counter and the flag are in one object that the
 * holds share.
 */
#include "client/utils/data/shared_resource_access.h"

#include <fmt/format.h>

#include "platform/core/log.h"
#include "platform/core/ordered_map.h"

namespace client {

using platform::Hold;
using platform::Log;

struct SharedResourceAccess::Holders : platform::Object {
  // Each key has the number of its acquisition. So an old hold can't release the key's next holder.
  platform::OrderedMap<Key, std::int64_t> Acquires;
  std::int64_t AcquisitionCount = 0;
  platform::ReactiveProperty<bool> IsUsed;

  void Release(const Key& key) {
    if (!Acquires.Remove(key)) {
      Log::Error(
          "SharedResourceAccess Item was not removed, this most likely means it wasn't added or already removed");
    }
    IsUsed.Set(!Acquires.IsEmpty());
  }
};

SharedResourceAccess::SharedResourceAccess() : _holders(platform::Make<Holders>()) {}

SharedResourceAccess::~SharedResourceAccess() = default;

platform::ReadOnlyReactiveProperty<bool> SharedResourceAccess::OnSharedResourceAccessStatusChange() const {
  return _holders->IsUsed;
}

bool SharedResourceAccess::IsUsed() const { return _holders->IsUsed.Value(); }

// Uses numbers that callers never choose.
Hold SharedResourceAccess::Acquire() { return Acquire(INT64_MIN + _holders->AcquisitionCount); }

Hold SharedResourceAccess::Acquire(Key key) {
  // The number is used up even if the key is refused, so no two acquisitions have the same one.
  // Acquire() without a key relies on this count too: at 3, its key is INT64_MIN + 3.
  const std::int64_t number = _holders->AcquisitionCount++;
  if (!_holders->Acquires.TryAdd(key, number)) {
    Log::Error("SharedResourceAccess Item was not added, this means the key was already there");
    return {};
  }
  // Captures the holders and not this, so the hold works after the flag is gone. If "a" was
  // acquired as 0, released by key and acquired again as 1, the first hold finds 1 and does
  // nothing.
  Hold hold([holders = _holders, key, number] {
    const std::int64_t* const holder = holders->Acquires.Find(key);
    if (holder && *holder == number) holders->Release(key);
  });
  // The key is already in the map here, so an observer can release it.
  _holders->IsUsed.Set(true);
  return hold;
}

void SharedResourceAccess::Release(const Key& key) { _holders->Release(key); }

void SharedResourceAccess::PrintDebug() const {
  Log::Info(fmt::format("SharedResourceAccess: {0}: {1}, {2}: {3}", "IsUsed", IsUsed() ? "True" : "False", "_acquires",
                        _holders->Acquires.Count()));
  for (const auto& [key, number] : _holders->Acquires) {
    const std::string text = std::visit([](const auto& value) { return fmt::to_string(value); }, key);
    Log::Info(fmt::format("SharedResourceAccess: {0}: {1}", "_acquires", text));
  }
}

}  // namespace client
