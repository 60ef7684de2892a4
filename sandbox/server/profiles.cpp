/*
 * Creates, changes and reads the players' profiles, and lets in only names that consist of a valid
 * noun and a valid title. All checks come before the single write, so a refusal leaves the
 * profiles as they were.
 */
#include "sandbox/server/profiles.h"

#include "engine/meta/online/name_generator.h"
#include "sandbox/server/exchange.h"

namespace sandbox {

namespace {

// Nouns and titles may contain spaces, so each space in the name could be the one between them.
void CheckName(std::string_view name) {
  using engine::NameGenerator;
  // "A B C" is tried as "A" with "B C", then as "A B" with "C". A name without a space is refused.
  for (std::size_t space = name.find(' '); space != name.npos; space = name.find(' ', space + 1)) {
    if (NameGenerator::IsNounValid(name.substr(0, space)) && NameGenerator::IsTitleValid(name.substr(space + 1)))
      return;
  }
  throw Refusal(HttpStatus::BadRequest, "The name is not made of the game's words");
}

}  // namespace

void Profiles::Create(const engine::wire::CreatePlayerProfileRequest& request) {
  Require(!request.PlayerId.IsEmpty(), HttpStatus::BadRequest, "The player has no id");
  CheckName(request.Name);
  Require(!Has(request.PlayerId), HttpStatus::Conflict, "The player has a profile");
  _profiles.Set(request.PlayerId, {request.Name, request.PictureUri});
}

void Profiles::Update(const platform::Guid& playerId, const engine::wire::UpdatePlayerProfileRequest& request) {
  // Also refuses players without a profile. `old` refers into the map, so the new value is put
  // together completely before Set replaces it.
  const engine::wire::PlayerProfileDto& old = Get(playerId);
  if (request.Name) CheckName(*request.Name);
  _profiles.Set(playerId, {request.Name.value_or(old.Name), request.PictureUri.value_or(old.PictureUri)});
}

const engine::wire::PlayerProfileDto& Profiles::Get(const platform::Guid& playerId) const {
  Require(Has(playerId), HttpStatus::NotFound, "The player has no profile");
  return _profiles.At(playerId);
}

void Profiles::Describe(platform::Description<Profiles>& type) { type.Member<&Profiles::_profiles>("ByPlayer"); }

}  // namespace sandbox
