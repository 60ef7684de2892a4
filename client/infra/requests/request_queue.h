// Several pages compete for one widget, such as the top bar. Each files a request while it is open, and the widget
// shows that of the page on top, whatever opens and closes beneath it; of pages in one layer, the newest. Handles may
// outlive the queue.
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

// How high on the screen lies whoever files a request.
class PageHeight {
 public:
  constexpr explicit PageHeight(int order) : _order(order) {}
  PageHeight(const platform::Component& page);

  auto operator<=>(const PageHeight&) const = default;

 private:
  int _order = 0;
};
// For what holds while no page asks for anything else.
constexpr PageHeight BeneathAllPages{0};

namespace detail {
void LogDuplicateRequest(const RequestKey& key);
// In scaled time; at once when there is none to wait.
void WithdrawAfter(float seconds, std::function<void()> withdraw);
}  // namespace detail

// A request has a `Key` that names who files it, and the `Height` of that page.
template <class T>
class BaseRequestQueueController {
 public:
  using Standing = std::shared_ptr<const T>;

  BaseRequestQueueController()
      : _following(_queue->HoldRequests.OnSharedResourceAccessStatusChange().Subscribe(
            [queue = _queue.get()](bool) { queue->SyncLastRequest(); })) {}

  // Absent while none stands.
  platform::ReadOnlyReactiveProperty<Standing> LastRequest() const { return _queue->LastRequest; }

  // Dropping the hold withdraws the request, after that many seconds. A second one with the same key is logged, and
  // gives an empty hold.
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

  // While anybody holds, requests come and go but what is shown stays.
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

    std::vector<Standing> Requests;  // the lowest first, and of one height the oldest
    platform::ReactiveProperty<Standing> LastRequest;
    SharedResourceAccess HoldRequests;
  };

  std::shared_ptr<Queue> _queue = std::make_shared<Queue>();
  platform::Subscription _following;
};

}  // namespace client
