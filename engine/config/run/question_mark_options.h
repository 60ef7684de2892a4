// The options of a question mark. The caller must check that an option is eligible before performing it.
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
class IQuestionMarkAction;

class IQuestionMarkOptionMetadata : public platform::Object, public IGameIntegrityTestable {
 public:
  virtual void PerformChoice(const IGameContext& context) const = 0;
  virtual bool IsChoiceEligible(const IGameContext& context) const = 0;

  // The client wraps options together with their texts. A wrapper returns the option that it contains.
  virtual platform::Ptr<const IQuestionMarkOptionMetadata> EngineOption() const { return this; }
};

class BaseQuestionMarkOptionMetadata : public IQuestionMarkOptionMetadata {
 public:
  platform::Ref<const IGameConditional> Eligibility;

  bool IsChoiceEligible(const IGameContext& context) const final;

  // The number of symbols that the option removes or uses up, so that later options cannot use them.
  virtual std::int32_t SymbolsTaken() const { return 0; }
  // Whether the player would still have a choice if this many symbols were missing.
  virtual bool HasChoiceWithout(std::int32_t, const IGameContext&) const { return true; }

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<BaseQuestionMarkOptionMetadata>& type);

 private:
  // Whether the run contains what the option needs.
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

// Performs all of its options, except those that earlier ones have made ineligible. It is not offered if the player
// would give symbols away and then have nothing to choose from.
class QuestionMarkAndOptionMetadata final : public BaseQuestionMarkOptionMetadata {
 public:
  std::vector<platform::Ref<const BaseQuestionMarkOptionMetadata>> Options;

  void PerformChoice(const IGameContext& context) const override;
  std::int32_t SymbolsTaken() const override;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<QuestionMarkAndOptionMetadata>& type);

 private:
  bool CanBePerformed(const IGameContext& context) const override;
};

// Performs one of its eligible options, which is drawn by weight.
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

// The player chooses a symbol to copy.
class QuestionMarkDuplicateOptionMetadata final : public BaseQuestionMarkOptionMetadata {
 public:
  void PerformChoice(const IGameContext& context) const override;
  bool HasChoiceWithout(std::int32_t symbols, const IGameContext& context) const override;

  static void Describe(platform::Description<QuestionMarkDuplicateOptionMetadata>& type);

 private:
  bool CanBePerformed(const IGameContext& context) const override;
};

// The player chooses symbols to replace.
class QuestionMarkReplaceSymbolsOptionMetadata final : public BaseQuestionMarkOptionMetadata {
 public:
  std::int32_t NumberOfSymbolsToReplace = 0;
  engine::ReplacementStrategyType ReplacementStrategyType = engine::ReplacementStrategyType::RemoveOnly;

  void PerformChoice(const IGameContext& context) const override;
  std::int32_t SymbolsTaken() const override { return NumberOfSymbolsToReplace; }
  bool HasChoiceWithout(std::int32_t symbols, const IGameContext& context) const override;

  static void Describe(platform::Description<QuestionMarkReplaceSymbolsOptionMetadata>& type);

 private:
  bool CanBePerformed(const IGameContext& context) const override;
};

// Puts boosters on symbols that are chosen by the player or at random.
class QuestionMarkSelectableBoostSymbolsOptionsMetadata final : public BaseQuestionMarkOptionMetadata {
 public:
  platform::Ref<const IBoosterIdProvider> BoostersToApply;  // evaluated once for each symbol
  std::int32_t SymbolPicksToBoost = 1;
  bool BoostRandomSymbols = false;
  platform::Ref<const IQuestionMarkAction> ExtraActionsToPreform;  // the misspelled name is the one in content

  void PerformChoice(const IGameContext& context) const override;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<QuestionMarkSelectableBoostSymbolsOptionsMetadata>& type);

 private:
  bool CanBePerformed(const IGameContext& context) const override;
};

// Leaves without doing anything.
class QuestionMarkSkipOptionMetadata final : public BaseQuestionMarkOptionMetadata {
 public:
  void PerformChoice(const IGameContext&) const override {}

  void AssertSetupValidity(IAssertTool&, IGameContainer&, platform::Ptr<const platform::Object>) const override {}

  static void Describe(platform::Description<QuestionMarkSkipOptionMetadata>& type);

 private:
  bool CanBePerformed(const IGameContext&) const override { return true; }
};

}  // namespace engine
