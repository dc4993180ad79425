#pragma once

#include <map>

#include "Features/Banners/VSLBannerInfo.h"

namespace Vostrel {

// What the buttons of action banners do, by the names in VSLBannerActions. Features add theirs; the button of
// any other action only claims its banner.
//
//   const BannerAction missions{VSLBannerActions::DAILY_MISSIONS, &ShowMissions};
class BannerAction {
 public:
  // Runs once the banner has closed, or over it if it links an account; extra->action_extra tells more.
  using Function = void (*)(const VSLBannerInfo& banner);

  BannerAction(std::string_view type, Function function) { All().emplace(type, function); }
  // Null when no feature has the banner's action.
  static Function Find(const VSLBannerInfo& banner) {
    const auto found = banner.extra ? All().find(banner.extra->action_type) : All().end();
    return found == All().end() ? nullptr : found->second;
  }

 private:
  static std::map<std::string, Function, std::less<>>& All() {
    static std::map<std::string, Function, std::less<>> all;
    return all;
  }
};

}  // namespace Vostrel
