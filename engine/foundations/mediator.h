// Requests that a service answers, without the sender knowing which service it is.
//
//   class UploadSaveRequest final : public MediatorRequest<UploadSaveRequest, UploadResult> { ... };
//   class SaveUploader final : public Handles<UploadSaveRequest> {
//     Task<UploadResult> Handle(Ref<const UploadSaveRequest> request, CancellationToken cancellationToken) override;
//   };
//
// The type of a request determines its handler. So requests can wait in a queue, or in a save, as an IMediatorRequest.
#pragma once

#include <utility>

#include "engine/foundations/game_container.h"
#include "platform/async/cancellation.h"
#include "platform/async/task.h"
#include "platform/core/ref.h"

namespace engine {

template <class Request>
class IMediatorRequestHandler {
 public:
  virtual ~IMediatorRequestHandler() = default;
  virtual platform::Task<typename Request::Response> Handle(platform::Ref<const Request> request,
                                                            platform::CancellationToken cancellationToken) = 0;
};

template <class TResponse>
class IMediatorRequest : public platform::Object {
 public:
  using Response = TResponse;

 private:
  friend class MediatorService;
  virtual platform::Task<TResponse> SendToHandler(platform::Container& container,
                                                  platform::CancellationToken cancellationToken) const = 0;
};

template <class Request, class TResponse>
class MediatorRequest : public IMediatorRequest<TResponse> {
  platform::Task<TResponse> SendToHandler(platform::Container& container,
                                          platform::CancellationToken cancellationToken) const override {
    return container.Get<IMediatorRequestHandler<Request>>().Handle(
        platform::Ref<const Request>(static_cast<const Request*>(this)), std::move(cancellationToken));
  }
};

class MediatorService {
 public:
  explicit MediatorService(IGameContainer& container) : _container(container.Container()) {}

  // The task fails if the handler throws, or if there is no handler.
  template <class Request>
  platform::Task<typename Request::Response> Send(platform::Ref<Request> request,
                                                  platform::CancellationToken cancellationToken = {}) {
    const IMediatorRequest<typename Request::Response>& toSend = *request;
    co_return co_await toSend.SendToHandler(_container, std::move(cancellationToken));
  }

 private:
  platform::Container& _container;
};

// The base class of handlers.
template <class... Requests>
class Handles : public IMediatorRequestHandler<Requests>... {
 public:
  template <class Handler>
  static void RegisterIn(platform::Container& container) {
    (container.Register<IMediatorRequestHandler<Requests>, Handler>(), ...);
  }
};

// Each module calls this with its handlers. A request has only one handler, which is the last one that was registered.
template <class... Handlers>
void RegisterMediator(platform::Container& container) {
  container.Register<MediatorService>();
  (Handlers::template RegisterIn<Handlers>(container), ...);
}

}  // namespace engine
