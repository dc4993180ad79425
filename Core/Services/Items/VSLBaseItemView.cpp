/*
 * Shows an item by loading the picture for its type and writing its amount as currency text. The
 * injected item data must be in place when Init runs, since both come from it.
 */
#include "Core/Services/Items/VSLBaseItemView.h"

#include "Core/Formatters/TextHelper.h"
#include "Engine/Assets/Assets.h"

namespace Vostrel {
namespace {

const Registered<VSLBaseItemView> registered;

std::string_view PictureOf(VSLItemType type) {
  using enum VSLItemType;
  switch (type) {
    case Xp: return "currency/xp";
    case Shield:
    case ConvertedShield: return "currency/shield";
    case Tickets: return "currency/ticket";
    case Chests: return "currency/chest";
    case Diamonds: return "currency/diamond";
    case ElevatorTokens: return "currency/token";
    case PachinkoBalls: return "currency/ball";
    case AlbumPack: return "currency/card_pack";
    case MultiItem: return "currency/gift_box";
    case Spins:
    case GoldenWheel: return "icons/wheel";
    // Chips, ConvertedChips, Reboosts, Btf and SeasonPass end up here, as does a type added later
    // without a case of its own.
    default: return "currency/chips";
  }
}

}  // namespace

void VSLBaseItemView::Describe(Description<VSLBaseItemView>& d) {
  // Init uses both references without a check, so they must be set beforehand.
  d.Base<VSLBaseMonoOf<VSLItemBaseData>>().Fields<&VSLBaseItemView::icon, &VSLBaseItemView::amount>();
}

void VSLBaseItemView::Init() {
  VSLBaseMonoOf::Init();
  icon->sprite = Assets::Load<Sprite>(PictureOf(InjectedData.ItemType));
  amount->text = TextHelper::CurrencyString(InjectedData.ItemAmount, true, "");
}

}  // namespace Vostrel
