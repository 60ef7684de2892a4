// A string of beads for the stages around the present one: ticks behind it, and ahead what each of them leads to.
#pragma once

#include <cstdint>
#include <vector>

#include "platform/scene/component.h"

namespace platform {
class Animator;
class Image;
class Label;
}  // namespace platform

namespace client {

class GameDataController;
class SpecialStageContext;

class StageBead final : public platform::Component {
 public:
  enum class State : std::int32_t { Behind, Present, Ahead, AheadWithIcon };

  void Show(State state, std::int32_t stageNumber, const std::string& icon);

  static void Describe(platform::Description<StageBead>& type);

 private:
  platform::Weak<platform::Animator> _looks;
  platform::Weak<platform::Label> _number;
  platform::Weak<platform::Image> _icon;
};

class StagePath final : public platform::Component {
 public:
  void Inject(GameDataController& gameData, const SpecialStageContext& specialStages);

 private:
  void Start() override;
  void Show(std::int32_t presentIndex);
  std::string IconOf(std::int32_t stageIndex) const;

  platform::Ptr<GameDataController> _gameData;
  platform::Ptr<const SpecialStageContext> _specialStages;
};

}  // namespace client
