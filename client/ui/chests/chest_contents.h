// The possible contents of a chest at one level of the shop, and a card that shows them: `use: chests/contents`.
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "engine/model/enumerations/entity_types.h"
#include "platform/scene/component.h"

namespace platform {
class Image;
class Label;
}  // namespace platform

namespace client {

class RelicChestAsset;

// Amounts are texts such as "4" or "3 - 5". Empty if there is none.
struct GachaLevelInfoModel {
  struct Distribution {
    float Percentage = 0;  // from 0 to 1
    std::string Replications;
  };

  static GachaLevelInfoModel Create(std::int32_t levelIndex, const RelicChestAsset& chest);

  platform::Ptr<const RelicChestAsset> ChestAsset;
  std::map<engine::RarityType, Distribution> GachaInfoPerRarity;  // without rarities that are almost impossible
  std::string TokensAmount;
  std::string GemsAmount;
  std::string RelicsAmountText;
  std::string RarityGuaranteedToAmount;
};

class GachaLevelInfoView final : public platform::Component {
 public:
  void Show(const GachaLevelInfoModel& model) const;

  static void Describe(platform::Description<GachaLevelInfoView>& type);

 private:
  platform::Weak<platform::Image> _chestIcon;
  platform::Weak<platform::Label> _chestName;
  platform::Weak<platform::Label> _currencies;
  platform::Weak<platform::Label> _relicsAmount;
  platform::Weak<platform::Label> _guaranteedRarityTypes;
  std::vector<platform::Weak<platform::Node>>
      _rarities;  // beginning with Common; each has the labels "rarity", "chance", "copies"
};

}  // namespace client
