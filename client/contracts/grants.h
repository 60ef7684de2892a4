// What the engine gives on the client's word alone: for a payment, an advert, a message, or once more. Each has a name
// that says what it is for, by which it is served once, however often it is asked for.
#pragma once

#include <string>
#include <string_view>

namespace client {

class Grant {
 public:
  explicit Grant(std::string name) : _name(std::move(name)) {}

  const std::string& Name() const { return _name; }
  // "gift of message 7f3a" is given as "gift of message 7f3a/Chests" and others, each by a request of its own.
  Grant Part(std::string_view part) const { return Grant(_name + "/" + std::string(part)); }
  bool IsPartOf(const Grant& whole) const { return _name.starts_with(whole._name + "/"); }
  // "gift of message 7f3a" can be asked for as long as there is that message.
  bool HasSource() const { return _name.find(" of ") != std::string::npos; }

 private:
  std::string _name;
};

class IGrantBook {
 public:
  virtual ~IGrantBook() = default;

  // Or is owed, so that it comes by itself.
  virtual bool IsServed(const Grant& grant) = 0;
  // Goes to the disk together with what the engine has changed, when the request saves the preferences.
  virtual void NoteServed(const Grant& grant) = 0;
  // Nothing can ask for what was served of it any more.
  virtual void ForgetSource(std::string_view source) = 0;
};

}  // namespace client
