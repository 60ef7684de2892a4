// The list of all achievements, beginning with those that have a reward, and the button that opens it. While the window
// is open, rows keep their places, unless there is a new achievement. A claim that has begun is completed even if the
// window closes.
#pragma once

#include <map>

#include "client/contracts/screens/quests.h"
#include "client/screens/achievements/achievement_row.h"
#include "client/ui/buttons/feature_button.h"
#include "client/ui/windows/choice_popup.h"
#include "platform/scene/template.h"

namespace client {

class AchievementSceneController final : public ChoicePopup {
 public:
  platform::Task<> Converse() { return NextChoice(); }
};

class AchievementWindowController final : public platform::Component {
 public:
  struct Needs {
    const AchievementContext& Achievements;
    const VarnholdResourceProvider& Resources;
    IMetaEngineBridge& MetaBridge;
    PlayerDataController& PlayerData;
    ScenesController& Scenes;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  static void Describe(platform::Description<AchievementWindowController>& type);

 private:
  void Start() override;
  AchievementRowModel ModelOf(const AchievementClientDto& entry) const;
  void EditProfile();
  void RebuildRows();
  void ShowRow(platform::Guid id) const;
  platform::Task<> Claim(platform::Guid id);

  platform::Template<AchievementRowView> _rowTemplate;
  platform::Weak<platform::Node> _rowsContainer;
  platform::Weak<platform::Button> _editProfileButton;

  platform::Late<Needs> _needs;
  platform::Task<> _editingProfile = platform::Task<>::CompletedTask();
  std::map<platform::Guid, platform::Weak<AchievementRowView>> _rows;
};

class AchievementButtonController final : public FeatureButton {
 public:
  struct Needs {
    const AchievementContext& Achievements;
    ScenesController& Scenes;
  };
  void Inject(const Needs& needs) { _needs = needs; }

 private:
  void Start() override;
  platform::Task<> Open() override { return ShowAchievements(_needs->Scenes); }

  platform::Late<Needs> _needs;
};

}  // namespace client
