// Whether the library of symbols is unlocked. It stays locked during the tutorial, and is never locked again
// afterwards.
#pragma once

#include "platform/async/lifetime.h"
#include "platform/async/task.h"
#include "platform/container/container.h"
#include "platform/reactive/property.h"

namespace client {

class IMetaEngineBridge;
class PlayerDataController;
class VarnholdResourceProvider;

class LibraryContext final : public platform::Scoped, public platform::IInitializable, public platform::IDisposable {
 public:
  struct Needs {
    IMetaEngineBridge& MetaBridge;
    const VarnholdResourceProvider& Resources;
    PlayerDataController& PlayerData;
  };
  explicit LibraryContext(const Needs& needs) : _needs(needs) {}

  const platform::ReadOnlyReactiveProperty<bool>& IsFeatureUnlocked() const { return _isFeatureUnlocked; }

  void Initialize() override;
  void Dispose() override { _disposable.Dispose(); }

 private:
  platform::Task<> Refresh();

  const Needs _needs;
  platform::ReactiveProperty<bool> _isFeatureUnlocked;
  platform::DisposalList _disposable;
};

}  // namespace client
