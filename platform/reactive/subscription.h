// Handles that end something when they are destroyed: a subscription, a hold or a lock.
#pragma once

#include <functional>
#include <vector>

#include "platform/core/ref.h"

namespace platform {

class DisposalList;

// The object that a Subscription ends.
class Disposable : public Object {
 public:
  virtual void Dispose() = 0;
};

// Ends its target once: when Dispose is called, or when the handle is destroyed or assigned to. May be empty.
class [[nodiscard]] Subscription {
 public:
  Subscription() = default;
  explicit Subscription(Ref<Disposable> target) : _target(std::move(target)) {}
  explicit Subscription(std::function<void()> onDispose);
  Subscription(Subscription&& other) noexcept = default;
  Subscription& operator=(Subscription other) noexcept;
  // Exceptions from Dispose are reported.
  ~Subscription();

  explicit operator bool() const { return static_cast<bool>(_target); }

  void Dispose();
  // Lets the subscription continue until its source is destroyed.
  void Detach() { _target = nullptr; }
  void AddTo(DisposalList& list) &&;

 private:
  Ref<Disposable> _target;
};

// For a handle that keeps something in a certain state, because "subscription" would be misleading there.
using Hold = Subscription;

// Subscriptions that end together, in the order in which they were added. They end at the latest when the list is
// destroyed.
class DisposalList {
 public:
  DisposalList() = default;
  DisposalList(DisposalList&&) noexcept = default;
  ~DisposalList();

  bool IsEmpty() const { return _items.empty(); }

  void Add(Subscription subscription);
  // The list can still be used. Subscriptions that are added later are kept, and so are those that an item adds while
  // it ends.
  void DisposeItemsAndClear();
  // Final: subscriptions that are added later end at once.
  void Dispose();

  // Returns one handle for all of them.
  Subscription AsSubscription() &&;

 private:
  std::vector<Subscription> _items;
  bool _isDisposed = false;
};

}  // namespace platform
