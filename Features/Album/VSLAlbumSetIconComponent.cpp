/*
 * Fills a set's icon and keeps it current while it is in use. Init loads the pictures and
 * materials, then subscribes to the set's progress and to its news; each change turns a mark on or
 * off. OnReturnedToPool undoes this so that the icon can stand for another set.
 */
#include "Features/Album/VSLAlbumSetIconComponent.h"

namespace Vostrel {
namespace {

const Registered<VSLAlbumSetIconComponent> registered;

}  // namespace

void VSLAlbumSetIconComponent::Init(VSLAlbumSetIconComponentData set) {
  VSLBaseMonoOf::Init(std::move(set));
  if (nameText) nameText->text = InjectedData.Title;
  setIconImageLoader->Init(InjectedData.IconSprite);
  // A set without a material of its own keeps the one the icon has.
  if (!InjectedData.FrameMaterial.AssetName.empty()) spriteMaterialsLoader->Init(InjectedData.FrameMaterial);
  if (textMaterialsLoader && !InjectedData.FontMaterial.AssetName.empty()) textMaterialsLoader->Init(InjectedData.FontMaterial);
  const auto& amount = InjectedData.ProgressData.CurrentAmount;
  if (progressBar) {
    progressBar->Init(InjectedData.ProgressData);
    // Puts the bar at the present amount at once.
    progressBar->SetFillImmediate(amount.ReactiveValue());
  }
  _followingProgress = amount.Subscribe(this, &VSLAlbumSetIconComponent::UpdateProgress);
  // Sets the mark for the present amount, as the subscription is there for later changes.
  UpdateProgress(amount.ReactiveValue());
  _followingNews = InjectedData.HasNewCardsReactive.Subscribe(this, &VSLAlbumSetIconComponent::UpdateIndicator);
  UpdateIndicator(InjectedData.HasNewCardsReactive.ReactiveValue());
}

// With 9 cards in the set, 9 show the mark and 8 hide it.
void VSLAlbumSetIconComponent::UpdateProgress(float amount) { completeMark->SetActive(amount >= InjectedData.ProgressData.MaxAmount); }

void VSLAlbumSetIconComponent::SetFocus(bool isFocused) {
  if (animator) animator->SetBool("Focus", isFocused);
}

void VSLAlbumSetIconComponent::OnReturnedToPool() {
  SetFocus(false);
  // Otherwise changes in the old set would still reach an icon that already shows another.
  _followingNews.End();
  _followingProgress.End();
  if (progressBar) progressBar->OnReset();
  OnReset();
}

void VSLAlbumSetIconComponent::Describe(Description<VSLAlbumSetIconComponent>& d) {
  using T = VSLAlbumSetIconComponent;
  d.Base<VSLBaseMonoOf>().Implements<IVSLPoolable, IVSLPageFocusable, IVSLBasePageComponent>();
  d.Fields<&T::setIconImageLoader, &T::spriteMaterialsLoader, &T::indicator, &T::completeMark>();
  d.Optional<&T::nameText, &T::progressBar, &T::animator, &T::textMaterialsLoader>().Methods<&T::OnIconClicked>();
}

}  // namespace Vostrel
