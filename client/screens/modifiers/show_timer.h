// Stores when a world's special rules may be shown again without a tap. Nothing reads that time yet.
#pragma once

namespace client {

class ClientTimeProvider;
class VarnholdResourceProvider;

class ShowGameModifiersContext {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
    const ClientTimeProvider& Clock;
  };
  explicit ShowGameModifiersContext(const Needs& needs) : _needs(needs) {}

  // Always false, because the rules open by themselves only when a run begins.
  bool ShouldShowGameModifiers() const { return false; }
  void ResetTimer() const;

 private:
  const Needs _needs;
};

}  // namespace client
