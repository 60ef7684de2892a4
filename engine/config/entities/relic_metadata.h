// The description of a relic in content. Its numbers depend on the player's level of the relic.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/contracts/content.h"
#include "engine/model/entity/component_controller.h"
#include "engine/model/enumerations/entity_types.h"
#include "platform/core/ordered_map.h"
#include "platform/core/value.h"

namespace engine {

using RelicParameterValues = platform::OrderedMap<std::string, platform::Value>;

// One number, id or set for each level of the relic. Each parameter has a name.
class IRelicParameter : public platform::Object, public IGameIntegrityTestable {
 public:
  std::string Id;

  virtual platform::Value GetValue(std::int32_t level) const = 0;
  virtual std::int32_t GetAmountOfOptions() const = 0;
  virtual const std::type_info& ParameterType() const = 0;

  static void Describe(platform::Description<IRelicParameter>& type);
};

template <class T>
class BaseRelicParameter : public IRelicParameter {
 public:
  std::vector<T> Options;  // one for each level

  // Higher levels than the last option use the last one.
  const T& At(std::int32_t level) const;

  platform::Value GetValue(std::int32_t level) const override;
  const std::type_info& ParameterType() const override { return typeid(T); }
  std::int32_t GetAmountOfOptions() const override { return static_cast<std::int32_t>(Options.size()); }
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
};

class IntRelicParameter final : public BaseRelicParameter<std::int32_t> {
 public:
  static void Describe(platform::Description<IntRelicParameter>& type);
};
class FloatRelicParameter final : public BaseRelicParameter<float> {
 public:
  static void Describe(platform::Description<FloatRelicParameter>& type);
};
class IntSetRelicParameter final : public BaseRelicParameter<platform::OrderedSet<std::int32_t>> {
 public:
  static void Describe(platform::Description<IntSetRelicParameter>& type);
};
class EntityGuidRelicParameter final : public BaseRelicParameter<platform::Guid> {
 public:
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<EntityGuidRelicParameter>& type);
};
class EntityGroupGuidRelicParameter final : public BaseRelicParameter<platform::Guid> {
 public:
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<EntityGroupGuidRelicParameter>& type);
};

class RelicEntityMetadata final : public IEntityMetadata {
 public:
  // Absent if the relic is for all heroes.
  std::optional<engine::HeroType> HeroType;
  platform::Ref<EntityGameComponentController> Components = platform::Make<EntityGameComponentController>();
  std::vector<platform::Ref<const IRelicParameter>> RelicParameters;
  bool IsActiveDuringEndlessMode = true;  // stored with the content, but no rule uses it

  EntityType Type() const override { return EntityType::Relic; }
  const EntityGameComponentController& GetComponents(bool) const override { return *Components; }

  RelicParameterValues GetRelicParameters(std::int32_t level) const;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<RelicEntityMetadata>& type);

 private:
  void RequireComponents() const;
};

}  // namespace engine
