#include "Features/Table/TableMood.h"

#include "App/SoundsManager.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Engine/Animation/Tween.h"

namespace Vostrel {
namespace {

constexpr float _darkness = 0.6f, _darkening = 0.25f, _breath = 0.7f, _relief = 0.5f;

}  // namespace

const Registered<TableMood, EmptySeats> registered;

void TableMood::HoldBreath() {
  SoundsManager::Instance()->PlayOneSound(VSLSoundsEnum::ALL_IN);
  Tween::KillAll(*this);
  hush->GetNode().SetActive(true);
  hush->SetAlpha(0);
  Sequence::New()
      .Append(Tween::Fade(*hush, _darkness, _darkening))
      .Wait(_breath)
      .Append(Tween::Fade(*hush, 0, _relief))
      .Target(*this)
      .OnComplete(this, [this] { hush->GetNode().SetActive(false); });
}

void TableMood::Celebrate() {
  confetti->SetActive(false);
  confetti->SetActive(true);
}

void TableMood::Describe(Description<TableMood>& d) {
  d.Base<Component>().Fields<&TableMood::hush, &TableMood::confetti>();
}

void EmptySeats::OnUpdate() {
  for (std::size_t i = 0; i < GetNode().ChildCount() && i + 1 < seats->ChildCount(); ++i) {
    GetNode().Child(i).SetActive(seats->Child(i + 1).ChildCount() == 0);
  }
}

void EmptySeats::Describe(Description<EmptySeats>& d) { d.Base<Component>().Fields<&EmptySeats::seats>(); }

}  // namespace Vostrel
