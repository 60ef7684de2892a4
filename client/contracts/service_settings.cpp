/*
 * Ties each key of the settings file to the member of ServiceSettings that receives its text.
 */
#include "client/contracts/service_settings.h"

#include "platform/core/description.h"

namespace client {

// A new member of the struct stays at its default until it is listed here too. ContentBundlesUrl
// and HasTutorial are left out on purpose, because other code sets them.
void ServiceSettings::Describe(platform::Description<ServiceSettings>& type) {
  using S = ServiceSettings;
  // The strings are the file's keys, so a member can be renamed without touching the file as long
  // as its string stays.
  type.Member<&S::PrdUrl>("PrdUrl")
      .Member<&S::DevUrl>("DevUrl")
      .Member<&S::LocalUrl>("LocalUrl")
      .Member<&S::PingIpAddress>("PingIpAddress")
      .Member<&S::HttpGetAddress>("HttpGetAddress")
      .Member<&S::HttpsGetAddress>("HttpsGetAddress")
      .Member<&S::ContentFolder>("ContentFolder")
      .Member<&S::RemoteTimeServer>("RemoteTimeServer")
      .Member<&S::SupportEmail>("SupportEmail")
      .Member<&S::DiscordLink>("DiscordLink")
      .Member<&S::RedditLink>("RedditLink")
      .Member<&S::PrivacyPolicyLink>("PrivacyPolicyLink")
      .Member<&S::ReportAddress>("ReportAddress")
      .Member<&S::ConfigurationAddress>("ConfigurationAddress")
      .Member<&S::AdsGameId>("AdsGameId")
      .Member<&S::Dev2DevKey>("Dev2DevKey")
      .Member<&S::RecordingApiKey>("RecordingApiKey")
      .Member<&S::LiveOpsGameId>("LiveOpsGameId")
      .Member<&S::LiveOpsGameToken>("LiveOpsGameToken")
      .Member<&S::ConsoleAccessDigest>("ConsoleAccessDigest");
}

}  // namespace client
