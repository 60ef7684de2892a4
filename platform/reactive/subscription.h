// Handles that end something when they go: a subscription, a hold, a lock.
#pragma once

#include <functional>
#include <vector>

#include "platform/core/ref.h"

namespace platform {

class DisposalList;

// What a Subscription ends.
class Disposable : public Object {
 public:
  virtual void Dispose() = 0;
};

// Acts once, on Dispose or when it is dropped or assigned to. May be empty.
class [[nodiscard]] Subscription {
 public:
  Subscription() = default;
  explicit Subscription(Ref<Disposable> target) : _target(std::move(target)) {}
  explicit Subscription(std::function<void()> onDispose);
  Subscription(Subscription&& other) noexcept = default;
  Subscription& operator=(Subscription other) noexcept;
  // Reports what Dispose would throw.
  ~Subscription();

  explicit operator bool() const { return static_cast<bool>(_target); }

  void Dispose();
  // Lets it go on for as long as its source lives.
  void Detach() { _target = nullptr; }
  void AddTo(DisposalList& list) &&;

 private:
  Ref<Disposable> _target;
};

// For a handle that keeps something in a state, where "subscription" would mislead.
using Hold = Subscription;

// Subscriptions that end together, in the order in which they were added, at the latest when the list goes.
class DisposalList {
 public:
  DisposalList() = default;
  DisposalList(DisposalList&&) noexcept = default;
  ~DisposalList();

  bool IsEmpty() const { return _items.empty(); }

  void Add(Subscription subscription);
  // The list stays usable: what is added afterwards, or by one of the items as it ends, lives on.
  void DisposeItemsAndClear();
  // For good: what is added afterwards ends at once.
  void Dispose();

  // One handle for all of them.
  Subscription AsSubscription() &&;

 private:
  std::vector<Subscription> _items;
  bool _isDisposed = false;
};

}  // namespace platform
