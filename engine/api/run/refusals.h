// The two ways in which a request in a run is turned down with a reason. Neither changes the run.
#pragma once

#include <string_view>

#include "engine/dto/responses/response.h"

namespace engine {

class ICommand;

// For a validator: logs the reason and gives Fail.
ResponseResultType Refused(const ICommand& command, std::string_view reason);

// For a handler that has changed nothing yet. Unlike a validator's, its answer shows run and player.
void Refuse(ICommand& command, IResponse& response, std::string_view reason,
            ResponseResultType result = ResponseResultType::Fail);

}  // namespace engine
