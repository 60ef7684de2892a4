#include "client/contracts/service_settings.h"

#include "platform/core/description.h"

namespace client {

void ServiceSettings::Describe(platform::Description<ServiceSettings>& type) {
  using S = ServiceSettings;
  type.Member<&S::PrdUrl>("PrdUrl")
      .Member<&S::DevUrl>("DevUrl")
      .Member<&S::LocalUrl>("LocalUrl")
      .Member<&S::PingIpAddress>("PingIpAddress")
      .Member<&S::HttpGetAddress>("HttpGetAddress")
      .Member<&S::HttpsGetAddress>("HttpsGetAddress")
      .Member<&S::RemoteTimeServer>("RemoteTimeServer")
      .Member<&S::SupportEmail>("SupportEmail");
}

}  // namespace client
