/*
 * Switches between two explaining pages and keeps the buttons in step with the pager. ChangePage
 * just asks the pager to move; the buttons change in OnPageChanged, which gets the page that is
 * now centered, so a page reached in another way is handled too.
 */
#include "Core/Base/Vostrel.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Scene/Node.h"
#include "Engine/UI/Pager.h"

namespace Vostrel {
namespace {

// The two pages that explain missions and season, with a button that leads to the other page.
class VSLDailyMissionsInfoScreenView : public Component {
 public:
  static void Describe(Description<VSLDailyMissionsInfoScreenView>& d) {
    using T = VSLDailyMissionsInfoScreenView;
    d.Base<Component>().Fields<&T::_animator, &T::_nextButton, &T::_previousButton, &T::_scrollSnap, &T::_stateNamePageTwoIntro>();
    d.Methods<&T::ChangePage, &T::OnPageChanged>();
  }

 private:
  void ChangePage() { _scrollSnap->GoToPage(_scrollSnap->CenteredPage() == 0 ? 1 : 0); }
  void OnPageChanged(std::int32_t centered) {
    _nextButton->SetActive(centered == 0);
    _previousButton->SetActive(centered == 1);
    // Plays whenever page 1 is centered, so coming back to it shows the intro again.
    if (centered == 1) _animator->Play(_stateNamePageTwoIntro, 0);
  }

  Ref<Animator> _animator;
  Ref<Node> _nextButton, _previousButton;
  Ref<Pager> _scrollSnap;
  std::string _stateNamePageTwoIntro = "Page2Intro";
};

const Registered<VSLDailyMissionsInfoScreenView> registered;

}  // namespace
}  // namespace Vostrel
