// Modifiers change the rules of a run while it is played. As long as a modifier is registered with the run, the handler
// for its kind applies the change. Handlers receive signals when modifiers are added or removed.
//
// Modifiers are constant, and all runs share those that belong to a world. So handlers must store their data in the run
// (GameParameters). Modifiers are compared as objects and not by id: two modifiers with the same id can both be active.
#pragma once

#include <algorithm>
#include <concepts>
#include <span>
#include <vector>

#include "engine/foundations/assert_tool.h"
#include "engine/foundations/identifiable.h"
#include "engine/model/enumerations/run_types.h"
#include "engine/model/run/numeric_modifiers.h"
#include "platform/core/described.h"
#include "platform/core/ref.h"
#include "platform/core/walk.h"

namespace engine {

class IGameContext;

class IGameModifier : public platform::Object, public IUniqueIdentifiable, public IGameIntegrityTestable {
 public:
  SourceType Source = SourceType::Unknown;

  // Whether the modifier can be combined with those that were selected already.
  virtual bool IsEligibleForPicking(std::span<const platform::Ref<const IGameModifier>>, const IGameContext&) const {
    return true;
  }

  void AssertSetupValidity(IAssertTool&, IGameContainer&, platform::Ptr<const platform::Object>) const override {}

  static void Describe(platform::Description<IGameModifier>& type);

 protected:
  IGameModifier() = default;
  IGameModifier(const platform::Guid& id, SourceType source) : Source(source) { Id = id; }
};

// A modifier that lasts for one stage.
class ITemporalGameModifier : public IGameModifier {
 protected:
  using IGameModifier::IGameModifier;
  ITemporalGameModifier() = default;
};

// Modifiers that join and leave the run together, depending on conditions.
class IConditionalGameModifier : public platform::Object, public IUniqueIdentifiable, public IGameIntegrityTestable {
 public:
  std::vector<platform::Ref<const IGameModifier>> Modifiers;

  virtual bool IsEligibleForRegistration(const IGameContext& context) const = 0;
  virtual bool ShouldUnregister(const IGameContext& context) const = 0;

  static void Describe(platform::Description<IConditionalGameModifier>& type);
};

// Content that creates modifiers. Each run gets new ones.
class IGameModifierMetadata : public platform::Object, public IUniqueIdentifiable, public IGameIntegrityTestable {
 public:
  virtual platform::Ref<const IGameModifier> CreateModifier(SourceType sourceType) const = 0;
};

class GameModifiers {
  template <class T>
  struct ModifierWalk;

 public:
  // Logs an error and does nothing if this object is registered already.
  void RegisterModifier(const IGameContext& context, platform::Ref<const IGameModifier> modifier);
  // Looks for the object itself or, because a loaded run has copies, for an object of the same class with the same id.
  bool IsActive(const IGameModifier& modifier) const;
  // Removes the first modifier that IsActive would find. The signal is sent even if there is none.
  void UnRegisterModifier(const IGameContext& context, const IGameModifier& modifier);
  void UnRegisterModifier(const IGameContext& context, const platform::Guid& modifierId);
  // Replaces a registered modifier, for handlers that must store more data in it. This may destroy the old one. Sends
  // no signal.
  void Replace(const IGameModifier& registered, platform::Ref<const IGameModifier> replacement);
  // For repairing a run. Sends no signals.
  template <class Predicate>
  void EraseIf(Predicate isUnwanted) {
    std::erase_if(_activeModifiers, [&](const auto& modifier) { return !modifier || isUnwanted(*modifier); });
  }

  // In the order in which they were registered. The loop reads the current list at each step.
  template <class T>
  platform::Walk<ModifierWalk<T>> GetAll() const {
    return platform::Walk(ModifierWalk<T>{this});
  }
  template <class T>
  platform::Ptr<const T> Get() const {
    return ModifierWalk<T>{this}.Next();
  }

  GameNumericParameterModifiers& NumericModifiers() { return _numericModifiers; }
  const GameNumericParameterModifiers& NumericModifiers() const { return _numericModifiers; }

  static void Describe(platform::Description<GameModifiers>& type);

 private:
  template <class T>
  struct ModifierWalk {
    const GameModifiers* Owner;
    std::size_t Index = 0;
    const T* Next() {
      while (Index < Owner->_activeModifiers.size()) {
        if (const auto* const found = dynamic_cast<const T*>(Owner->_activeModifiers[Index++].Get())) return found;
      }
      return nullptr;
    }
  };

  std::vector<platform::Ref<const IGameModifier>> _activeModifiers;
  GameNumericParameterModifiers _numericModifiers;
};

class GameConditionalModifiers {
 public:
  // Registers the group and its modifiers if the group is eligible.
  void TryRegisterConditionalModifiers(const IGameContext& context,
                                       platform::Ref<const IConditionalGameModifier> modifier);
  // Removes the group and its modifiers from the run if its conditions say so.
  void TryUnRegisterModifier(const IGameContext& context, const IConditionalGameModifier& modifier);
  void TryUnregisterAllApplicableModifiers(const IGameContext& context);
  // For repairing a run. Replaces unwanted groups by those with the same id in `originals`, or removes them if there
  // are none. Sends no signals.
  template <class Predicate>
  void Restore(Predicate isUnwanted, std::span<const platform::Ref<const IConditionalGameModifier>> originals) {
    for (auto& group : _activeModifiers) {
      if (!group || !isUnwanted(*group)) continue;
      const auto original = std::ranges::find(originals, group->Id, &IConditionalGameModifier::Id);
      group = original == originals.end() ? nullptr : *original;
    }
    std::erase(_activeModifiers, nullptr);
  }

  static void Describe(platform::Description<GameConditionalModifiers>& type);

 private:
  std::vector<platform::Ref<const IConditionalGameModifier>> _activeModifiers;
};

}  // namespace engine
