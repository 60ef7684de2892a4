/*
 * Lets the player put together a profile from a picture, a noun and a title, and saves it on the
 * server. Converse starts from the existing profile or a random one, then repeats: show the
 * profile, wait for a choice, and change one part or try to save. It ends on Exit or after a
 * successful save; a failed save keeps the chosen name and picture for another try.
 */
#include "client/screens/tournament/registration_popup.h"

#include <algorithm>

#include "client/contracts/screens/tournament_screens.h"
#include "client/integration/account/player_profile_context.h"
#include "client/integration/account/profile_names.h"
#include "client/integration/account/profile_pictures.h"
#include "engine/meta/online/name_generator.h"
#include "platform/core/random.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;
using engine::NameGenerator;

namespace {

// Uses the game's random numbers, so that the robot can repeat a run.
std::uint32_t AnyNumber() { return static_cast<std::uint32_t>(Random::Range(0, INT32_MAX)); }

}  // namespace

void RegistrationPopup::Describe(Description<RegistrationPopup>& type) {
  type.Base<ChoicePopup>()
      .Members<&RegistrationPopup::_welcome, &RegistrationPopup::_picture, &RegistrationPopup::_noun,
               &RegistrationPopup::_title>();
}

Task<> RegistrationPopup::Converse(bool showWelcomeToTournamentTitle) {
  _welcome->SetActive(showWelcomeToTournamentTitle);
  if (_needs->Profile.HasRealServerProfile().Value()) {
    // The check above comes first because value() throws when the optional is empty.
    const ProfileVisualData profile = _needs->Profile.ProfileData().Value().value();
    _name = SplitProfileName(profile.Name);
    _imageId = profile.ImageID;
  } else {
    _name = {NameGenerator::GetRandomNoun({}, AnyNumber()), NameGenerator::GetRandomTitle({}, AnyNumber())};
    _imageId = _needs->Pictures.GetRandomPlayerProfilePictureId(std::nullopt);
  }

  for (;;) {
    ShowProfile();
    switch (static_cast<Choice>(co_await NextChoice())) {
      case Choice::Exit:
        co_return;
      case Choice::Accept: {
        // The loading screen lasts as long as this block, so it also goes away when the save fails
        // or an exception leaves the loop.
        const Hold waiting = _needs->Scenes.ShowLoadingScreen("RegistrationPopup");
        if (co_await _needs->Profile.TryCreateOrChangePlayerProfileInServer(_name, _imageId)) co_return;
        // The popup may have been destroyed during the wait. Throwing ends the conversation before
        // ShowProfile could touch its fields again.
        if (IsDestroyed()) throw ScopeClosed();
        break;
      }
      case Choice::RerollImage:
        _imageId = _needs->Pictures.GetRandomPlayerProfilePictureId(_imageId);
        break;
      case Choice::RerollNoun:
        _name.Noun = NameGenerator::GetRandomNoun(_name.Noun, AnyNumber());
        break;
      case Choice::RerollTitle:
        _name.Title = NameGenerator::GetRandomTitle(_name.Title, AnyNumber());
        break;
    }
  }
}

void RegistrationPopup::ShowProfile() const {
  const std::string picture = _needs->Pictures.TryGetImage(_imageId);
  // An id without a picture falls back to the anonymous one, so the image is set on each pass.
  _picture->SetPicture(picture.empty() ? _needs->Pictures.AnonymousProfilePicture() : picture);
  _noun->SetText(_name.Noun);
  _title->SetText(_name.Title);
}

Task<> ShowRegistrationPopup(ScenesController& scenes, bool showWelcomeToTournamentTitle) {
  return ShowChoicePopup<RegistrationPopup>(scenes, "RegistrationPopup", showWelcomeToTournamentTitle);
}

}  // namespace client
