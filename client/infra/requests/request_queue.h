// For widgets that several pages use, such as the top bar. Each page adds a request while it is open. The widget
// follows the request of the topmost page, and if several pages are in the same layer, that of the newest. Holds may
// exist longer than the queue.
#pragma once

#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "client/utils/data/shared_resource_access.h"
#include "platform/reactive/property.h"

namespace platform {
class Component;
}

namespace client {

using RequestKey = SharedResourceAccess::Key;

// The layer of the page that makes a request.
class PageHeight {
 public:
  constexpr explicit PageHeight(int order) : _order(order) {}
  PageHeight(const platform::Component& page);

  auto operator<=>(const PageHeight&) const = default;

 private:
  int _order = 0;
};
// For requests that apply while no page has one.
constexpr PageHeight BeneathAllPages{0};

namespace detail {
void LogDuplicateRequest(const RequestKey& key);
// Waits in scaled time. If `seconds` is 0, calls `withdraw` at once.
void WithdrawAfter(float seconds, std::function<void()> withdraw);
}  // namespace detail

// T must have a `Key` that names the page, and the page's `Height`.
template <class T>
class BaseRequestQueueController {
 public:
  using Standing = std::shared_ptr<const T>;

  BaseRequestQueueController()
      : _following(_queue->HoldRequests.OnSharedResourceAccessStatusChange().Subscribe(
            [queue = _queue.get()](bool) { queue->SyncLastRequest(); })) {}

  // Absent if there are no requests.
  platform::ReadOnlyReactiveProperty<Standing> LastRequest() const { return _queue->LastRequest; }

  // The request is removed that many seconds after the hold ends. If a request with the same key exists already, that
  // is logged, and the result is an empty hold.
  platform::Hold Request(T requestModel, float delayToRemove = 0) {
    const auto request = std::make_shared<const T>(std::move(requestModel));
    if (std::ranges::any_of(_queue->Requests, [&](const Standing& other) { return other->Key == request->Key; })) {
      detail::LogDuplicateRequest(request->Key);
      return {};
    }
    const auto heightOf = [](const Standing& other) { return other->Height; };
    _queue->Requests.insert(std::ranges::upper_bound(_queue->Requests, request->Height, {}, heightOf), request);
    _queue->SyncLastRequest();
    return platform::Hold([queue = std::weak_ptr(_queue), request, delayToRemove] {
      if (queue.expired()) return;
      detail::WithdrawAfter(delayToRemove, [queue, request] {
        if (const auto standing = queue.lock()) standing->Remove(request);
      });
    });
  }

  // While this is held, requests may be added and removed, but the widget doesn't change.
  platform::Hold BlockRequests(RequestKey key) { return _queue->HoldRequests.Acquire(std::move(key)); }

 private:
  struct Queue {
    void Remove(const Standing& request) {
      std::erase(Requests, request);
      SyncLastRequest();
    }
    void SyncLastRequest() {
      if (!HoldRequests.IsUsed()) LastRequest.Set(Requests.empty() ? nullptr : Requests.back());
    }

    std::vector<Standing> Requests;  // sorted by height, from the lowest; equal heights by age, from the oldest
    platform::ReactiveProperty<Standing> LastRequest;
    SharedResourceAccess HoldRequests;
  };

  std::shared_ptr<Queue> _queue = std::make_shared<Queue>();
  platform::Subscription _following;
};

}  // namespace client
