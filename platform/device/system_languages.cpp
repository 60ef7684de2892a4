#include "platform/device/system_languages.h"

#include <SDL.h>

namespace platform {

SystemLanguages SystemLanguages::Ask() {
  SystemLanguages languages;
  SDL_Locale* const locales = SDL_GetPreferredLocales();
  for (const SDL_Locale* locale = locales; locale && locale->language; ++locale) {
    languages.Codes.emplace_back(locale->language);
  }
  SDL_free(locales);
  return languages;
}

}  // namespace platform
