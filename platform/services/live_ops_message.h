// A message from the service for live operations: an offer, a gift or a setting, based on one of its templates. People
// outside of the program write all of it, so nothing in it can be trusted.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "platform/core/enumeration.h"
#include "platform/core/ordered_map.h"

namespace platform {

struct MessageResource {
  std::string Key;
  std::int64_t Amount = 0;
  std::string Body = {};
};

struct MessageButton {
  enum class Click : std::int32_t { Close, CollectResource, Billing, ShowAd, WebLink };
  struct StorePackages {
    std::string ProductId;
    std::string DiscountProductId = {};
  };

  std::string Label = {};  // the placement, if the message shows an advert
  std::optional<Click> OnClick = {};
  std::string Link = {};
  std::optional<StorePackages> Packages = {};
  std::vector<MessageResource> Resources = {};
};
constexpr auto ValuesOf(MessageButton::Click) {
  using enum MessageButton::Click;
  return Enumeration<Close, CollectResource, Billing, ShowAd, WebLink>;
}

struct MessageImage {
  enum class Kind : std::int32_t { Unset, WebUrl, Addressable, LocalPath, Text };

  Kind ContentKind = Kind::Unset;
  std::string Content;
};
constexpr auto ValuesOf(MessageImage::Kind) {
  using enum MessageImage::Kind;
  return Enumeration<Unset, WebUrl, Addressable, LocalPath, Text>;
}

struct MessageText {
  std::string Content;
  OrderedMap<std::string, std::string> CustomFields = {};
};

struct MessageTemplateData {
  std::string TemplateKey;
  OrderedMap<std::string, MessageButton> Buttons = {};
  OrderedMap<std::string, MessageImage> Images = {};
  OrderedMap<std::string, MessageText> Texts = {};
};

struct LiveOpsMessage {
  struct CountdownTimer {
    std::int64_t EndTimestamp = 0;  // in seconds since 1970
    bool IsVisible = true;
  };

  std::string Uuid;  // identifies this delivery
  std::string MessageId = {};
  std::string Name = {};
  bool IsInboxMessage = false;
  std::optional<CountdownTimer> Countdown = {};
  OrderedMap<std::string, std::string> Filters = {};
  OrderedMap<std::string, std::string> CustomParameters = {};
  double Score = 0;                              // the score of a progression; the service stores it
  bool IsScoreChange = false;                    // the message was only sent again because its score has changed
  std::optional<MessageTemplateData> Data = {};  // absent if the kind of message is unknown
};

}  // namespace platform
