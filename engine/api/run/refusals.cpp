/*
 * Both log the reason as an error; one returns the result, while the other keeps the input state
 * and writes the result into the response.
 */
#include "engine/api/run/refusals.h"

#include "engine/foundations/debug.h"
#include "engine/model/requests/command.h"

namespace engine {

ResponseResultType Refused(const ICommand& command, std::string_view reason) {
  command.Get<IDebug>().Log(reason, DebugMessageType::Error);
  return ResponseResultType::Fail;
}

void Refuse(ICommand& command, IResponse& response, std::string_view reason, ResponseResultType result) {
  command.Get<IDebug>().Log(reason, DebugMessageType::Error);
  command.KeepInputState();
  response.Result = result;
}

}  // namespace engine
