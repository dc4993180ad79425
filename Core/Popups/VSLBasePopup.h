#pragma once

#include "Core/Base/VSLBaseMono.h"
#include "Core/Base/VSLReactiveObject.h"
#include "Core/Popups/IVSLPopupService.h"
#include "Core/Views/IVSLPanel.h"
#include "Engine/Animation/Animator.h"
#include "Engine/UI/Button.h"

namespace Vostrel {

struct VSLBasePopupPages {
  static constexpr std::string_view MAIN_PAGE = "main_page";
};

// What an inner page calls when it opens and closes.
struct IVSLPopupPageActions {
  virtual ~IVSLPopupPageActions() = default;
  Callback<const std::string&> PageEnterAction, PageExitAction;
};

// The base of the popups that the popup service shows. It opens and closes with its animator's bool "IsOpen". With a
// collect button it stays until the feature runs the request's ClaimActions.
class VSLBasePopup : public VSLBaseMonoOf<std::shared_ptr<VSLBasePopupData>>, public IVSLPopupComponent {
 public:
  static void Describe(Description<VSLBasePopup>& d);

  using VSLBaseMonoOf::Init;
  void Init(std::shared_ptr<VSLBasePopupData> injectedData) override;
  void InitPopup(std::shared_ptr<VSLBasePopupData> popupData) override { Init(std::move(popupData)); }
  std::shared_ptr<VSLBasePopupData> GetPopupData() const override { return InjectedData; }
  Node& PopupTransform() const override { return GetNode(); }
  std::string GetPopupID() const override;
  void OnScreenChanged(const VSLOnScreenChangedEvent&) override { CloseOnceOpen(); }
  void OnRelogin() override { OnPopupClosed(); }

  // ---- Pages
  void OpenToDirectPage(const std::string&) override { IsInitialized = true; }
  bool ClosePage(const std::string&) override { return false; }
  void SetPopupPageActions(IVSLPopupPageActions& pageActions);
  VSLReactiveObject<std::string> CurrentPageID;

  // ---- Presses
  virtual void OnCloseClicked();
  virtual void OnCollectClicked();
  virtual void OnBackPressed();
  virtual void OnInfoPanelButtonPressed(bool isOpen);
  // A routine that makes the popup ignore presses for that long.
  Routine BlockUiForSeconds(float seconds);
  bool IsUIBlocked() const { return _isUiBlock; }

  // Ignored until the popup is fully open.
  virtual void ClosePopup();
  void CloseOnceOpen();

 protected:
  virtual void OnPopupOpened();
  virtual void OnPopupClosed();
  virtual void OnPopupPageEnter(const std::string& pageID);
  virtual void OnPopupPageExit(const std::string& pageID);
  virtual void SetInfoPanel(bool isOpen);

  // ---- Analytics
  virtual std::string FeatureName() const;
  virtual std::string ImpressionName() const;
  using VSLBaseMono::InvokeImpressionEvent;
  void InvokeImpressionEvent(const std::string& impressionName, const std::string& action, bool isView) override;
  virtual void InvokeOpenImpressionEvent() { InvokeImpressionEvent(ImpressionName(), "open", true); }
  virtual void InvokeCloseImpressionEvent() { InvokeImpressionEvent(ImpressionName(), "close", true); }
  virtual void InvokeCloseClickImpressionEvent() { InvokeClickEvent("close"); }
  virtual void InvokeCollectClickImpressionEvent() { InvokeClickEvent("collect"); }

  Ref<IVSLPopupService> PopupService;
  Ref<Button> closeButton, collectButton;
  Ref<Animator> popUpAnimator;
  float openTransitionSeconds = 0.35f, closeTransitionSeconds = 0.2f;
  Ref<IVSLPanel> infoPanel;
  bool IsSupportingBackButton = true, IsInitialized = false, IsClosing = false;
  std::vector<std::string> PopupPagesHistory, CurrentPopupPagesStack;  // the latest last

 private:
  void Transition(bool isOpen, void (VSLBasePopup::*then)());
  Routine FinishTransition(float seconds, void (VSLBasePopup::*then)());
  void OnBackButton(const VSLOnBackButtonPressedEvent&);
  void InvokeClickEvent(const std::string& action);

  bool _isUiBlock = false, _isClosed = false, _closesOnceOpen = false;
};

// A popup with a request class of its own:  class VSLVaultPopup : public VSLBasePopupOf<VSLVaultPopupData>
template <class TData>
class VSLBasePopupOf : public VSLBasePopup {
 public:
  static void Describe(Description<VSLBasePopupOf>& d) { d.template Base<VSLBasePopup>(); }

  void InitPopup(std::shared_ptr<VSLBasePopupData> popupData) override {
    (void)dynamic_cast<TData&>(*popupData);  // throws on a request for another popup
    VSLBasePopup::InitPopup(std::move(popupData));
  }

 protected:
  TData& Data() const { return static_cast<TData&>(*InjectedData); }
};

}  // namespace Vostrel
