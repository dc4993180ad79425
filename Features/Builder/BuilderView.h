#pragma once

#include "Engine/Animation/Tween.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/Pager.h"
#include "Features/Builder/BuilderProgressBarView.h"
#include "Features/Builder/ChapterBackgroundView.h"

namespace Vostrel {

struct VSLOnCurrencyChangeEvent;

// On the lobby: puts the place that the player builds behind it, and the bar that leads into the book above the tables.
// Without content the lobby is as it is without a builder.
class BuilderView : public Component {
 public:
  static Ref<BuilderView> Current();  // none outside the lobby

  // Shows place and bar as the model has them, without animation.
  void ShowState();
  // Takes the dimming off the place, while the lobby's interface is hidden.
  void Light(bool isOn);
  Routine BuildItem(std::string item);
  // Stars fly from the built item to the bar.
  Routine FlyStars(std::string item);
  // The next place takes over, if its content is there.
  Routine ShowNextPlace();
  BuilderProgressBarView* ProgressBar() const { return _progressBar.Get(); }

  // The tutorial that points at the bar. Ends when the player has seen the book, or doesn't want to now.
  Routine TryShowProgressBarFTUE();

  void OnCreated() override;
  void OnUpdate() override;
  static void Describe(Description<BuilderView>& d);

 private:
  Routine Fill();
  void ShowBackground();
  void OnBalance(const VSLOnCurrencyChangeEvent& event);

  Ref<Node> _backgroundParent, _progressBarParent;
  Ref<Group> _evening;  // dims the place, so that the interface before it can be read
  Ref<ChapterBackgroundView> _background;
  Ref<Pager> _tables;   // the place leans as the tables are swiped
  Ref<Node> _template;  // of the background
  Ref<BuilderProgressBarView> _progressBar;
  RoutineHandle _filling;
  Tween _light;
  bool _isTutorialOn = false;
};

}  // namespace Vostrel
