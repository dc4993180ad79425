#pragma once

#include "Features/Lobby/BottomBarView.h"

namespace Vostrel {

// Builds the lobby's bottom bar as the server describes it, and changes it when features say so on VSLBottomBarPubSub.
class BottomBarController : public Object, public IVSLSubscriber {
 public:
  // Builds nothing when there is no bar to be had.
  explicit BottomBarController(Node& parent);
  ~BottomBarController() override { Clear(); }

  BottomBarView* View() const { return _view.Get(); }
  // Adds a button as if the server had described it.
  void AddButtonFromData(const BottomBarResponse::BottomBarIconData& data, std::int32_t index);
  void Clear();
  void OnGotMessage(const IVSLMessage& message) override;

 private:
  void OnClicked(VSLBottomBarButtonActionType action);
  void Modify(const VSLBottomBarButtonModifyMessage& message);
  void Update(const VSLBottomBarButtonUpdateMessage& message);

  Ref<BottomBarSettings> _settings;
  Ref<BottomBarView> _view;
  double _lastClick = -1;
};

}  // namespace Vostrel
