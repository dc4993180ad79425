/*
 * Gives popup tests a booted popup service, templates held in memory and a readable record of what
 * opened and closed. Request makes the data for one popup, while GoTo and PressBack fire the
 * events of a screen change and a back button on the bus that Boot started. Two listeners write
 * openings and closings into seen, so a test can compare their order as one string.
 */
#pragma once

#include "Core/Content/VSLAssetFactoryService.h"
#include "Core/Popups/IVSLPopupSurroundings.h"
#include "Core/Popups/VSLBasePopup.h"
#include "Core/Popups/VSLPopupService.h"
#include "Tests/Core/Content.h"
#include "Tests/Core/Program.h"

namespace Vostrel {

struct TestPopup : VSLBasePopup {
  static void Describe(Description<TestPopup>& d) { d.Base<VSLBasePopup>(); }
  // One page name is accepted and the others are refused, so both answers can be tested.
  bool ClosePage(const std::string& page) override { return page == "closable"; }
  using VSLBasePopup::OnPopupPageEnter;
  using VSLBasePopup::PopupPagesHistory;
};
inline const Registered<TestPopup> registeredTestPopup;

struct Surroundings : Object, IVSLPopupSurroundings {
  Surroundings() { Current = this; }
  bool IsAnyDialogShowing() const override { return isDialogShowing; }
  float LobbyDelaySeconds() const override { return 0.5f; }
  bool MayOffer() const override { return !isNew; }
  bool isDialogShowing = false, isNew = false;
};

// The popup service with its bus, and a few templates: "plain" opens at once, "slow" with an animator.
class PopupsTest : public ProgramTest {
 protected:
  PopupsTest() {
    // Boot comes first because it sets events and starts the service that the next line looks up.
    Boot<VSLAssetFactoryService, VSLPopupService>();
    popups = GetService<IVSLPopupService>();
    events->AddEventListener<VSLOnPopupOpenedEvent>([this](const VSLOnPopupOpenedEvent& event) { Seen(event.PopupID); });
    events->AddEventListener<VSLOnPopupClosedEvent>([this](const VSLOnPopupClosedEvent& event) { Seen("-" + event.PopupID); });
  }
  ~PopupsTest() override { World::Clear(); }

  std::shared_ptr<VSLBasePopupData> Request(const std::string& id, const std::string& asset = "plain") {
    const auto request = std::make_shared<VSLBasePopupData>();
    request->PopupID = id;
    request->PopupAssetName = asset;
    // A slash marks an asset that isn't local: "album/Main" gives false, "plain" gives true.
    request->LocalAsset = asset.find('/') == std::string::npos;
    return request;
  }
  // With no active popup at() throws, and so does the cast when the last one isn't a VSLBasePopup.
  VSLBasePopup& Front() {
    const auto active = popups->ActivePopups();
    return dynamic_cast<VSLBasePopup&>(*active.at(active.size() - 1));
  }
  // The exchange stores the new screen and hands over the old one, so the first call reports EMPTY
  // as the screen before.
  void GoTo(VSLScreensEnum screen) { events->InvokeVSLEvent(VSLOnScreenChangedEvent(screen, std::exchange(_screen, screen))); }
  void PressBack() { events->InvokeVSLEvent(VSLOnBackButtonPressedEvent()); }
  void Seen(const std::string& what) { (seen += seen.empty() ? "" : " ") += what; }

  // Members are built before the constructor's body runs, so the templates and the surroundings
  // are there when Boot starts the service.
  Content content{
      {{"Resources/plain.xml", R"(<node><TestPopup analyticsArgs="test, popup"/></node>)"},
       {"Resources/slow.xml",
        R"(<node><TestPopup analyticsArgs="test, popup" popUpAnimator="." openTransitionSeconds="0.3" closeTransitionSeconds="0.3"/>
                      <Animator animations="pop"/></node>)"},
       {"Resources/pop.xml", R"(<animator><bool name="IsOpen"/><state name="Still"/></animator>)"},
       {"Resources/bare.xml", "<node/>"},
       {"album/Main.xml", R"(<node active="false"><TestPopup analyticsArgs="test, popup"/></node>)"}}};
  Surroundings surroundings;
  Ref<IVSLPopupService> popups;
  std::string seen;  // "a -a b": a opened and closed, then b opened

 private:
  VSLScreensEnum _screen = VSLScreensEnum::EMPTY;
};

}  // namespace Vostrel
