/*
 * Keeps the active modifiers of a run in order and reports changes to the handlers by signals.
 * Conditional groups have a list of their own, but their members are registered with the game's
 * ActiveModifiers, which sends the signals for them. A list is always changed before its signal is
 * sent, so a handler that reads it sees the new state. Registration rejects only the same object,
 * while removal also accepts a copy.
 */
#include "engine/model/run/modifiers.h"

#include <fmt/format.h>

#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"
#include "engine/model/run/game.h"
#include "platform/core/description.h"

namespace engine {

namespace {

template <class T>
using List = std::vector<platform::Ref<const T>>;

template <class T>
bool Contains(const List<T>& list, const platform::Ref<const T>& object) {
  return std::find(list.begin(), list.end(), object) != list.end();
}

// Moves the reference out before the entry is erased, so the object survives until the caller has
// sent its signal. The end position gives null.
template <class T>
platform::Ref<const T> TakeAt(List<T>& list, typename List<T>::iterator position) {
  if (position == list.end()) return nullptr;
  platform::Ref<const T> taken = std::move(*position);
  list.erase(position);
  return taken;
}

// Only the id counts here, not the class, and the first match is taken.
template <class T>
platform::Ref<const T> TakeById(List<T>& list, const platform::Guid& id) {
  return TakeAt<T>(list, std::find_if(list.begin(), list.end(), [&](const platform::Ref<const T>& listed) {
                     return listed && listed->Id == id;
                   }));
}

// Finds the object itself, or else its copy. After a run is loaded, each place that referred to an object has its own
// copy.
template <class T>
auto FindSelfOrCopy(auto& list, const T& object) {
  // The whole list is searched for the object before any copy is considered. In [copy, object]
  // this finds index 1, where a single combined search would stop at index 0 and remove the wrong
  // modifier.
  const auto self = std::ranges::find(list, &object, &platform::Ref<const T>::Get);
  if (self != list.end()) return self;
  const auto isCopy = [&](const T* listed) {
    // typeid compares the actual classes, so a modifier of another class with the same id is not
    // taken for a copy.
    return listed && listed->Id == object.Id && typeid(*listed) == typeid(object);
  };
  return std::ranges::find_if(list, isCopy, &platform::Ref<const T>::Get);
}

template <class T>
platform::Ref<const T> Take(List<T>& list, const T& object) {
  return TakeAt<T>(list, FindSelfOrCopy(list, object));
}

void LogError(const IGameContext& context, std::string_view message) {
  context.Container().GetInstance<IDebug>().Log(message, DebugMessageType::Error);
}

template <class Signal>
void Send(const Signal& signal) {
  signal.Context.Container().template GetInstance<GameSignalController>().SendSignal(signal);
}

}  // namespace

void GameModifiers::RegisterModifier(const IGameContext& context, platform::Ref<const IGameModifier> modifier) {
  // A different object with the same id passes this test, because both may be active.
  if (Contains(_activeModifiers, modifier)) {
    LogError(context, fmt::format("Attempted to register a modifier more than once: {}", modifier->ToString()));
    return;
  }
  // The reference is copied and not moved, because the signal still needs it. It also keeps the
  // modifier alive if a handler removes it at once.
  _activeModifiers.push_back(modifier);
  Send(ModifierAddedSignal{context, *modifier});
}

bool GameModifiers::IsActive(const IGameModifier& modifier) const {
  return FindSelfOrCopy(_activeModifiers, modifier) != _activeModifiers.end();
}

void GameModifiers::UnRegisterModifier(const IGameContext& context, const IGameModifier& modifier) {
  const platform::Ref<const IGameModifier> removed = Take(_activeModifiers, modifier);
  // `removed` holds the object until all of the signal has been sent. If nothing was found, the
  // signal carries the argument instead.
  Send(ModifierRemovedSignal{context, removed ? *removed : modifier});
}

// Unlike the overload above, this one has no object to report if the id is unknown, so it logs an
// error and sends no signal.
void GameModifiers::UnRegisterModifier(const IGameContext& context, const platform::Guid& modifierId) {
  if (const platform::Ref<const IGameModifier> removed = TakeById(_activeModifiers, modifierId)) {
    Send(ModifierRemovedSignal{context, *removed});
  } else {
    LogError(context, fmt::format("can't find modifier with Id {} on Active Game", modifierId.ToString()));
  }
}

void GameModifiers::Replace(const IGameModifier& registered, platform::Ref<const IGameModifier> replacement) {
  // Looks only for the object itself and not for a copy. The replacement takes over its position,
  // so the order stays the same, and without a match nothing happens.
  const auto place = std::ranges::find(_activeModifiers, &registered, &platform::Ref<const IGameModifier>::Get);
  if (place != _activeModifiers.end()) *place = std::move(replacement);
}

void GameConditionalModifiers::TryRegisterConditionalModifiers(const IGameContext& context,
                                                               platform::Ref<const IConditionalGameModifier> modifier) {
  if (Contains(_activeModifiers, modifier)) {
    LogError(context,
             fmt::format("Attempted to register a conditional modifier more than once: {}", modifier->ToString()));
    return;
  }
  if (!modifier->IsEligibleForRegistration(context)) return;
  // The group is listed before its members are registered. If a handler reacts to a member by
  // registering the same group again, the test above stops it.
  _activeModifiers.push_back(modifier);
  for (const auto& member : modifier->Modifiers) context.Game()->ActiveModifiers.RegisterModifier(context, member);
}

// The given group decides whether to leave, but the members come from the listed one. In a loaded
// run these can be two objects, and then the listed group is the one to take apart.
void GameConditionalModifiers::TryUnRegisterModifier(const IGameContext& context,
                                                     const IConditionalGameModifier& modifier) {
  if (!modifier.ShouldUnregister(context)) return;
  // The group leaves the list before its members do, so a handler that calls this again during
  // their signals does not find the same entry twice.
  const platform::Ref<const IConditionalGameModifier> removed = Take(_activeModifiers, modifier);
  if (!removed) return;
  for (const auto& member : removed->Modifiers) context.Game()->ActiveModifiers.UnRegisterModifier(context, *member);
}

void GameConditionalModifiers::TryUnregisterAllApplicableModifiers(const IGameContext& context) {
  // Runs backwards, so removing an entry moves only those that were visited already. With three
  // groups, if removing index 2 also removes another one, one group is left: index 1 is skipped
  // and index 0 is still checked.
  for (std::size_t i = _activeModifiers.size(); i-- > 0;) {
    // Removing one group can remove others too, so the index is checked again.
    if (i < _activeModifiers.size()) TryUnRegisterModifier(context, *_activeModifiers[i]);
  }
}

// Has no Named call, because this is the shared part of the concrete modifier classes.
void IGameModifier::Describe(platform::Description<IGameModifier>& type) {
  type.Member<&IGameModifier::Id>("Id").Member<&IGameModifier::Source>("Source");
}

void IConditionalGameModifier::Describe(platform::Description<IConditionalGameModifier>& type) {
  type.Member<&IConditionalGameModifier::Id>("Id").Member<&IConditionalGameModifier::Modifiers>("Modifiers");
}

// The numeric modifiers are described with the list, although the methods above do not touch them.
void GameModifiers::Describe(platform::Description<GameModifiers>& type) {
  type.Named("Varnhold.Core.Data.Game.GameModifiers", "Varnhold.Core.Data")
      .Member<&GameModifiers::_activeModifiers>("_activeModifiers")
      .Member<&GameModifiers::_numericModifiers>("_numericModifiers");
}

// The members of a group are described here and also in the list of GameModifiers. After loading,
// these are separate copies, which is why removal cannot rely on addresses alone.
void GameConditionalModifiers::Describe(platform::Description<GameConditionalModifiers>& type) {
  type.Named("Varnhold.Core.Data.Game.GameConditionalModifiers", "Varnhold.Core.Data")
      .Member<&GameConditionalModifiers::_activeModifiers>("_activeModifiers");
}

}  // namespace engine
