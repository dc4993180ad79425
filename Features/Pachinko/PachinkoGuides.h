#pragma once

#include "App/Events/EventIcon.h"
#include "Core/Tutorials/VSLFtueSequencerComponent.h"
#include "Core/Views/VSLBaseGenericView.h"
#include "Engine/UI/Button.h"
#include "Features/Pachinko/IVSLPachinkoService.h"

// What leads the player to the board, and explains it.
namespace Vostrel {

// The board's icon in the lobby, with the balls that wait to be dropped.
class VSLPachinkoIconWidgetView : public VSLBaseMono {
 public:
  static void Describe(Description<VSLPachinkoIconWidgetView>& d);
  void Init() override;
  void OnWidgetPressed();

 private:
  void ShowBalls(std::int64_t balls);

  Ref<IVSLPachinkoService> _pachinkoService;
  Ref<EventIcon> icon;
  Ref<Node> balls;
  Ref<Text> ballsAmount;
  Subscription _following;
};

class VSLPachinkoFtueSequencerComponent : public VSLFtueSequencerComponent {
 public:
  static void Describe(Description<VSLPachinkoFtueSequencerComponent>& d);
  void Begin();

 protected:
  void OnLastStepDone() override;

 private:
  Ref<Button> howToGetButtonRayCaster;  // can't be pressed while the tutorial points at it
};

// The ways to get balls. Those that the server doesn't tell of aren't shown.
class VSLPachinkoHowToGetInfo : public VSLBaseGenericView {
 public:
  static void Describe(Description<VSLPachinkoHowToGetInfo>& d);
  using VSLBaseGenericView::Init;
  void Init(VSLGeneralPanelInfoData data) override;

 private:
  Ref<Node> _howToLocationsTextHolder;
  std::vector<Ref<Node>> rows;
};

}  // namespace Vostrel
