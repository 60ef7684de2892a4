// What actions are built on, and the lists in which items and modifiers hold them.
#pragma once

#include <vector>

#include "engine/contracts/actions.h"
#include "engine/logic/nodes/conditionals/conditional.h"

namespace engine {

// Works with any context.
class BaseAction : public IGameLogicAction {
 public:
  bool TryExecute(const IGameContext& context, SourceType sourceType) const final {
    return IsActionEligible(context) && TryExecuteInternal(context, sourceType);
  }
  void AssertSetupValidity(IAssertTool&, IGameContainer&, platform::Ptr<const platform::Object>) const override {}

 protected:
  virtual bool TryExecuteInternal(const IGameContext& context, SourceType sourceType) const = 0;
};

// Needs a spin's context, and makes do with a scratch one outside of spins. It does not pass on what caused it.
class BaseSpinAction : public IGameLogicAction {
 public:
  // The source is the target too.
  bool PerformOnSourceItem = false;

  bool TryExecute(const IGameContext& context, SourceType sourceType) const final;
  void AssertSetupValidity(IAssertTool&, IGameContainer&, platform::Ptr<const platform::Object>) const override {}
  static void Describe(platform::Description<BaseSpinAction>& type);

 protected:
  virtual bool TryExecuteInternal(IGameSpinContext& context) const = 0;
};

using ActionList = std::vector<platform::Ref<const IGameLogicAction>>;

// Both containers run all of their actions when their condition holds, and have acted when any of those has.
class BaseActionContainer : public BaseAction {
 public:
  // Asked twice for an execution, and only in a spin's context.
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

// How often an action repeats itself for an amount: cut towards zero, and never for one that no whole number holds.
std::int32_t ToRepetitions(float amount);

// Stands beside each loop of an action. Loops in loops multiply, so all of them count towards one limit until the
// outermost has ended.
class Repetition {
 public:
  Repetition() { ++_loops; }
  Repetition(const Repetition&) = delete;
  ~Repetition() {
    if (--_loops == 0) _passes = 0;
  }

  // Before each pass. Throws long before time or memory run out.
  void Count() const;

 private:
  static inline thread_local constinit int _loops = 0;
  static inline thread_local constinit int _passes = 0;
};

}  // namespace engine
