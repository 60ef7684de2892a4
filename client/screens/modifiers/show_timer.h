// Stores when a world's special rules may be shown again without a tap. No code uses this yet.
#pragma once

namespace client {

class ClientTimeProvider;
class VarnholdResourceProvider;

class ShowGameModifiersContext {
 public:
  ShowGameModifiersContext(const VarnholdResourceProvider& resourceProvider, const ClientTimeProvider& timeProvider)
      : _resourceProvider(resourceProvider), _timeProvider(timeProvider) {}

  // Always false, because the rules open by themselves only when a run begins.
  bool ShouldShowGameModifiers() const { return false; }
  void ResetTimer() const;

 private:
  const VarnholdResourceProvider& _resourceProvider;
  const ClientTimeProvider& _timeProvider;
};

}  // namespace client
