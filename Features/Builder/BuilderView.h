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

  // As the model has it, at once.
  void ShowState();
  // Full light is for when the interface is hidden.
  void Light(bool isOn);
  Routine BuildItem(std::string item);
  // What was built counts: stars fly from it to the bar.
  Routine FlyStars(std::string item);
  // The next place takes over, if its content is there.
  Routine ShowNextPlace();
  BuilderProgressBarView* ProgressBar() const { return _progressBar.Get(); }

  // The bar's turn in the lobby's start. Ends when the player has seen the book, or doesn't want to now.
  Routine TryShowProgressBarFTUE();

  void OnStart() override;
  void OnUpdate() override;
  static void Describe(Description<BuilderView>& d);

 private:
  Routine Fill();
  void ShowBackground();
  void OnBalance(const VSLOnCurrencyChangeEvent& event);

  Ref<Node> _backgroundParent, _progressBarParent, _star;
  Ref<Group> _evening;  // darkens the place for what stands before it
  Ref<ChapterBackgroundView> _background;
  Ref<Pager> _tables;  // the place leans as they are swiped
  Ref<Node> _template;  // of the background
  Ref<BuilderProgressBarView> _progressBar;
  RoutineHandle _filling;
  Tween _light;
  bool _isTutorialOn = false;
};

}  // namespace Vostrel
