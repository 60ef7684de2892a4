// Notes on the device from when a world's special rules might be shown unasked again. Nothing shows them so yet.
#pragma once

namespace client {

class ClientTimeProvider;
class VarnholdResourceProvider;

class ShowGameModifiersContext {
 public:
  ShowGameModifiersContext(const VarnholdResourceProvider& resourceProvider, const ClientTimeProvider& timeProvider)
      : _resourceProvider(resourceProvider), _timeProvider(timeProvider) {}

  // Switched off: the rules come by themselves only as a run begins.
  bool ShouldShowGameModifiers() const { return false; }
  void ResetTimer() const;

 private:
  const VarnholdResourceProvider& _resourceProvider;
  const ClientTimeProvider& _timeProvider;
};

}  // namespace client
