// Lets a record do all of its checks, and collects every error. The engine's own tool stops at the first one.
#pragma once

#include <string>
#include <vector>

#include "engine/foundations/assert_exception.h"
#include "engine/foundations/assert_tool.h"
#include "engine/foundations/game_container.h"

namespace engine {

class RecordedChecks final : public IAssertTool {
 public:
  explicit RecordedChecks(IGameContainer& container) : _container(container) {}

  std::vector<std::string> Failures;

  using IAssertTool::AssertIntegrity;
  void AssertIntegrity(platform::Ptr<const IGameIntegrityTestable> toAssert, Context context,
                       bool allowNulls) override {
    if (toAssert) {
      toAssert->AssertSetupValidity(*this, _container, context);
    } else if (!allowNulls) {
      Failures.push_back("absent");
    }
  }
  void ValidateEntityId(const platform::Guid&, std::string_view, Context) override {}
  void ThrowIntegrityError(std::string_view message, Context context) override { Fail(message, context); }

 protected:
  void Fail(std::string_view message, Context) override { Failures.emplace_back(message); }
  using IAssertTool::HasComponent;
  void HasComponent(const std::type_info&, platform::Ptr<const IEntityMetadata>, Context) override {}

 private:
  IGameContainer& _container;
};

inline std::vector<std::string> ChecksFailedBy(const IGameIntegrityTestable& record, IGameContainer& container) {
  RecordedChecks checks(container);
  record.AssertSetupValidity(checks, container, nullptr);
  return checks.Failures;
}

// The message of the engine's own tool. It is empty for a record that passes.
inline std::string FirstFailureOf(const IGameIntegrityTestable& record, IGameContainer& container) {
  try {
    container.GetInstance<IAssertTool>().AssertIntegrity(record, nullptr, false);
    return "";
  } catch (const AssertException& failure) {
    return failure.Message();
  }
}

}  // namespace engine
