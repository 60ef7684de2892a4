/*
 * Keeps a picture, and in the derived class also a name, in step with the player's profile. Start
 * subscribes to the profile, to whether it is a real server profile, and to changes of the
 * localization. All of these lead to OnProfileChanged, which reads the current values again, shows
 * or hides the node and calls the virtual Sync only when there is something to show.
 */
#include "client/ui/leaderboard/profile_viewers.h"

#include "client/integration/account/player_profile_context.h"
#include "platform/scene/component_type.h"
#include "platform/text/localization.h"
#include "platform/text/markup.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"

namespace client {

void PlayerProfilePictureViewer::Describe(platform::Description<PlayerProfilePictureViewer>& type) {
  type.Members<&PlayerProfilePictureViewer::_picture, &PlayerProfilePictureViewer::_allowShowAnonymous>();
}

void PlayerProfilePictureViewer::Start() {
  // Both sources are needed because visibility depends on both. The handler takes no value and
  // reads them itself, so it doesn't matter which one changed.
  MergeWithoutReturnValue(_needs->Profile.ProfileData(), _needs->Profile.HasRealServerProfile())
      .Subscribe([this] { OnProfileChanged(); })
      .AddTo(UntilDestroyed());
  // The anonymous name is a translated text, so it must be set again when the localization
  // changes.
  platform::TheLocalization().Localized.Add([this] { OnProfileChanged(); }).AddTo(UntilDestroyed());
}

void PlayerProfilePictureViewer::OnProfileChanged() {
  const std::optional<ProfileVisualData> profile = _needs->Profile.ProfileData().Value();
  // A profile that isn't a real server profile is shown only if _allowShowAnonymous is set.
  // Without a profile the node is hidden in either case, and the dereference below is not reached.
  const bool shows = profile && (_allowShowAnonymous || _needs->Profile.HasRealServerProfile().Value());
  GetNode().SetActive(shows);
  if (shows) Sync(*profile);
}

void PlayerProfilePictureViewer::Sync(const ProfileVisualData& profile) { _picture->SetPicture(profile.Icon); }

void PlayerProfilePictureAndNameViewer::Describe(platform::Description<PlayerProfilePictureAndNameViewer>& type) {
  // The base contributes its own members, so the picture and the anonymous setting are described
  // for this class too.
  type.Base<PlayerProfilePictureViewer>().Members<&PlayerProfilePictureAndNameViewer::_nameText>();
}

void PlayerProfilePictureAndNameViewer::Sync(const ProfileVisualData& profile) {
  // The override replaces the base version, so the picture must be set by calling it explicitly.
  PlayerProfilePictureViewer::Sync(profile);
  // The stored anonymous name is only a marker and is replaced by a translation. A real name is
  // escaped, so that markup in it is shown as plain text.
  const bool isAnonymous = profile.Name == ProfileVisualData::AnonymousName;
  _nameText->SetText(isAnonymous ? platform::TheLocalization().Translate("Account/Anonymous")
                                 : platform::EscapeMarkup(profile.Name));
}

}  // namespace client
