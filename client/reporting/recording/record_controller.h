// Decides which players' sessions are recorded: a sample of all players, new players, and any others for whom code
// takes a hold of RecordAccess. The service records while there is such a hold, but ignores holds from before its
// start. Failures are reported and not thrown.
#pragma once

#include "client/utils/data/shared_resource_access.h"
#include "platform/async/task.h"
#include "platform/container/container.h"

namespace platform {
class ISessionRecording;
}

namespace client {

class AnalyticsHandlers;
class PlayerDataController;
class PlayerIdentity;
class VarnholdResourceProvider;
struct ServiceSettings;

class SmartLookController final : public platform::IInitializable, public platform::IDisposable {
 public:
  struct Needs {
    platform::ISessionRecording& Service;
    const ServiceSettings& Settings;
    const VarnholdResourceProvider& Resources;
    PlayerIdentity& Identity;
    PlayerDataController& PlayerData;
    AnalyticsHandlers& Analytics;
  };
  explicit SmartLookController(const Needs& needs);
  void Initialize() override;
  void Dispose() override;

  // True when the service has started. It waits for the content, which may switch it off.
  platform::ReadOnlyReactiveProperty<bool> IsInitialized() const { return _isInitialized; }
  SharedResourceAccess& RecordAccess() { return _recordAccess; }

  // The sample contains the same players at every start.
  void TryToStartRecordingFromStart();
  // Ends only when a run is open, so start-up must not wait for it.
  platform::Task<> RecordIfUserFirstTimePlaying();

 private:
  void SetUp();
  void SyncRecording(bool record);

  const Needs _needs;
  SharedResourceAccess _recordAccess;
  platform::ReactiveProperty<bool> _isInitialized;
  platform::DisposalList _disposable;
};

}  // namespace client
