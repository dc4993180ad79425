#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

// The badge of the player's VIP tier; hidden for a player without a tier.
class VIPBadgeView : public Component {
 public:
  static void Describe(Description<VIPBadgeView>& d);
  void OnStart() override;

 private:
  Ref<Image> _vipBadgeImage;
};

// What the tier takes off the prices. For tiers that it doesn't know, its text stays as it is.
class VIPInfo : public Component {
 public:
  static void Describe(Description<VIPInfo>& d);
  void OnStart() override;

 private:
  std::string _vipInfoString;  // a format of the discount
  Ref<Text> _vipInfoText;
};

}  // namespace Vostrel
