// A run changes its own rules while it is played. Each changed rule is a modifier; while one is registered with the
// run, the handler for its kind keeps its effect up. Handlers learn of it by signals.
//
// Modifiers are constant, and those of a world are content that every run shares: whatever a handler has to remember
// belongs into the run (GameParameters). Registering is a matter of objects, not of ids: two modifiers with one id can
// both be active.
#pragma once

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

  // Whether it goes together with modifiers that are chosen already.
  virtual bool IsEligibleForPicking(std::span<const platform::Ref<const IGameModifier>>, const IGameContext&) const {
    return true;
  }

  void AssertSetupValidity(IAssertTool&, IGameContainer&, platform::Ptr<const platform::Object>) const override {}

  static void Describe(platform::Description<IGameModifier>& type);

 protected:
  IGameModifier() = default;
  IGameModifier(const platform::Guid& id, SourceType source) : Source(source) { Id = id; }
};

// Lasts for one stage.
class ITemporalGameModifier : public IGameModifier {
 protected:
  using IGameModifier::IGameModifier;
  ITemporalGameModifier() = default;
};

// Modifiers that join and leave the run together, as conditions say.
class IConditionalGameModifier : public platform::Object, public IUniqueIdentifiable, public IGameIntegrityTestable {
 public:
  std::vector<platform::Ref<const IGameModifier>> Modifiers;

  virtual bool IsEligibleForRegistration(const IGameContext& context) const = 0;
  virtual bool ShouldUnregister(const IGameContext& context) const = 0;

  static void Describe(platform::Description<IConditionalGameModifier>& type);
};

// Content from which modifiers are made, a new one for each run that gets it.
class IGameModifierMetadata : public platform::Object, public IUniqueIdentifiable, public IGameIntegrityTestable {
 public:
  virtual platform::Ref<const IGameModifier> CreateModifier(SourceType sourceType) const = 0;
};

class GameModifiers {
  template <class T>
  struct ModifierWalk;

 public:
  // Refuses, with a log message, an object that is registered already.
  void RegisterModifier(const IGameContext& context, platform::Ref<const IGameModifier> modifier);
  // The object itself or, since a run that was read back has objects of its own, one of its class with its id.
  bool IsActive(const IGameModifier& modifier) const;
  // Removes the first that IsActive would find. Handlers are told in any case.
  void UnRegisterModifier(const IGameContext& context, const IGameModifier& modifier);
  void UnRegisterModifier(const IGameContext& context, const platform::Guid& modifierId);
  // For a handler that has more to say about a registered modifier, which may end with this. Nobody is told.
  void Replace(const IGameModifier& registered, platform::Ref<const IGameModifier> replacement);
  // For a run that is being repaired. Nobody is told either.
  template <class Predicate>
  void EraseIf(Predicate isUnwanted) {
    std::erase_if(_activeModifiers, [&](const auto& modifier) { return !modifier || isUnwanted(*modifier); });
  }

  // In the order of their registration. Each step reads the list as it is then.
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
  // Takes the group and its modifiers out of the run if its time has come.
  void TryUnRegisterModifier(const IGameContext& context, const IConditionalGameModifier& modifier);
  void TryUnregisterAllApplicableModifiers(const IGameContext& context);

  static void Describe(platform::Description<GameConditionalModifiers>& type);

 private:
  std::vector<platform::Ref<const IConditionalGameModifier>> _activeModifiers;
};

}  // namespace engine
