// One instance of a symbol or a relic in a run: its id, a reference to its content, and the few values that belong to
// the instance.
#pragma once

#include "engine/model/entity/instance_id.h"
#include "engine/model/entity/metadata_references.h"

namespace engine {

class BaseEntity : public platform::UnsharedObject {
 public:
  engine::InstanceId InstanceId;
  // Relics that are not in effect take no part in a spin.
  bool InEffect = true;
  // Content uses it for actions that happen to an entity only once.
  bool WasActivated = false;

  std::int32_t Counter() const { return _counter; }
  // Negative values are ignored.
  void SetCounter(std::int32_t counter) {
    if (counter >= 0) _counter = counter;
  }

  // Stops at 0 and at the largest number.
  void AddToCounter(std::int64_t toAdd);

  virtual const IEntityMetadataReferences& MetadataReferences() const = 0;
  const platform::Guid& TypeId() const { return MetadataReferences().EntityId(); }

  std::string ToString() const override;

  // True for the same entity of a run, even in a copy of the run.
  friend bool operator==(const BaseEntity& left, const BaseEntity& right) {
    return left.InstanceId == right.InstanceId;
  }

  static void Describe(platform::Description<BaseEntity>& type);

 private:
  void RefuseNegativeCounter() { SetCounter(_counter < 0 ? 0 : _counter); }

  std::int32_t _counter = 0;
};

class Symbol final : public BaseEntity {
 public:
  Symbol() = default;
  explicit Symbol(const SymbolMetadataReferences& references) : References(references) {}

  const SymbolMetadataReferences& MetadataReferences() const override { return References; }

  SymbolMetadataReferences References;

  static void Describe(platform::Description<Symbol>& type);
};

class Relic final : public BaseEntity {
 public:
  Relic() = default;
  explicit Relic(const RelicMetadataReferences& references) : References(references) {}

  const RelicMetadataReferences& MetadataReferences() const override { return References; }

  RelicMetadataReferences References;

  static void Describe(platform::Description<Relic>& type);
};

}  // namespace engine
