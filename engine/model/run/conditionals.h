// Conditions of content on a run and its player, for example whether an event may appear now.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/foundations/assert_tool.h"
#include "engine/model/enumerations/reward_types.h"
#include "engine/model/enumerations/run_types.h"
#include "platform/core/described.h"
#include "platform/core/ref.h"

namespace engine {

class IGameContext;

class IGameConditional : public platform::Object, public IGameIntegrityTestable {
 public:
  virtual bool IsConditionalMet(const IGameContext& context) const = 0;
};

// Whether a number lies between two bounds, including the bounds themselves. One of them may be absent.
template <class T>
class BaseMinMaxGameConditional : public IGameConditional {
 public:
  std::optional<T> Min;
  std::optional<T> Max;

  virtual T GetValue(const IGameContext& context) const = 0;

  bool IsConditionalMet(const IGameContext& context) const final {
    const T value = GetValue(context);
    return (!Max || value <= *Max) && (!Min || value >= *Min);
  }
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<BaseMinMaxGameConditional>& type);
};
using BaseIntMinMaxGameConditional = BaseMinMaxGameConditional<std::int32_t>;
using BaseFloatMinMaxGameConditional = BaseMinMaxGameConditional<float>;

// The number of the current stage, starting at 1.
class StageGameConditional final : public BaseIntMinMaxGameConditional {
 public:
  std::int32_t GetValue(const IGameContext& context) const override;
  static void Describe(platform::Description<StageGameConditional>& type);
};

class PlayerLevelGameConditional final : public BaseIntMinMaxGameConditional {
 public:
  std::int32_t GetValue(const IGameContext& context) const override;
  static void Describe(platform::Description<PlayerLevelGameConditional>& type);
};

// How much of a currency the player owns.
class MetaCurrencyGameConditional final : public BaseIntMinMaxGameConditional {
 public:
  engine::MetaGameResourceType MetaGameResourceType{};

  std::int32_t GetValue(const IGameContext& context) const override;
  static void Describe(platform::Description<MetaCurrencyGameConditional>& type);
};

// The coins earned so far, as a share of what the next stage costs. It is 0 in the world's last stage.
class CoinsToStageRelativeGameConditional final : public BaseFloatMinMaxGameConditional {
 public:
  float GetValue(const IGameContext& context) const override;
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<CoinsToStageRelativeGameConditional>& type);
};

class HeroExclusiveConditional final : public IGameConditional {
 public:
  engine::HeroType HeroType{};

  bool IsConditionalMet(const IGameContext& context) const override;
  void AssertSetupValidity(IAssertTool&, IGameContainer&, platform::Ptr<const platform::Object>) const override {}
  static void Describe(platform::Description<HeroExclusiveConditional>& type);
};

// True if all parts are true.
class CompoundGameConditional final : public IGameConditional {
 public:
  std::vector<platform::Ref<const IGameConditional>> Conditionals;

  bool IsConditionalMet(const IGameContext& context) const override;
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<CompoundGameConditional>& type);
};

}  // namespace engine
