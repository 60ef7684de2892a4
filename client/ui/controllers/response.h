// Controllers of screens that return an answer.
#pragma once

#include "client/ui/controllers/controller.h"
#include "platform/reactive/await.h"
#include "platform/reactive/subject.h"

namespace client {

template <class TModel, class TView, class TResponse>
class MonoControllerWithResponse : public MonoController<TModel, TView> {
 public:
  using ResponseType = TResponse;

  const platform::Observable<TResponse>& ControllerResponse() const { return Response; }

  // Activates the screen, and deactivates it after the first answer. An answer during the activation is lost.
  platform::Task<TResponse> ShowAndWaitForResult(TModel model) {
    co_await this->SetData(std::move(model), /*andActivate=*/true);
    TResponse response = co_await platform::AwaitFirstValue(ControllerResponse());
    co_await this->Deactivate();
    co_return response;
  }

 protected:
  platform::Subject<TResponse> Response;
};

}  // namespace client
