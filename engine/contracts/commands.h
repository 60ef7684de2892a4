// Who checks and who carries out a request in a run. The container finds both by the types of response and command.
#pragma once

#include <cstdint>

#include "platform/async/task.h"
#include "platform/core/ref.h"

namespace engine {

enum class ResponseResultType : std::int32_t;

template <class TResponse, class TCommand>
class ICommandValidator {
 public:
  virtual ~ICommandValidator() = default;

  // Anything but Ok refuses the command, and is the result of its answer.
  virtual ResponseResultType CanExecute(const TCommand& toExecute) const = 0;
};

template <class TResponse, class TCommand>
class ICommandHandlerWithResult {
 public:
  virtual ~ICommandHandlerWithResult() = default;

  // The caller keeps the command until the task has ended.
  virtual platform::Task<platform::Ref<TResponse>> Execute(const TCommand& command) = 0;
};

// Adds to the answer once the handler is done.
template <class TResponse, class TCommand>
class ICommandPostProcessor {
 public:
  virtual ~ICommandPostProcessor() = default;

  virtual void Execute(TResponse& response, const TCommand& command) = 0;
};

}  // namespace engine
