// Components that show the player's own public profile. They hide their node if there is no profile.
#pragma once

#include "platform/scene/component.h"

namespace platform {
class Image;
class Label;
}  // namespace platform

namespace client {

class PlayerProfileContext;
struct ProfileVisualData;

class PlayerProfilePictureViewer : public platform::Component {
 public:
  void Inject(const PlayerProfileContext& playerProfileContext) { _playerProfileContext = playerProfileContext; }

  static void Describe(platform::Description<PlayerProfilePictureViewer>& type);

 protected:
  virtual void Sync(const ProfileVisualData& profile);

 private:
  void Start() override;
  void OnProfileChanged();

  platform::Weak<platform::Image> _picture;
  bool _allowShowAnonymous = false;
  platform::Ptr<const PlayerProfileContext> _playerProfileContext;
};

class PlayerProfilePictureAndNameViewer final : public PlayerProfilePictureViewer {
 public:
  static void Describe(platform::Description<PlayerProfilePictureAndNameViewer>& type);

 private:
  void Sync(const ProfileVisualData& profile) override;

  platform::Weak<platform::Label> _nameText;
};

}  // namespace client
