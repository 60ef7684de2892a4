// What of the player's works with an item on offer, told on its card.
#pragma once

#include <vector>

#include "client/ui/descriptions/linked_pictures.h"
#include "platform/core/enumeration.h"
#include "platform/scene/component.h"

namespace platform {
class Image;
class Label;
}  // namespace platform

namespace client {

class GameDataController;
class IBaseEntityAsset;
class IBoardInformation;
class SpinContext;
class SymbolAsset;
class VxTextTemplate;

class RecommendingItem final : public LinkedPictures {
 public:
  // Without a link it tells nothing.
  void Show(const IBaseEntityAsset& item, Link link);

  static void Describe(platform::Description<RecommendingItem>& type);

 private:
  Link LinkAt(platform::Vector2) override { return _link; }

  platform::Weak<platform::Image> _icon;
  Link _link;
};

enum class RelationType : std::int32_t {
  Taking,  // one would eat the other
  Liking   // its own text speaks of them, or else theirs of it
};
constexpr auto ValuesOf(RelationType) {
  using enum RelationType;
  return platform::Enumeration<Taking, Liking>;
}

// The run's relics and symbols that stand in such a relation to what is on offer, with as many pictures as there is
// room for.
class SymbolRecommendedController final : public platform::Component {
 public:
  void Inject(const SpinContext& spinContext, const GameDataController& gameData,
              platform::Ptr<IBoardInformation> information);

  // It hides itself where it has nothing to say.
  void Show(const IBaseEntityAsset& offered);
  // By a picture. False at the last one.
  bool Shorten();

  static void Describe(platform::Description<SymbolRecommendedController>& type);

 private:
  struct Other {
    platform::Ptr<const IBaseEntityAsset> Item;
    LinkedPictures::Link Link;
  };

  void FindTakers(const IBaseEntityAsset& offered);
  void FindFriends(const IBaseEntityAsset& offered);
  template <class Predicate>
  void AddSymbols(Predicate&& isMeant);
  bool MayMerge(const IBaseEntityAsset& owned) const;
  bool CanStillEat(const SymbolAsset& owned) const;
  void Say(const std::string& verb) const;
  void ShowPictures(std::size_t most);

  platform::Ptr<const SpinContext> _spinContext;
  platform::Ptr<const GameDataController> _gameData;
  platform::Ptr<IBoardInformation> _information;

  RelationType _relation = RelationType::Liking;
  platform::Weak<platform::Label> _verb;
  std::vector<platform::Weak<RecommendingItem>> _items;
  platform::Weak<platform::Node> _showPlusIcon;
  std::vector<Other> _others;
  std::size_t _shown = 0;
};

// All that the player's satchel has to say of it, in the last line of its card. Where there isn't room enough, all
// pictures but one give way first, then how many of it the player has, and then what it goes with.
class SatchelComparison final : public platform::Component {
 public:
  void Inject(const SpinContext& spinContext);

  void Show(const IBaseEntityAsset& offered) const;

  static void Describe(platform::Description<SatchelComparison>& type);

 private:
  platform::Ptr<const SpinContext> _spinContext;
  platform::Weak<VxTextTemplate> _owned;
  std::vector<platform::Weak<SymbolRecommendedController>> _relations;  // first those that may be shortened first
};

}  // namespace client
