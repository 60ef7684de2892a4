/*
 * Translates typed account calls into HTTP requests for the RestClient and names the JSON members
 * of each message. Each call turns its request into JSON, picks path and method, and hands back
 * the server's task. The calls are not coroutines, so the JSON is complete when they return, and
 * the request need not live until the answer comes.
 */
#include "engine/meta/online/identity_client.h"

#include <fmt/format.h>

#include "engine/meta/online/rest_client.h"
#include "platform/web/uri.h"

namespace engine {

using platform::CancellationToken;
using platform::HttpMethod;
using platform::Task;

// The request travels as JSON in the query, not in a body. Escaping turns a quotation mark into
// %22 first and into %2522 the second time.
Task<RestResponseWith<wire::LoginResponse>> IdentityApiClient::Login(const wire::LoginV2Request& request,
                                                                     CancellationToken token) {
  // Escaped twice, because the server decodes the value twice.
  const std::string value = platform::EscapeUriData(platform::EscapeUriData(ToWireJson(request)));
  return _server.Fetch<wire::LoginResponse>(
      {.Path = fmt::format("{}?request={}", wire::IdentityUrls::LoginPathV2, value)}, std::move(token));
}

Task<RestResponseWith<wire::RegisterResponse>> IdentityApiClient::Register(const wire::RegisterV2Request& request,
                                                                           CancellationToken token) {
  return _server.Fetch<wire::RegisterResponse>(
      {.Method = HttpMethod::Put, .Path = wire::IdentityUrls::RegisterPathV2, .JsonBody = ToWireJson(request)},
      std::move(token));
}

// Uses Execute instead of Fetch, because the caller needs only the status. Conflict means that the
// server refused the version, and the upload handler then compares the saves.
Task<RestResponse> IdentityApiClient::UpdateSaveFile(const wire::UpdateSaveFileRequest& request,
                                                     CancellationToken token) {
  return _server.Execute(
      {.Method = HttpMethod::Put, .Path = wire::IdentityUrls::UpdateSaveFilePath, .JsonBody = ToWireJson(request)},
      std::move(token));
}

namespace wire {

// The strings are the names on the wire and independent of the C++ fields. Changing one changes
// the protocol, while renaming a field does not.
void LoginV2Request::Describe(platform::Description<LoginV2Request>& type) {
  type.Member<&LoginV2Request::SystemId>("SystemId")
      .Member<&LoginV2Request::PlatformId>("PlatformId")
      .Member<&LoginV2Request::FacebookId>("FacebookId");
}

// SaveFile is base64 text here, while the requests hold it as bytes, so a reader must decode it
// before decompressing.
void LoginResponse::Describe(platform::Description<LoginResponse>& type) {
  type.Member<&LoginResponse::Id>("Id")
      .Member<&LoginResponse::SaveFile>("SaveFile")
      .Member<&LoginResponse::Version>("Version");
}

// Has no version, unlike an update.
void RegisterV2Request::Describe(platform::Description<RegisterV2Request>& type) {
  type.Member<&RegisterV2Request::SystemId>("SystemId")
      .Member<&RegisterV2Request::PlatformId>("PlatformId")
      .Member<&RegisterV2Request::FacebookId>("FacebookId")
      .Member<&RegisterV2Request::SaveFile>("SaveFile");
}

// The same kind of id is called Id in LoginResponse and PlayerId in UpdateSaveFileRequest.
void RegisterResponse::Describe(platform::Description<RegisterResponse>& type) {
  type.Member<&RegisterResponse::InternalId>("InternalId");
}

// Version is one above the last synced number: after 7, the upload handler sends 8.
void UpdateSaveFileRequest::Describe(platform::Description<UpdateSaveFileRequest>& type) {
  type.Member<&UpdateSaveFileRequest::PlayerId>("PlayerId")
      .Member<&UpdateSaveFileRequest::SaveFile>("SaveFile")
      .Member<&UpdateSaveFileRequest::Version>("Version");
}

void LoginRequest::Describe(platform::Description<LoginRequest>& type) {
  type.Member<&LoginRequest::ExternalId>("ExternalId")
      .Member<&LoginRequest::ExternalIdType>("ExternalIdType")
      .Member<&LoginRequest::KnownPlayerId>("KnownPlayerId");
}

void RegisterRequest::Describe(platform::Description<RegisterRequest>& type) {
  type.Member<&RegisterRequest::ExternalId>("ExternalId")
      .Member<&RegisterRequest::ExternalIdType>("ExternalIdType")
      .Member<&RegisterRequest::SaveFile>("SaveFile");
}

}  // namespace wire

}  // namespace engine
