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
  using Function = void (*)(const VSLBannerInfo& banner);  // extra->action_extra tells more
  enum class Runs {
    AfterClosing,  // the banner is claimed and closed by then
    OverBanner,    // the banner is claimed; the action closes it when it gets somewhere
    Alone,         // the action claims and closes the banner itself
  };

  BannerAction(std::string_view type, Function function, Runs when = Runs::AfterClosing) : run(function), runs(when) {
    All().emplace(type, this);
  }
  // Null when no feature has the banner's action.
  static const BannerAction* Find(const VSLBannerInfo& banner) {
    const auto found = banner.extra ? All().find(banner.extra->action_type) : All().end();
    return found == All().end() ? nullptr : found->second;
  }

  const Function run;
  const Runs runs;

 private:
  static std::map<std::string, const BannerAction*, std::less<>>& All() {
    static std::map<std::string, const BannerAction*, std::less<>> all;
    return all;
  }
};

}  // namespace Vostrel
