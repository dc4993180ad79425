#pragma once

#include "App/Session/LobbyModel.h"
#include "Engine/Animation/Tween.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/Text.h"
#include "Features/Lobby/TablesCarouselData.h"

namespace Vostrel {

struct TablesCarouselItemSettings {
  VSLTableData TableData;
  Callback<const VSLTableData&> OnClickCallback;  // none: the card has no button
  std::string ActionButtonText;
  bool IsPlayButton = true;  // the player can pay the table
  std::string StakesLabel, BuyInLabel;
  CarouselTableData Looks;
  bool IsLocked = false;  // its text is on the lock
};

// The card of one table.
class TablesCarouselItem : public Component {
 public:
  void Initialize(TablesCarouselItemSettings settings, bool showsName);
  void UpdateButton(const std::string& text, bool isPlayButton);
  void SetVisualState(bool isCurrent);
  const VSLTableData& Table() const { return _settings.TableData; }
  bool IsLocked() const { return _settings.IsLocked; }

  void OnButtonClicked();
  static void Describe(Description<TablesCarouselItem>& d);

 private:
  TablesCarouselItemSettings _settings;
  Ref<Node> recommendedGlow, actionButton, animationTarget, _blueButtonBackground, _greenButtonBackground, _lockImage;
  Ref<Image> tableImage;
  Ref<Text> tableName, stakesLabel, buyInLabel, actionButtonText, lockText;
  Tween _emphasis;
  Sequence _press;
};

}  // namespace Vostrel
