#include "client/reporting/recording/inbox_trigger.h"

#include "client/reporting/recording/record_controller.h"
#include "client/state/liveops/contracts.h"
#include "client/state/liveops/keys.h"

namespace client {

void SmartLookKinoaHandler::Initialize() {
  _additions = _messages.InboxMessages().ObserveAdd().Subscribe([this] { OnMessageAdded(); });
}

void SmartLookKinoaHandler::Dispose() {
  _additions.Dispose();
  _recording.Dispose();
}

void SmartLookKinoaHandler::OnMessageAdded() {
  const auto request = _messages.TryGetKinoaMessage(KinoaExternalConst::RecordIfNotAlreadyRecordingKey);
  if (!request) return;
  _messages.DeleteInboxMessage(request).Forget();
  if (!_recording) _recording = _recordController.RecordAccess().Acquire();
}

}  // namespace client
