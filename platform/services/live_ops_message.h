// A message of the live-operations service: an offer, a gift or a setting, made from one of its templates. All of it is
// written by people outside the program, so nothing in it can be relied on.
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

  std::string Label = {};  // of one that shows an advert, the placement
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
    std::int64_t EndTimestamp = 0;  // seconds since 1970
    bool IsVisible = true;
  };

  std::string Uuid;  // of this delivery
  std::string MessageId = {};
  std::string Name = {};
  bool IsInboxMessage = false;
  std::optional<CountdownTimer> Countdown = {};
  OrderedMap<std::string, std::string> Filters = {};
  OrderedMap<std::string, std::string> CustomParameters = {};
  double Score = 0;                              // of a progression; the service keeps it
  bool IsScoreChange = false;                    // it comes again only because that has changed
  std::optional<MessageTemplateData> Data = {};  // absent for a kind that isn't ours
};

}  // namespace platform
