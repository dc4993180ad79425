#pragma once

#include "Core/BaseMono/VSLBaseMono.h"
#include "Core/Services/Items/VSLItemBaseData.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

// One item as its picture and amount.
class VSLBaseItemView : public VSLBaseMonoOf<VSLItemBaseData> {
 public:
  static void Describe(Description<VSLBaseItemView>& d);
  using VSLBaseMonoOf::Init;
  void Init() override;

 private:
  Ref<Image> icon;
  Ref<Text> amount;
};

}  // namespace Vostrel
