// Values that read the parameters of the source, which must be a relic, at the player's level of that relic.
#pragma once

#include <cstdint>
#include <string>

#include "engine/config/entities/relic_metadata.h"
#include "engine/logic/nodes/base/node.h"
#include "engine/model/entity/entity_group.h"

namespace engine {

// Holds the name of a relic's parameter.
class IEquipmentValueProvider {
 public:
  std::string EquipmentParameterId;

 protected:
  struct Option {
    platform::Ptr<const IRelicParameter> Parameter;
    std::int32_t Level = 0;

    // Throws if the parameter has another type.
    template <class Stored>
    const Stored& As() const {
      if (Parameter->ParameterType() != typeid(Stored)) ThrowWrongType(*Parameter);
      return static_cast<const BaseRelicParameter<Stored>&>(*Parameter).At(Level);
    }
  };

  ~IEquipmentValueProvider() = default;

  platform::Ptr<const IRelicParameter> FindParameter(const RelicEntityMetadata& relic) const;
  // Logs an error and returns nothing if the source is not a relic. Throws if the player doesn't own the relic.
  std::optional<Option> FindOptionOfSource(const IGameSpinContext& context) const;
  // Returns nothing if the check failed.
  platform::Ptr<const IRelicParameter> AssertParameterExists(IAssertTool& assert,
                                                             platform::Ptr<const platform::Object> source,
                                                             const platform::Object& provider) const;
  static void AssertParameterIs(const std::type_info& type, IAssertTool& assert, const IRelicParameter& parameter);
  [[noreturn]] static void ThrowWrongType(const IRelicParameter& parameter);
};

// Returns a T that is made from the parameter's value of type `Stored`.
template <class T, class Stored = T, class Interface = IValueProvider<T>>
class BaseRelicValueProvider : public BaseSpinValueProvider<T, Interface>, public IEquipmentValueProvider {
 public:
  void AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                           platform::Ptr<const platform::Object> source) const override {
    if (const auto parameter = AssertParameterExists(assert, source, *this)) {
      AssertParameterTypeValidity(assert, *parameter);
    }
  }

 protected:
  T ExecuteInternal(IGameSpinContext& context) const override {
    const std::optional<Option> option = FindOptionOfSource(context);
    return option ? TransformParameterFromObject(context, option->template As<Stored>()) : T{};
  }
  virtual T TransformParameterFromObject(const IGameSpinContext&, const Stored& value) const = 0;
  virtual void AssertParameterTypeValidity(IAssertTool& assert, const IRelicParameter& parameter) const {
    AssertParameterIs(typeid(Stored), assert, parameter);
  }
};

// Returns the parameter unchanged.
template <class T, class Stored = T>
class PlainRelicValueProvider : public BaseRelicValueProvider<T, Stored> {
  T TransformParameterFromObject(const IGameSpinContext&, const Stored& value) const final { return value; }
};

class IntRelicValueProvider final : public PlainRelicValueProvider<std::int32_t> {
 public:
  static void Describe(platform::Description<IntRelicValueProvider>& type);
};

class FloatRelicValueProvider final : public PlainRelicValueProvider<float> {
 public:
  static void Describe(platform::Description<FloatRelicValueProvider>& type);
};

// The sets belong to content, so only pointers to them are returned.
using IntSet = platform::OrderedSet<std::int32_t>;

class RelicIntSetValueProvider final : public PlainRelicValueProvider<platform::Ptr<const IntSet>, IntSet> {
 public:
  static void Describe(platform::Description<RelicIntSetValueProvider>& type);
};

class RelicEntityProvider final : public PlainRelicValueProvider<platform::Guid> {
 public:
  static void Describe(platform::Description<RelicEntityProvider>& type);

 private:
  void AssertParameterTypeValidity(IAssertTool& assert, const IRelicParameter& parameter) const override;
};

// Wildcards never count as members of these groups.
class RelicEntityGroupValueProvider final
    : public BaseRelicValueProvider<platform::Ref<const EntityGroup>, platform::Guid, IEntityGroupProvider> {
 public:
  static void Describe(platform::Description<RelicEntityGroupValueProvider>& type);

 private:
  platform::Ref<const EntityGroup> TransformParameterFromObject(const IGameSpinContext& context,
                                                                const platform::Guid& groupId) const override;
  void AssertParameterTypeValidity(IAssertTool& assert, const IRelicParameter& parameter) const override;
};

}  // namespace engine
