// A grant names something that the engine gives only because the client says so: for a payment, an advert or a message,
// or when a reward is doubled. The engine serves each name only once, even if it is requested repeatedly or on several
// devices. The player's save remembers the latest names of each kind. The kind is the name's first word.
//
// Goods that can be given at any time are an order: `Deliveries::Give` makes the requests. What only a certain screen
// can give is a voucher. The screen passes its grant to the request, which starts with `api.Once(grant.Name())`.
#pragma once

#include <string>
#include <string_view>
#include <vector>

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
  // Returns the names of the adverts that were redeemed since the last call. The next request gives what they were for.
  virtual std::vector<std::string> TakeRedeemed() = 0;
  // Removes the vouchers with these names. After each request, these are the names in the player's save.
  virtual void StrikeOut(const std::vector<std::string>& vouchers) = 0;
};

}  // namespace client
