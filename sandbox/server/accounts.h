// Who is who, and each one's save. Whoever knows one of an account's ids is its owner.
#pragma once

#include "engine/meta/online/identity_client.h"
#include "platform/core/ordered_map.h"

namespace sandbox {

class Accounts {
 public:
  // Finds the account by the strongest id that is known, and gives it those ids that belong to no account yet.
  engine::wire::LoginResponse Login(const engine::wire::LoginV2Request& request);
  engine::wire::RegisterResponse Register(const engine::wire::RegisterV2Request& request);
  // A save never gives way to an older one.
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
