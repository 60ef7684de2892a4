/*
 * Answers whether a question mark may be drawn for a player, and checks the content of question
 * marks and of their fallback pool. The runtime questions only read the context and the event's
 * own data. Validation is a separate path: an event that has an advert offer also goes through a
 * second checker, which walks from the options down to the game actions, gathers these in a list
 * and then tests their types by name. Problems go to the assert tool together with the source
 * object.
 */
#include "engine/config/run/question_mark.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/config/game_metadata_controller.h"
#include "engine/config/run/question_mark_actions.h"
#include "engine/config/run/question_mark_options.h"
#include "engine/contracts/actions.h"
#include "engine/contracts/context.h"
#include "engine/foundations/game_container.h"
#include "engine/model/player/player.h"
#include "engine/model/run/conditionals.h"
#include "platform/core/description.h"
#include "platform/core/type_name.h"

namespace engine {

using platform::As;
using platform::Object;
using platform::Ptr;

namespace {

// Prefers the name under which the type is described and falls back to the C++ type name. The null
// test comes before the dereference, so that a message can also be built for a missing object.
std::string TypeNameOf(Ptr<const Object> object) {
  if (!object) return "";
  const Object& present = *object;
  const platform::RecordType* const type = platform::FindType(typeid(present));
  return type ? std::string(type->Name()) : platform::FullTypeName(typeid(present));
}

// Rules for options that an advert can give. They are given without the player's choice, so they must only contain
// gifts.
class AdvertRules {
 public:
  // The game actions pile up in the instance, so each event needs a new one. The assert tool is
  // held by reference and must outlive it.
  AdvertRules(IAssertTool& assert, Ptr<const Object> source) : _assert(assert), _source(source) {}

  // Works in two passes: the first gathers the game actions of all options, the second tests their
  // types. Paths count from one, so Options[0] is reported as "Option #1".
  void Check(const QuestionMarkMetadata& event) {
    for (std::size_t i = 0; i < event.Options.size(); ++i) {
      CollectOption(event.Options[i]->EngineOption(), fmt::format("Option #{}", i + 1));
    }
    for (const Ptr<const IGameLogicAction> action : _gameActions) {
      const std::string name = TypeNameOf(action);
      // Only the end of the name is compared, so a namespace in front of it does not matter.
      // "AddInGameCurrencyAction" does not end with "AddCurrencyAction" and therefore needs its
      // own entry.
      Require(std::any_of(ValidRvOptionActionTypes.begin(), ValidRvOptionActionTypes.end(),
                          [&](std::string_view valid) { return name.ends_with(valid); }),
              fmt::format("Action must be of type {}. Found: {}", fmt::join(ValidRvOptionActionTypes, " or "), name));
    }
  }

 private:
  static constexpr std::array<std::string_view, 3> ValidRvOptionActionTypes{
      "AddCurrencyAction", "AddInGameCurrencyAction", "CreateEntityAction"};

  // A plain option is checked directly, a weighted one through its results, and a skip option
  // passes because it gives nothing. Other kinds, such as those that let the player pick symbols,
  // are reported.
  void CollectOption(Ptr<const IQuestionMarkOptionMetadata> option, const std::string& path) {
    Require(
        static_cast<bool>(option),
        path + " is QuestionMarkOptionMetadataClient but EngineMetadata is null or not IQuestionMarkOptionMetadata");
    if (const auto plain = As<const QuestionMarkOptionMetadata>(option)) {
      CollectPlainOption(*plain, path);
    } else if (const auto weighted = As<const QuestionMarkOrOptionMetadata>(option)) {
      CollectWeightedOption(*weighted, path + " (QuestionMarkOrOptionMetadata)");
    } else {
      Require(platform::Is<QuestionMarkSkipOptionMetadata>(option),
              fmt::format("{} is {} - Expected QuestionMarkOptionMetadata or QuestionMarkOrOptionMetadata", path,
                          TypeNameOf(option)));
    }
  }

  // Each result has to follow the rules whatever its weight, because the draw decides later which
  // one is given. A path looks like "Option #2 (QuestionMarkOrOptionMetadata) > innerOption #1".
  void CollectWeightedOption(const QuestionMarkOrOptionMetadata& option, const std::string& path) {
    Require(!option.Options.empty(), path + " has empty Options");
    for (std::size_t i = 0; i < option.Options.size(); ++i) {
      CollectPlainOption(*option.Options[i]->Result, fmt::format("{} > innerOption #{}", path, i + 1));
    }
  }

