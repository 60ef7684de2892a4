// Balance that is being tried out ships as a sister of the usual folder of content. An A/B test names the one that a
// player gets; a tester in debug mode may name another.
#pragma once

#include <string>

#include "platform/async/task.h"

namespace client {

// Online, it waits a while for the A/B service. A name that is no sister's is reported, and gives the usual folder.
platform::Task<std::string> ChooseContentFolder(std::string usualFolder, bool hasInternet);

}  // namespace client
