/*
 * Holds the timing rules for talking to the server and checks that they fit together. The default
 * values of 2 seconds, 10 seconds and 5 minutes satisfy all of the time rules, the last one
 * exactly at its limit.
 */
#include "engine/config/online/server_communication_config.h"

#include "engine/contracts/rewards.h"
#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Object;
using platform::Ptr;

void ServerCommunicationConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                    Ptr<const Object> source) const {
  // Puts the class name before each message so that a failed rule can be traced to this config.
  const auto require = [&](bool holds, const std::string& message) {
    assert.IsTrue(holds, "[ServerCommunicationConfig] " + message, nullptr);
  };
  require(LoginMaxWaitTime.Ticks() > 0, "LoginMaxWaitTime must be greater than zero");
  require(MaxTemporarySaveWaitTime.Ticks() > 0, "MaxTemporarySaveWaitTime must be greater than zero");
  // The comparison is strict, so equal times fail: the wait for a temporary save has to end before
  // the login wait does.
  require(MaxTemporarySaveWaitTime < LoginMaxWaitTime, "MaxTemporarySaveWaitTime must be less than LoginMaxWaitTime");
  require(SaveInterval.TotalMinutes() >= 5, "SaveInterval must be greater than or equal to 5 minutes");
  // The reward brings its own rules, so its check is passed on with the same source.
  assert.AssertIntegrity(FirstFacebookLoginReward, source, false);
}

void ServerCommunicationConfig::Describe(Description<ServerCommunicationConfig>& type) {
  type.Named("Varnhold.Core.Data.Metadata.Tournament.ServerCommunicationConfig", "Varnhold.Core.Data")
      .Member<&ServerCommunicationConfig::MaxTemporarySaveWaitTime>("MaxTemporarySaveWaitTime")
      .Member<&ServerCommunicationConfig::LoginMaxWaitTime>("LoginMaxWaitTime")
      .Member<&ServerCommunicationConfig::FirstFacebookLoginReward>("FirstFacebookLoginReward")
      .Member<&ServerCommunicationConfig::SaveInterval>("SaveInterval");
}

}  // namespace engine
