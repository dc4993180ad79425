#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "Core/Events/VSLScreenEvents.h"
#include "Engine/Scene/Node.h"

namespace Vostrel {

ENUMERATION(VSLPopupCategory, Default, Error, Info, Feature, Store, Reward)

// A request to show a popup. Popups with more to show derive their own.
struct VSLBasePopupData {
  virtual ~VSLBasePopupData() = default;
  static void Describe(Description<VSLBasePopupData>& d);

  std::string PopupID;
  std::string PopupAssetName;  // "bundle/asset", or a built-in template, see LocalAsset
  std::vector<std::string> Texts, DynamicAssets;
  std::string ToDirectPageID;  // a page to open right away
  std::vector<VSLScreensEnum> SupportingScreens{VSLScreensEnum::ALL};
  VSLPopupCategory PopupCategory = VSLPopupCategory::Default;
  std::int32_t DisplayPriority = 0;  // the highest goes first; see GetCategoryPriority
  std::int32_t BundleVersion = 1;

  bool AutoShow = false;    // opens by itself: only once the player has played a hand, and the server may forbid it
  bool UserAction = false;  // the player asked for it: shown now or never
  bool CanBeShownWithOldDialogs = false;
  bool CanBeShownWithOtherPopups = false;
  bool PermittedMultipleAdding = false;  // also while one of that id waits or is open
  bool Limited = false;                  // counts towards the server's `max_popups` for this visit to the lobby

  // Called when the popup opens, has closed, its collect button is pressed, and what it offered was claimed.
  Callback<> OpenActions, CloseActions, CollectActions, ClaimActions;
  bool LocalAsset = false;
  Ref<Node> OriginalAsset;                // the template, once it is loaded
  std::function<bool()> IsAutoShowValid;  // asked just before it is shown
};

}  // namespace Vostrel
