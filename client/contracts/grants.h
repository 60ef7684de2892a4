// What the engine gives on the client's word alone: for a payment, an advert, a message, or once more. Each has a name
// that says what it is for, by which it is served once, however often it is asked for and on whichever device. The
// player's save remembers the latest names of a kind, which is their first word.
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

 private:
  std::string _name;
};

class IGrantBook {
 public:
  virtual ~IGrantBook() = default;

  // In whole or in part, or is owed, so that it comes by itself.
  virtual bool IsServed(const Grant& grant) = 0;
  // Of a voucher. Goes to the disk together with what the engine has changed, when the request saves the preferences.
  virtual void UseUp(const Grant& voucher) = 0;
  // Likewise what a screen has redeemed, since the next request gives what it was for. If that is refused, a screen can
  // redeem it again.
  virtual void UseUpRedeemed() = 0;
  virtual void GiveBackRedeemed() = 0;
};

}  // namespace client
