/*
 * Turns an inbox message with the record key into a hold on the recorder, which is kept until
 * Dispose.
 */
#include "client/reporting/recording/inbox_trigger.h"

#include "client/reporting/recording/record_controller.h"
#include "client/state/liveops/contracts.h"
#include "client/state/liveops/keys.h"

namespace client {

void SmartLookKinoaHandler::Initialize() {
  _additions = _needs.Messages.InboxMessages().ObserveAdd().Subscribe([this] { OnMessageAdded(); });
}

void SmartLookKinoaHandler::Dispose() {
  _additions.Dispose();
  _recording.Dispose();
}

void SmartLookKinoaHandler::OnMessageAdded() {
  const auto request = _needs.Messages.TryGetKinoaMessage(KinoaExternalConst::RecordIfNotAlreadyRecordingKey);
  if (!request) return;
  // The message is deleted even if a recording is already held, so that the same request isn't
  // found again.
  _needs.Messages.DeleteInboxMessage(request).Forget();
  if (!_recording) _recording = _needs.Recorder.RecordAccess().Acquire();
}

}  // namespace client
