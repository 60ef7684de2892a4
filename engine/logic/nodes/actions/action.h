// The base classes of actions, and the lists in which items and modifiers hold them.
#pragma once

#include <vector>

#include "engine/contracts/actions.h"
#include "engine/logic/nodes/conditionals/conditional.h"

namespace engine {

// The base of actions that work with any context.
class BaseAction : public IGameLogicAction {
 public:
  bool TryExecute(const IGameContext& context, SourceType sourceType) const final {
    return IsActionEligible(context) && TryExecuteInternal(context, sourceType);
  }
  void AssertSetupValidity(IAssertTool&, IGameContainer&, platform::Ptr<const platform::Object>) const override {}

 protected:
  virtual bool TryExecuteInternal(const IGameContext& context, SourceType sourceType) const = 0;
};

// The base of actions that need a spin's context. Outside of spins they run in a scratch context. They do not pass on
// their source type.
class BaseSpinAction : public IGameLogicAction {
 public:
  // Uses the source as the target, too.
  bool PerformOnSourceItem = false;

  bool TryExecute(const IGameContext& context, SourceType sourceType) const final;
  void AssertSetupValidity(IAssertTool&, IGameContainer&, platform::Ptr<const platform::Object>) const override {}
  static void Describe(platform::Description<BaseSpinAction>& type);

 protected:
  virtual bool TryExecuteInternal(IGameSpinContext& context) const = 0;
};

using ActionList = std::vector<platform::Ref<const IGameLogicAction>>;

// Both containers run all of their actions when their condition holds, and report success when any of the actions did.
class BaseActionContainer : public BaseAction {
 public:
  // Evaluated twice for each execution. It needs a spin's context.
  platform::Ref<const BaseConditional> Condition;
  ActionList SubActions;
  bool EligibleOnlyIfAllSubActionsEligible = false;

  bool IsActionEligible(const IGameContext& context) const override;
  bool TryExecuteContainer(const IGameContext& context, SourceType sourceType) const;
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<BaseActionContainer>& type);

 protected:
  bool TryExecuteInternal(const IGameContext& context, SourceType sourceType) const override {
    return TryExecuteContainer(context, sourceType);
  }
};

class BaseSpinActionContainer : public BaseSpinAction {
 public:
  platform::Ref<const BaseConditional> Condition;
  ActionList SubActions;

  bool ExecuteContainer(const IGameContext& context) const;
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<BaseSpinActionContainer>& type);

 protected:
  bool TryExecuteInternal(IGameSpinContext& context) const override { return ExecuteContainer(context); }
};

// Converts an amount to a number of repetitions: it is cut towards zero, and is 0 if it doesn't fit into a whole
// number.
std::int32_t ToRepetitions(float amount);

// Stands beside each loop of an action and limits the number of passes. Nested loops multiply, so all of them count
// towards one limit until the outermost has ended.
class Repetition {
 public:
  Repetition() { ++_loops; }
  Repetition(const Repetition&) = delete;
  ~Repetition() {
    if (--_loops == 0) _passes = 0;
  }

  // Call it before each pass. Throws long before time or memory run out.
  void Count() const;

 private:
  static inline thread_local constinit int _loops = 0;
  static inline thread_local constinit int _passes = 0;
};

}  // namespace engine
