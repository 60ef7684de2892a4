// Lets live operations have a player's session recorded, from their message until the application ends.
#pragma once

#include "platform/container/container.h"
#include "platform/reactive/subscription.h"

namespace client {

class IKinoaMessagesController;
class SmartLookController;

class SmartLookKinoaHandler final : public platform::IInitializable, public platform::IDisposable {
 public:
  SmartLookKinoaHandler(SmartLookController& recordController, IKinoaMessagesController& messages)
      : _recordController(recordController), _messages(messages) {}
  void Initialize() override;
  void Dispose() override;

 private:
  void OnMessageAdded();

  SmartLookController& _recordController;
  IKinoaMessagesController& _messages;
  platform::Subscription _additions;
  platform::Hold _recording;
};

}  // namespace client
