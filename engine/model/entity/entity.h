// One instance of a symbol or a relic inside a run: its number, what it refers to in content, and the little that
// belongs to the instance itself.
#pragma once

#include "engine/model/entity/instance_id.h"
#include "engine/model/entity/metadata_references.h"

namespace engine {

class BaseEntity : public platform::UnsharedObject {
 public:
  engine::InstanceId InstanceId;
  // Relics out of effect take no part in a spin.
  bool InEffect = true;
  // Set and read by content that acts on an entity once.
  bool WasActivated = false;

  std::int32_t Counter() const { return _counter; }
  // Negative values are refused silently.
  void SetCounter(std::int32_t counter) {
    if (counter >= 0) _counter = counter;
  }

  // Stops at 0 and at the largest number.
  void AddToCounter(std::int64_t toAdd);

  virtual const IEntityMetadataReferences& MetadataReferences() const = 0;
  const platform::Guid& TypeId() const { return MetadataReferences().EntityId(); }

  std::string ToString() const override;

  // The same entity of the run, though maybe in another copy of it.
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
