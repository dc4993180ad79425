#pragma once

#include "App/Events/TablePlace.h"
#include "App/Session/LobbyModel.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Animation/Tween.h"
#include "Engine/Render/Material.h"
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
  bool IsNew = false;     // it opens before the player's eyes
};

// The card of one table.
class TablesCarouselItem : public Component {
 public:
  void Initialize(TablesCarouselItemSettings settings, bool showsName);
  void UpdateButton(const std::string& text, bool isPlayButton);
  // How far it is from the middle, in cards. Those beside it step back.
  void SetDistance(float cards);
  const VSLTableData& Table() const { return _settings.TableData; }
  const CarouselTableData& Looks() const { return _settings.Looks; }
  bool IsLocked() const { return _settings.IsLocked; }

  void OnButtonClicked();
  void OnLockClicked();
  // The animation of the lock calls it.
  void StartSaturationAnimation();
  void OnAnimationSetUnlocked() { SetLock(false); }
  void OnEnabled() override;
  void OnDisabled() override;
  static void Describe(Description<TablesCarouselItem>& d);

 private:
  void SetLock(bool isLocked);
  Routine StartUnlockAnimation();

  TablesCarouselItemSettings _settings;
  Ref<Node> recommendedGlow, actionButton, animationTarget, _blueButtonBackground, _greenButtonBackground, _lockImage, numbers;
  Ref<Image> tableImage, veil;
  Ref<Text> tableName, stakesLabel, buyInLabel, actionButtonText, lockText;
  Ref<TablePlace> missionBadge;
  Ref<Animator> _lockAnimator;
  Ref<Material> _desaturationMaterial;
  Sequence _press;
};

}  // namespace Vostrel
