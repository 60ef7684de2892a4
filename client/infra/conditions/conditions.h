// Conditions that scenes and assets can contain, and tables that choose a value by conditions:
//
//   - {value: none, condition: {NumComparisonCondition: 0}}
//   - {value: few, condition: {NumComparisonCondition: {mathComparisionType: LessThan, comparedTo: 100}}}
//   - {value: many, condition: AlwaysTrueCondition}
//
// All of them are plain data and can be nested.
#pragma once

#include <algorithm>
#include <cstdint>
#include <string>
#include <vector>

#include "client/contracts/reward_pack_type.h"
#include "engine/model/enumerations/entity_types.h"
#include "platform/core/described.h"
#include "platform/core/exception.h"
#include "platform/core/object.h"
#include "platform/core/ref.h"
#include "platform/scene/yaml_reader.h"

namespace client {

enum class ConditionOperator : std::int32_t { And, Or };
constexpr auto ValuesOf(ConditionOperator) {
  return platform::Enumeration<ConditionOperator::And, ConditionOperator::Or>;
}

enum class MathComparisionType : std::int32_t {
  Equals,
  LessThan,
  LessOrEqualsTo,
  BiggerThan,
  BiggerOrEqualsTo,
  NotEquals
};
constexpr auto ValuesOf(MathComparisionType) {
  using enum MathComparisionType;
  return platform::Enumeration<Equals, LessThan, LessOrEqualsTo, BiggerThan, BiggerOrEqualsTo, NotEquals>;
}

// Throws if the comparison isn't one of the enumeration's values.
bool Compare(std::int64_t input, MathComparisionType comparison, std::int64_t reference);

template <class T>
class ICondition : public platform::Object {
 public:
  virtual bool IsTrueFor(const T& args) const = 0;
};

// Compares numbers. Enumerations are compared by their numbers.
template <class T, class TReference = T>
class ComparisonCondition : public ICondition<T> {
 public:
  bool IsTrueFor(const T& args) const override {
    return Compare(static_cast<std::int64_t>(args), _mathComparisionType, static_cast<std::int64_t>(_comparedTo));
  }

  static void Describe(platform::Description<ComparisonCondition>& type) {
    type.template Member<&ComparisonCondition::_mathComparisionType>("_mathComparisionType")
        .template Member<&ComparisonCondition::_comparedTo>("_comparedTo")
        .Tagged(platform::Shorthand{"_comparedTo"});
  }

 protected:
  MathComparisionType _mathComparisionType = MathComparisionType::Equals;
  TReference _comparedTo{};
};

// Checks its members in their order, and stops as soon as the result is certain.
template <class T>
class ConditionalCollection : public ICondition<T> {
 public:
  bool IsTrueFor(const T& args) const override {
    const auto holds = [&args](const auto& member) { return member->IsTrueFor(args); };
    if (_conditionOperation == ConditionOperator::And) return std::ranges::all_of(_conditionsCollections, holds);
    if (_conditionOperation == ConditionOperator::Or) return std::ranges::any_of(_conditionsCollections, holds);
    throw platform::ArgumentException("Neither And nor Or", "operator");
  }

  static void Describe(platform::Description<ConditionalCollection>& type) {
    type.template Member<&ConditionalCollection::_conditionOperation>("_conditionOperation")
        .template Member<&ConditionalCollection::_conditionsCollections>("_conditionsCollections");
  }

 private:
  ConditionOperator _conditionOperation = ConditionOperator::And;
  std::vector<platform::Ref<ICondition<T>>> _conditionsCollections;
};

// Makes a class of its own from a template with its arguments, so that files can name it.
template <class Self, class Condition>
struct NamedCondition : Condition {
  static void Describe(platform::Description<Self>& type) { type.template Base<Condition>(); }
};

struct NumComparisonCondition final : NamedCondition<NumComparisonCondition, ComparisonCondition<std::int64_t>> {};
struct RarityTypeCondition final : NamedCondition<RarityTypeCondition, ComparisonCondition<engine::RarityType>> {};
struct RewardPackTypeCondition final : NamedCondition<RewardPackTypeCondition, ComparisonCondition<RewardPackType>> {};

struct LongNumConditionCollection final
    : NamedCondition<LongNumConditionCollection, ConditionalCollection<std::int64_t>> {};
struct RarityTypeConditionCollection final
    : NamedCondition<RarityTypeConditionCollection, ConditionalCollection<engine::RarityType>> {};
struct RewardPackTypeConditionCollection final
    : NamedCondition<RewardPackTypeConditionCollection, ConditionalCollection<RewardPackType>> {};

struct AlwaysTrueCondition final : ICondition<std::int64_t> {
  bool IsTrueFor(const std::int64_t&) const override { return true; }
  static void Describe(platform::Description<AlwaysTrueCondition>&) {}
};

template <class TArgs, class TValue>
struct ConditionalValue {
  TValue Value{};
  platform::Ref<ICondition<TArgs>> Condition;

  static void Describe(platform::Description<ConditionalValue>& type) {
    type.template Member<&ConditionalValue::Value>("_value").template Member<&ConditionalValue::Condition>(
        "_condition");
  }
};

template <class TArgs, class TValue>
struct ConditionValueProvider {
  std::vector<ConditionalValue<TArgs, TValue>> ConditionalValues;

  // The value of the first entry whose condition is true. Absent if there is none.
  platform::Ptr<const TValue> GetValue(const TArgs& arg) const {
    for (const auto& [value, condition] : ConditionalValues) {
      if (condition->IsTrueFor(arg)) return &value;
    }
    return nullptr;
  }

  static void Describe(platform::Description<ConditionValueProvider>& type) {
    type.template Member<&ConditionValueProvider::ConditionalValues>("_conditionValues")
        .Tagged(platform::Shorthand{"_conditionValues"});
  }
};

// If there are several tables, the tag says which one this is.
template <class TTag, class TArgs, class TValue>
struct TaggableConditionValueProvider : ConditionValueProvider<TArgs, TValue> {
  TTag Tag{};

  static void Describe(platform::Description<TaggableConditionValueProvider>& type) {
    type.template Base<ConditionValueProvider<TArgs, TValue>>().template Member<&TaggableConditionValueProvider::Tag>(
        "_tag");
  }
};

}  // namespace client
