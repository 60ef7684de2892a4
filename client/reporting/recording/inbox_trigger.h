// Records the player's session if a message of live operations asks for it. The recording lasts until the application
// ends.
#pragma once

#include "platform/container/container.h"
#include "platform/reactive/subscription.h"

namespace client {

class IKinoaMessagesController;
class SmartLookController;

class SmartLookKinoaHandler final : public platform::IInitializable, public platform::IDisposable {
 public:
  struct Needs {
    SmartLookController& Recorder;
    IKinoaMessagesController& Messages;
  };
  explicit SmartLookKinoaHandler(const Needs& needs) : _needs(needs) {}
  void Initialize() override;
  void Dispose() override;

 private:
  void OnMessageAdded();

  const Needs _needs;
  platform::Subscription _additions;
  platform::Hold _recording;
};

}  // namespace client