  // An action that removes random symbols is neither of the two accepted kinds, so an option that
  // takes something away is reported here.
  void CollectPlainOption(const QuestionMarkOptionMetadata& option, const std::string& path) {
    Require(TryCollectAction(option.ToPerform, path),
            path + " ToPerform is neither a GameActionQuestionMarkAction nor a CompoundQuestionMarkAction");
  }

  // Returns false only if this action itself has an unsupported kind. A compound returns true even
  // when an inner action fails, because that one has already been reported under its own path,
  // such as "Option #1 > Action #2".
  bool TryCollectAction(Ptr<const IQuestionMarkAction> action, const std::string& path) {
    if (const auto single = As<const GameActionQuestionMarkAction>(action)) {
      _gameActions.push_back(single->ToPerform);
      return true;
    }
    const auto compound = As<const CompoundQuestionMarkAction>(action);
    if (!compound) return false;
    Require(!compound->Actions.empty(), path + " (CompoundQuestionMarkAction) has empty Actions");
    for (std::size_t i = 0; i < compound->Actions.size(); ++i) {
      const std::string innerPath = fmt::format("{} > Action #{}", path, i + 1);
      Require(TryCollectAction(compound->Actions[i], innerPath),
              fmt::format("{} is of unsupported action type: {}", innerPath, TypeNameOf(compound->Actions[i])));
    }
    return true;
  }

  void Require(bool isMet, const std::string& message) {
    _assert.IsTrue(isMet, "[QuestionMarkMetadata] " + message, _source);
  }

  IAssertTool& _assert;
  Ptr<const Object> _source;
  std::vector<Ptr<const IGameLogicAction>> _gameActions;
};

}  // namespace

// A missing PoolEligibility means that there is no condition. The cooldown is not part of the
// answer, so a caller that cares about it must also ask IsOnCooldown.
bool QuestionMarkMetadata::IsEligible(const IGameContext& context) const {
  return (!PoolEligibility || PoolEligibility->IsConditionalMet(context)) && HasEligibleOption(context);
}

// With no options the answer is false.
bool QuestionMarkMetadata::HasEligibleOption(const IGameContext& context) const {
  return std::any_of(Options.begin(), Options.end(),
                     [&](const auto& option) { return option->IsChoiceEligible(context); });
}

// The event holds only the settings of its cooldown. The running state belongs to the player and
// is looked up by Id.
bool QuestionMarkMetadata::IsOnCooldown(const IGameContext& context) const {
  return context.Player()->Cooldown.IsOnCooldown(context, Id);
}

void QuestionMarkMetadata::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  // The last argument is true just for PoolEligibility, the member that IsEligible accepts as
  // null.
  assert.AssertIntegrity(PoolEligibility, source, true);
  assert.AssertIntegrity(Options, source, false);
  assert.IsFalse(Options.empty(), "[QuestionMarkMetadata] Options cannot be empty", source);
  if (RvOptionType != QuestionMarkRvOptionType::None) AdvertRules(assert, source).Check(*this);
}

// The pool is the last resort and is drawn from without conditions, so each id in it must lead to
// an existing event.
void QuestionMarkConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                             Ptr<const Object> source) const {
  assert.IsNotNullOrEmpty(FallbackPool, "[QuestionMarkConfig] FallbackPool is empty", source);
  const auto& content = container.GetInstance<GameMetadataController>();
  for (const platform::Guid& id : FallbackPool) {
    assert.IsNotNull(content.GetQuestionMarkEventById(id),
                     fmt::format("[QuestionMarkConfig] QuestionMark with id {} not found", id.ToString()), source);
  }
}

// The strings are the names used in content. A C++ member can be renamed freely, but its string
// must stay.
void QuestionMarkMetadata::Describe(platform::Description<QuestionMarkMetadata>& type) {
  type.Named("Varnhold.Core.Data.Metadata.Stage.Events.StageEnd.QuestionMarkEvents.QuestionMarkMetadata",
             "Varnhold.Core.Data")
      .Member<&QuestionMarkMetadata::Id>("Id")
      .Member<&QuestionMarkMetadata::PoolEligibility>("PoolEligibility")
      .Member<&QuestionMarkMetadata::Cooldown>("Cooldown")
      .Member<&QuestionMarkMetadata::Options>("Options")
      .Member<&QuestionMarkMetadata::RvOptionType>("RvOptionType");
}

void QuestionMarkConfig::Describe(platform::Description<QuestionMarkConfig>& type) {
  type.Named("Varnhold.Core.Data.Metadata.QuestionMarkConfig", "Varnhold.Core.Data")
      .Member<&QuestionMarkConfig::RvOfferCooldownTime>("RvOfferCooldownTime")
      .Member<&QuestionMarkConfig::FallbackPool>("FallbackPool");
}

}  // namespace engine
