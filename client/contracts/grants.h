// A grant names something that the engine gives only because the client says so: for a payment, an advert or a message,
// or when a reward is doubled. The engine serves each name only once, even if it is requested repeatedly or on several
// devices. The player's save remembers the latest names of each kind. The kind is the name's first word.
#pragma once

#include <string>
#include <string_view>

namespace client {

class Grant {
 public:
  explicit Grant(std::string name) : _name(std::move(name)) {}

  const std::string& Name() const { return _name; }
  // A grant with several parts is given in several requests. "gift of message 7f3a" is given as "gift of message
  // 7f3a/Chests" and others.
  Grant Part(std::string_view part) const { return Grant(_name + "/" + std::string(part)); }
  bool IsPartOf(const Grant& whole) const { return _name.starts_with(whole._name + "/"); }

 private:
  std::string _name;
};

class IGrantBook {
 public:
  virtual ~IGrantBook() = default;

  // True if the grant or a part of it has been served, or if it will be given later without another request.
  virtual bool IsServed(const Grant& grant) = 0;
  // Marks a voucher as used. This is saved together with what the engine has changed, when the request saves the
  // preferences.
  virtual void UseUp(const Grant& voucher) = 0;
  // Marks what a screen has redeemed as used, because the next request gives what it was for. If the engine refuses
  // that request, GiveBackRedeemed lets a screen redeem it again.
  virtual void UseUpRedeemed() = 0;
  virtual void GiveBackRedeemed() = 0;
};

}  // namespace client
