// Creates or changes the player's public profile. The player can't type anything, but can draw another picture, noun or
// title.
#pragma once

#include "client/ui/windows/choice_popup.h"
#include "engine/model/player/name_format.h"
#include "platform/core/guid.h"

namespace platform {
class Image;
class Label;
}  // namespace platform

namespace client {

class PlayerProfileContext;
class ProfilePictures;

class RegistrationPopup final : public ChoicePopup {
 public:
  struct Needs {
    PlayerProfileContext& Profile;
    ProfilePictures& Pictures;
    ScenesController& Scenes;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  // Ends when the server has the profile, or when the player leaves.
  platform::Task<> Converse(bool showWelcomeToTournamentTitle);

  static void Describe(platform::Description<RegistrationPopup>& type);

 private:
  enum class Choice : std::size_t { Exit, Accept, RerollImage, RerollNoun, RerollTitle };

  void ShowProfile() const;

  platform::Weak<platform::Node> _welcome;
  platform::Weak<platform::Image> _picture;
  platform::Weak<platform::Label> _noun;
  platform::Weak<platform::Label> _title;

  platform::Late<Needs> _needs;
  engine::NameFormat _name;
  platform::Guid _imageId;
};

}  // namespace client
