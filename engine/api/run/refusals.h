// Two ways to refuse a request in a run and give a reason. Neither changes the run.
#pragma once

#include <string_view>

#include "engine/dto/responses/response.h"

namespace engine {

class ICommand;

// For validators: logs the reason and returns Fail.
ResponseResultType Refused(const ICommand& command, std::string_view reason);

// For handlers that have not changed anything yet. Unlike a validator's refusal, the answer contains the run and the
// player.
void Refuse(ICommand& command, IResponse& response, std::string_view reason,
            ResponseResultType result = ResponseResultType::Fail);

}  // namespace engine
