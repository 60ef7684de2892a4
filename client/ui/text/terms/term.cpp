/*
 * Looks up a term's key anew at each call and stores no text.
 */
#include "client/ui/text/terms/term.h"

#include "platform/text/localization.h"

namespace client {

std::string Term::operator()() const { return platform::TheLocalization().Translate(Key); }

}  // namespace client
