// Notes on the device from when a world's special rules might be shown unasked again. Nothing shows them so yet.
#pragma once

namespace client {

class ClientTimeProvider;
class VarnholdResourceProvider;

class ShowGameModifiersContext {
 public:
  ShowGameModifiersContext(const VarnholdResourceProvider& resourceProvider, const ClientTimeProvider& timeProvider)
      : _resourceProvider(resourceProvider), _timeProvider(timeProvider) {}

  void ResetTimer() const;

 private:
  const VarnholdResourceProvider& _resourceProvider;
  const ClientTimeProvider& _timeProvider;
};

}  // namespace client
