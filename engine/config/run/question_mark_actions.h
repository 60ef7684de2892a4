// What the options of question marks do to a run without asking the player any further.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/foundations/assert_tool.h"
#include "platform/core/described.h"

namespace engine {

class IGameContext;
class IGameLogicAction;

class IQuestionMarkAction : public platform::Object, public IGameIntegrityTestable {
 public:
  virtual void PerformAction(const IGameContext& context) const = 0;
  virtual bool IsActionEligible(const IGameContext& context) const = 0;
  virtual std::int32_t SymbolsTaken() const { return 0; }
};

// Any action that items and modifiers can run too.
class GameActionQuestionMarkAction final : public IQuestionMarkAction {
 public:
  platform::Ref<const IGameLogicAction> ToPerform;

  void PerformAction(const IGameContext& context) const override;
  bool IsActionEligible(const IGameContext& context) const override;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<GameActionQuestionMarkAction>& type);
};

// Eligible when each of its actions is on its own; then all of them run.
class CompoundQuestionMarkAction final : public IQuestionMarkAction {
 public:
  std::vector<platform::Ref<const IQuestionMarkAction>> Actions;

  void PerformAction(const IGameContext& context) const override;
  bool IsActionEligible(const IGameContext& context) const override;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<CompoundQuestionMarkAction>& type);
};

// Takes what is left where an earlier action has left too few.
class RemoveRandomSymbolsQuestionMarkAction final : public IQuestionMarkAction {
 public:
  std::int32_t Amount = 0;

  void PerformAction(const IGameContext& context) const override;
  bool IsActionEligible(const IGameContext& context) const override;
  std::int32_t SymbolsTaken() const override { return Amount; }

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<RemoveRandomSymbolsQuestionMarkAction>& type);
};

}  // namespace engine
