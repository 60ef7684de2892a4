// The players of a tournament by rank: `use: tournament/leaderboard`. It scrolls to the player's own row. If that is
// scrolled away, a copy of it stays at the upper or lower edge.
#pragma once

#include <span>
#include <vector>

#include "platform/drawing/color.h"
#include "platform/motion/tween.h"
#include "platform/scene/component.h"
#include "platform/scene/template.h"

namespace platform {
class Image;
class Label;
class ScrollView;
}  // namespace platform

namespace client {

class RewardItemDisplay;
class VarnholdResourceProvider;
class VxTextTemplate;
struct TournamentPlayerRowModel;

class TournamentPlayerRow final : public platform::Component {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  void Show(const TournamentPlayerRowModel& model) const;

  static void Describe(platform::Description<TournamentPlayerRow>& type);

 private:
  platform::Weak<platform::Label> _rankText;
  platform::Weak<platform::Image> _medal;
  std::vector<platform::Color> _rankToColor;  // colours of the medals; lower ranks have none
  platform::Weak<platform::Image> _avatarImage;
  platform::Weak<platform::Image> _heroImage;
  platform::Weak<platform::Label> _avatarName;
  platform::Weak<VxTextTemplate> _score;
  platform::Weak<RewardItemDisplay> _rewardItemDisplay;
  platform::Weak<platform::Node> _isMeBackground;

  platform::Late<Needs> _needs;
};

class TournamentLeaderBoard final : public platform::Component {
 public:
  // The node must be active.
  void Show(std::span<const TournamentPlayerRowModel> rows);

  static void Describe(platform::Description<TournamentLeaderBoard>& type);

 private:
  void LateUpdate() override;

  platform::Weak<platform::ScrollView> _scrollRect;
  platform::Weak<platform::Node> _playerRowsParent;
  platform::Template<TournamentPlayerRow> _row;
  platform::Weak<TournamentPlayerRow> _topCopy;
  platform::Weak<TournamentPlayerRow> _bottomCopy;

  platform::Weak<TournamentPlayerRow> _ownRow;
  platform::Tween _scrolling;
};

}  // namespace client
