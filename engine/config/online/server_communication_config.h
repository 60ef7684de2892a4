// How long the game waits for its server, and how often it uploads the save.
#pragma once

#include "engine/foundations/assert_tool.h"
#include "platform/core/date_time.h"
#include "platform/core/described.h"

namespace engine {

class IPlayerReward;

class ServerCommunicationConfig final : public platform::Object, public IGameIntegrityTestable {
 public:
  platform::TimeSpan MaxTemporarySaveWaitTime = platform::TimeSpan::FromSeconds(2);
  platform::TimeSpan LoginMaxWaitTime = platform::TimeSpan::FromSeconds(10);
  platform::Ref<const IPlayerReward> FirstFacebookLoginReward;
  platform::TimeSpan SaveInterval = platform::TimeSpan::FromMinutes(5);

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<ServerCommunicationConfig>& type);
};

}  // namespace engine
