/*
 * Reads the sample messages from the assets and turns them into live operations messages.
 * ReadSampleMessages fills one sample per file, and Compose then builds a message from it for one
 * language and one server. Compose does not use the conditions for sending, such as FromLevel and
 * On.
 */
#include "sandbox/services/sample_messages.h"

#include <filesystem>

#include "platform/scene/assets.h"

namespace sandbox {
namespace {

platform::MessageButton ComposeButton(const SampleMessage::Button& sample) {
  platform::MessageButton button{.Label = sample.Label, .OnClick = sample.Click, .Link = sample.Link};
  // A former product counts only together with a product.
  if (!sample.Product.empty()) button.Packages = {sample.Product, sample.FormerProduct};
  for (const auto& [key, amount] : sample.Gives) button.Resources.push_back({key, amount});
  // The list is itself a string within the JSON: the rarity "Rare" gives {"rarity": "[Rare]"}.
  if (!sample.Rarity.empty())
    button.Resources.push_back({"GuaranteedRarityPicker", 1, R"({"rarity": "[)" + sample.Rarity + R"(]"})"});
  return button;
}

}  // namespace

void SampleMessage::Button::Describe(platform::Description<Button>& type) {
  type.Member<&Button::Click>("Click")
      .Member<&Button::Label>("Label")
      .Member<&Button::Link>("Link")
      .Member<&Button::Product>("Product")
      .Member<&Button::FormerProduct>("FormerProduct")
      .Member<&Button::Gives>("Gives")
      .Member<&Button::Rarity>("Rarity");
}

void SampleMessage::Describe(platform::Description<SampleMessage>& type) {
  using S = SampleMessage;
  type.Member<&S::Template>("Template")
      .Member<&S::FromLevel>("FromLevel")
      .Member<&S::FromDay>("FromDay")
      .Member<&S::On>("On")
      .Member<&S::Hours>("Hours")
      .Member<&S::ShowsCountdown>("ShowsCountdown")
      .Member<&S::Texts>("Texts")
      .Member<&S::Words>("Words")
      .Member<&S::Images>("Images")
      .Member<&S::Buttons>("Buttons")
      .Member<&S::Scores>("Scores");
}

platform::LiveOpsMessage SampleMessage::Compose(const std::string& name, const std::string& language,
                                                const std::string& serverUrl) const {
  platform::LiveOpsMessage message{
      .Uuid = {}, .MessageId = "sample-" + name, .Name = name, .IsInboxMessage = Hours > 0};
  platform::MessageTemplateData& data = message.Data.emplace(platform::MessageTemplateData{Template});
  for (const auto& [key, text] : Texts) data.Texts.Set(key, {text.starts_with('/') ? serverUrl + text : text});
  // The words come after the general texts, so that they replace those with the same key. Only a
  // message with words for the language is limited to that language; any other has no such filter.
  if (const TextsByKey* const words = Words.Find(language)) {
    message.Filters.Set("Language code", language);
    for (const auto& [key, text] : *words) data.Texts.Set(key, {text});
  }
  for (const auto& [key, picture] : Images)
    data.Images.Set(key, {platform::MessageImage::Kind::WebUrl, serverUrl + "/pictures/" + picture + ".png"});
  for (const auto& [key, button] : Buttons) data.Buttons.Set(key, ComposeButton(button));
  return message;
}

std::map<std::string, SampleMessage> ReadSampleMessages() {
  std::map<std::string, SampleMessage> samples;
  // The key is the file's name without folder and extension, so "sandbox/messages/welcome.json" is
  // stored as "welcome".
  for (const std::string& path : platform::TheAssets().List("sandbox/messages"))
    platform::ReadAssetFile(path, samples[std::filesystem::path(path).stem()]);
  return samples;
}

}  // namespace sandbox
