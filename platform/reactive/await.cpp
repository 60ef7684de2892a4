#include "platform/reactive/await.h"

namespace platform {

void detail::AwaitingSink::Await(Source& source, const CancellationToken& token) {
  _cancellation = token.OnCancelled([this] { End(std::make_exception_ptr(CancelledException())); });
  // Ends the wait when the current scope closes, because the operators of the stream may use objects of that scope.
  if (const Ptr<Lifetime> scope = Lifetime::Current()) _closing = scope->Token().OnCancelled([this] { Dispose(); });
  if (!IsEnded()) source.Attach(*this);
}

void detail::AwaitingSink::OnEnd(std::exception_ptr error) {
  Fail(error ? error : std::make_exception_ptr(Exception("The stream completed without a value")));
}

Task<> WhenTrue(const Observable<bool>& flag, const CancellationToken& token) {
  return AwaitFirstValue(flag.Where(std::identity()), token);
}

Task<> WhenFalse(const Observable<bool>& flag, const CancellationToken& token) {
  return AwaitFirstValue(flag.Where(std::logical_not()), token);
}

Subscription WhenTrue(const Observable<bool>& flag, std::function<void()> onTrue) {
  return flag.Where(std::identity()).SubscribeOnce(std::move(onTrue));
}

}  // namespace platform
