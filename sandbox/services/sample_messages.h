// The messages that the simulated live operations can send. Each is a file in assets/sandbox/messages, whose README
// explains the fields.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "platform/core/described.h"
#include "platform/services/live_ops_message.h"

namespace sandbox {

struct SampleMessage {
  using TextsByKey = platform::OrderedMap<std::string, std::string>;
  struct Button {
    std::optional<platform::MessageButton::Click> Click;
    std::string Label;
    std::string Link;
    std::string Product;
    std::string FormerProduct;
    platform::OrderedMap<std::string, std::int64_t> Gives;
    std::string Rarity;

    static void Describe(platform::Description<Button>& type);
  };

  std::string Template;
  std::int32_t FromLevel = 1;
  std::int32_t FromDay = 1;
  std::string On = "new_game_started";
  double Hours = 0;
  bool ShowsCountdown = true;
  TextsByKey Texts = {};
  platform::OrderedMap<std::string, TextsByKey> Words = {};
  TextsByKey Images = {};
  platform::OrderedMap<std::string, Button> Buttons = {};
  platform::OrderedMap<std::string, double> Scores = {};

  // Creates the message without the data of a single delivery: its UUID, countdown, score and custom parameters.
  platform::LiveOpsMessage Compose(const std::string& name, const std::string& language,
                                   const std::string& serverUrl) const;

  static void Describe(platform::Description<SampleMessage>& type);
};

// By the names of their files.
std::map<std::string, SampleMessage> ReadSampleMessages();

}  // namespace sandbox
