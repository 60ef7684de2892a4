// Actions of question-mark options that change a run without asking the player anything else.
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

// Runs an action of the kind that items and modifiers use.
class GameActionQuestionMarkAction final : public IQuestionMarkAction {
 public:
  platform::Ref<const IGameLogicAction> ToPerform;

  void PerformAction(const IGameContext& context) const override;
  bool IsActionEligible(const IGameContext& context) const override;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<GameActionQuestionMarkAction>& type);
};

// Runs all of its actions. It is eligible if each of them is eligible by itself.
class CompoundQuestionMarkAction final : public IQuestionMarkAction {
 public:
  std::vector<platform::Ref<const IQuestionMarkAction>> Actions;

  void PerformAction(const IGameContext& context) const override;
  bool IsActionEligible(const IGameContext& context) const override;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<CompoundQuestionMarkAction>& type);
};

// If earlier actions have left too few symbols, it removes the remaining ones.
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
