// The accounts, with their ids and saves. A client that knows one of an account's ids has full access to it.
#pragma once

#include "engine/meta/online/identity_client.h"
#include "platform/core/ordered_map.h"

namespace sandbox {

class Accounts {
 public:
  // Finds the account by the strongest known id. Those of the other ids that belong to no account are added to it.
  engine::wire::LoginResponse Login(const engine::wire::LoginV2Request& request);
  engine::wire::RegisterResponse Register(const engine::wire::RegisterV2Request& request);
  // Rejects a save without a higher number than the stored one, unless it is the same.
  void UpdateSaveFile(const engine::wire::UpdateSaveFileRequest& request);

  static void Describe(platform::Description<Accounts>& type);

 private:
  struct Save {
    std::string Base64;
    std::int32_t Version = 0;

    static void Describe(platform::Description<Save>& type);
  };

  platform::OrderedMap<platform::Guid, Save> _saves;
  platform::OrderedMap<std::string, platform::Guid> _accountOfId;  // "device:1234"
};

}  // namespace sandbox
