/*
 * Ends things once through handles that own their target, alone or in a list. A handle gives up
 * its target before disposing it, and a list gives up its items before ending them, so code that
 * runs meanwhile finds them empty. A handle's destructor reports errors, while an explicit Dispose
 * lets them through.
 */
#include "platform/reactive/subscription.h"

#include "platform/async/task.h"

namespace platform {
namespace {

struct DisposalAction final : Disposable {
  explicit DisposalAction(std::function<void()> action) : Action(std::move(action)) {}
  void Dispose() override { Action(); }
  std::function<void()> Action;
};

struct DisposalGroup final : Disposable {
  explicit DisposalGroup(DisposalList items) : Items(std::move(items)) {}
  void Dispose() override { Items.Dispose(); }
  DisposalList Items;
};

}  // namespace

Subscription::Subscription(std::function<void()> onDispose) : _target(Make<DisposalAction>(std::move(onDispose))) {}

// The old target ends when `other` is destroyed, after the new one is in place.
Subscription& Subscription::operator=(Subscription other) noexcept {
  std::swap(_target, other._target);
  return *this;
}

Subscription::~Subscription() {
  if (_target) RunGuarded([this] { Dispose(); });
}

void Subscription::Dispose() {
  if (const Ref<Disposable> target = std::move(_target)) target->Dispose();
}

void Subscription::AddTo(DisposalList& list) && { list.Add(std::move(*this)); }

DisposalList::~DisposalList() { Dispose(); }

void DisposalList::Add(Subscription subscription) {
  // After Dispose nothing is stored, so the target ends when the argument is destroyed.
  if (subscription && !_isDisposed) _items.push_back(std::move(subscription));
}

void DisposalList::DisposeItemsAndClear() {
  // Moved out of the list first, because an item may add to this list, clear it or destroy it.
  for (Subscription& item : std::exchange(_items, {})) item = {};
}

void DisposalList::Dispose() {
  _isDisposed = true;
  DisposeItemsAndClear();
}

Subscription DisposalList::AsSubscription() && { return Subscription(Make<DisposalGroup>(std::move(*this))); }

}  // namespace platform
