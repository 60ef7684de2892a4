// What the player can answer to a question mark. Whoever performs an option has asked whether it is eligible.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/foundations/assert_tool.h"
#include "engine/foundations/weighted_chance.h"
#include "engine/model/enumerations/run_types.h"

namespace engine {

class IBoosterIdProvider;
class IGameConditional;
class IGameContext;
class IGameInputState;
class IQuestionMarkAction;

class IQuestionMarkOptionMetadata : public platform::Object, public IGameIntegrityTestable {
 public:
  virtual void PerformChoice(const IGameContext& context) const = 0;
  virtual bool IsChoiceEligible(const IGameContext& context) const = 0;

  // The client wraps options together with their texts; a wrapper answers with what it holds.
  virtual platform::Ptr<const IQuestionMarkOptionMetadata> EngineOption() const { return this; }
};

class BaseQuestionMarkOptionMetadata : public IQuestionMarkOptionMetadata {
 public:
  platform::Ref<const IGameConditional> Eligibility;

  bool IsChoiceEligible(const IGameContext& context) const final;

  // How many symbols are gone, or have had their turn, when the next of several options comes.
  virtual std::int32_t SymbolsTaken() const { return 0; }
  // Whether anything is left to choose from once so many symbols are taken.
  virtual bool HasChoiceWithout(std::int32_t, const IGameContext&) const { return true; }
  // What it asks about the run's symbols as they are. Absent where it asks nothing, or takes some before.
  virtual platform::Ref<IGameInputState> ChoiceOfSymbols(const IGameContext&) const { return nullptr; }

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<BaseQuestionMarkOptionMetadata>& type);

 private:
  // Whether the run has what the option works on.
  virtual bool CanBePerformed(const IGameContext& context) const = 0;
};

// Runs an action.
class QuestionMarkOptionMetadata final : public BaseQuestionMarkOptionMetadata {
 public:
  platform::Ref<const IQuestionMarkAction> ToPerform;

  void PerformChoice(const IGameContext& context) const override;
  std::int32_t SymbolsTaken() const override;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<QuestionMarkOptionMetadata>& type);

 private:
  bool CanBePerformed(const IGameContext& context) const override;
};

// All of its options, except those that the earlier ones have made ineligible. It isn't offered where the player would
// give symbols away for a choice among none.
class QuestionMarkAndOptionMetadata final : public BaseQuestionMarkOptionMetadata {
 public:
  std::vector<platform::Ref<const BaseQuestionMarkOptionMetadata>> Options;

  void PerformChoice(const IGameContext& context) const override;
  std::int32_t SymbolsTaken() const override;
  platform::Ref<IGameInputState> ChoiceOfSymbols(const IGameContext& context) const override;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<QuestionMarkAndOptionMetadata>& type);

 private:
  bool CanBePerformed(const IGameContext& context) const override;
};

// One of its eligible options, drawn by weight.
class QuestionMarkOrOptionMetadata final : public BaseQuestionMarkOptionMetadata {
 public:
  using WeightedOption = WeightedChance<platform::Ref<const QuestionMarkOptionMetadata>>;

  std::vector<platform::Ref<const WeightedOption>> Options;

  void PerformChoice(const IGameContext& context) const override;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<QuestionMarkOrOptionMetadata>& type);

 private:
  bool CanBePerformed(const IGameContext& context) const override;
};

// Lets the player choose a symbol to copy.
class QuestionMarkDuplicateOptionMetadata final : public BaseQuestionMarkOptionMetadata {
 public:
  void PerformChoice(const IGameContext& context) const override;
  bool HasChoiceWithout(std::int32_t symbols, const IGameContext& context) const override;
  platform::Ref<IGameInputState> ChoiceOfSymbols(const IGameContext& context) const override;

  static void Describe(platform::Description<QuestionMarkDuplicateOptionMetadata>& type);

 private:
  bool CanBePerformed(const IGameContext& context) const override;
};

// Lets the player choose symbols to give away.
class QuestionMarkReplaceSymbolsOptionMetadata final : public BaseQuestionMarkOptionMetadata {
 public:
  std::int32_t NumberOfSymbolsToReplace = 0;
  engine::ReplacementStrategyType ReplacementStrategyType = engine::ReplacementStrategyType::RemoveOnly;

  void PerformChoice(const IGameContext& context) const override;
  std::int32_t SymbolsTaken() const override { return NumberOfSymbolsToReplace; }
  bool HasChoiceWithout(std::int32_t symbols, const IGameContext& context) const override;
  platform::Ref<IGameInputState> ChoiceOfSymbols(const IGameContext& context) const override;

  static void Describe(platform::Description<QuestionMarkReplaceSymbolsOptionMetadata>& type);

 private:
  bool CanBePerformed(const IGameContext& context) const override;
};

// Puts boosters on symbols that the player, or chance, chooses.
class QuestionMarkSelectableBoostSymbolsOptionsMetadata final : public BaseQuestionMarkOptionMetadata {
 public:
  platform::Ref<const IBoosterIdProvider> BoostersToApply;  // asked once for each symbol
  std::int32_t SymbolPicksToBoost = 1;
  bool BoostRandomSymbols = false;
  platform::Ref<const IQuestionMarkAction> ExtraActionsToPreform;  // spelled as content spells it

  void PerformChoice(const IGameContext& context) const override;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<QuestionMarkSelectableBoostSymbolsOptionsMetadata>& type);

 private:
  bool CanBePerformed(const IGameContext& context) const override;
};

// Walks away.
class QuestionMarkSkipOptionMetadata final : public BaseQuestionMarkOptionMetadata {
 public:
  void PerformChoice(const IGameContext&) const override {}

  void AssertSetupValidity(IAssertTool&, IGameContainer&, platform::Ptr<const platform::Object>) const override {}

  static void Describe(platform::Description<QuestionMarkSkipOptionMetadata>& type);

 private:
  bool CanBePerformed(const IGameContext&) const override { return true; }
};

}  // namespace engine
