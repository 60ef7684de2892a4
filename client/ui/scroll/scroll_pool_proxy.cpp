/*
 * Describes the one field that the proxies share, outside the template that uses it.
 */
#include "client/ui/scroll/scroll_pool_proxy.h"

#include "platform/scene/component_type.h"

namespace client {

void ScrollPoolProxyBase::Describe(platform::Description<ScrollPoolProxyBase>& type) {
  type.Members<&ScrollPoolProxyBase::_pooledScroll>();
}

}  // namespace client
