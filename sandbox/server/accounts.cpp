/*
 * Keeps which ids lead to which account, and the latest save of each account. IdsOf turns a
 * request into a list of ids; Login follows the first known one, and Register gives the unclaimed
 * ones to a new account. Saves arrive as bytes, are checked and then kept as Base64. Refusals are
 * thrown before either map changes.
 */
#include "sandbox/server/accounts.h"

#include "platform/core/base64.h"
#include "sandbox/server/exchange.h"

namespace sandbox {

namespace wire = engine::wire;

namespace {

// Returns the ids from the strongest to the weakest, so that of the device is the last.
template <class Request>
std::vector<std::string> IdsOf(const Request& request) {
  Require(!request.SystemId.empty(), HttpStatus::BadRequest, "The device has no id");
  std::vector<std::string> ids;
  // Empty ids are left out, because otherwise all players with an empty id would share one account.
  if (!request.FacebookId.value_or("").empty()) ids.push_back("social:" + *request.FacebookId);
  // The prefixes keep the kinds apart: "42" as the platform's and the device's id gives
  // "platform:42" and "device:42".
  if (!request.PlatformId.value_or("").empty()) ids.push_back("platform:" + *request.PlatformId);
  ids.push_back("device:" + request.SystemId);
  return ids;
}

std::string CheckedSave(const std::vector<std::uint8_t>& bytes) {
  const std::string save(bytes.begin(), bytes.end());
  // Compares only the two bytes with which GZip data starts; nothing is unpacked.
  Require(save.starts_with("\x1F\x8B"), HttpStatus::BadRequest, "The save is not GZip");
  return platform::ToBase64(save);
}

}  // namespace

wire::LoginResponse Accounts::Login(const wire::LoginV2Request& request) {
  const std::vector<std::string> ids = IdsOf(request);
  const auto known = std::ranges::find_if(ids, [this](const std::string& id) { return _accountOfId.Contains(id); });
  Require(known != ids.end(), HttpStatus::Unauthorized, "No account has any of these ids");

  const platform::Guid account = _accountOfId.At(*known);
  // TryAdd leaves ids of other accounts where they are, so a login never moves an id.
  for (const std::string& id : ids) _accountOfId.TryAdd(id, account);
  const Save& save = _saves.At(account);
  return {account, save.Base64, save.Version};
}

wire::RegisterResponse Accounts::Register(const wire::RegisterV2Request& request) {
  const std::vector<std::string> ids = IdsOf(request);
  // Only the device's id, the last one, bars a new account. A stronger id that is known stays with
  // its old account.
  Require(!_accountOfId.Contains(ids.back()), HttpStatus::Conflict, "The device has an account");

  const auto account = platform::Guid::New();
  _saves.Set(account, {CheckedSave(request.SaveFile), 0});
  for (const std::string& id : ids) _accountOfId.TryAdd(id, account);
  return {account};
}

void Accounts::UpdateSaveFile(const wire::UpdateSaveFileRequest& request) {
  Save* const save = _saves.Find(request.PlayerId);
  Require(save != nullptr, HttpStatus::NotFound, "There is no such account");
  const std::string sent = CheckedSave(request.SaveFile);
  // Lets a client repeat an upload whose answer it missed. With version 5 stored, 6 is accepted, 5
  // only with the same bytes, and 4 never.
  const bool isRepeated = request.Version == save->Version && sent == save->Base64;
  Require(isRepeated || request.Version > save->Version, HttpStatus::Conflict, "Another device has uploaded a save");
  *save = {sent, request.Version};
}

void Accounts::Save::Describe(platform::Description<Save>& type) {
  type.Member<&Save::Base64>("Base64").Member<&Save::Version>("Version");
}

void Accounts::Describe(platform::Description<Accounts>& type) {
  type.Member<&Accounts::_saves>("Saves").Member<&Accounts::_accountOfId>("AccountOfId");
}

}  // namespace sandbox
