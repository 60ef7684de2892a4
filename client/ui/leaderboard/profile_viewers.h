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
  struct Needs {
    const PlayerProfileContext& Profile;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  static void Describe(platform::Description<PlayerProfilePictureViewer>& type);

 protected:
  virtual void Sync(const ProfileVisualData& profile);

 private:
  void Start() override;
  void OnProfileChanged();

  platform::Weak<platform::Image> _picture;
  bool _allowShowAnonymous = false;
  platform::Late<Needs> _needs;
};

class PlayerProfilePictureAndNameViewer final : public PlayerProfilePictureViewer {
 public:
  static void Describe(platform::Description<PlayerProfilePictureAndNameViewer>& type);

 private:
  void Sync(const ProfileVisualData& profile) override;

  platform::Weak<platform::Label> _nameText;
};

}  // namespace client
