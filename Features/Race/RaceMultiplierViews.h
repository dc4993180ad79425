/*
 * Declares a multiplier as plain data, and the views that show one or a list of them; a view gets
 * its data whole at each update.
 */
#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

struct MiniGameMultiplier {
  Ref<Sprite> ImageSprite;
  std::int64_t Amount = 0;
  std::string MultiplierName;
};

class MultiplierView : public Component {
 public:
  static void Describe(Description<MultiplierView>& d);
  void SetData(const MiniGameMultiplier& multiplier);

 private:
  Ref<Image> _multiplierImage;
  Ref<Text> _multiplierAmountText, _multiplierNameText;
  // An Amount of 5 reads "X5" by default; as a described field the pattern can differ between
  // views.
  std::string _multiplyAmountFormat = "X{0}";
};

// Shows a list of multipliers, and hides the views that are left over.
class RaceMiniGameMultipliersView : public Component {
 public:
  static void Describe(Description<RaceMiniGameMultipliersView>& d);
  void SetMultipliers(const std::vector<MiniGameMultiplier>& multipliers);

 private:
  std::vector<Ref<MultiplierView>> _multiplierViews;
};

}  // namespace Vostrel
