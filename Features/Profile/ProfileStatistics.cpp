/*
 * Fills in a player's records, best cards and fold rates, and covers them while they load.
 * ProfileStatistics hands each FoldRate its count along with the number of hands played, and
 * FoldRate turns the two into a rounded percentage and a ring. Show and SetLoading don't call each
 * other, so the caller has to lift the cover once the data is in.
 */
#include "Features/Profile/ProfileStatistics.h"

#include <cmath>

#include "Core/Helpers/TextHelper.h"
#include "Engine/Data/Format.h"

namespace Vostrel {
namespace {

const Registered<FoldRate, ProfileStatistics> registered;

constexpr float kCoverDuration = 0.16f;

}  // namespace

FIELDS_OF(Component, FoldRate, &T::label, &T::ring)

int FoldRate::Percent(std::int32_t folds, std::int64_t hands) {
  // No hands count as one, which avoids dividing by zero. 1 fold in 8 hands is 12.5 and gives 12;
  // 3 in 8 is 37.5 and gives 38.
  const float rate = 100 * static_cast<float>(folds) / static_cast<float>(std::max<std::int64_t>(hands, 1));
  return static_cast<int>(std::nearbyint(rate));  // halves go to the even number
}

void FoldRate::Show(std::int32_t folds, std::int64_t hands) {
  const int percent = Percent(folds, hands);
  label->text = std::to_string(percent) + "%";
  // Only the ring is limited to 0 to 100; the label shows the percentage as it came out.
  ring->fillAmount = static_cast<float>(std::clamp(percent, 0, 100)) / 100;
}

FIELDS_OF(Component, ProfileStatistics, &T::handsPlayedLabel, &T::biggestPotWonLabel, &T::winsLabel, &T::biggestWalletEverLabel, &T::cards,
          &T::flop_rates, &T::loadingCover, &T::loadingSpinner)

void ProfileStatistics::Show(const VSLProfileData& profile) {
  handsPlayedLabel->text = Format("{0:N0}", profile.hands_played);
  winsLabel->text = profile.hands_pct;
  biggestPotWonLabel->text = TextHelper::CurrencyString(profile.pot_rec, false);
  biggestWalletEverLabel->text = TextHelper::CurrencyString(profile.balance_rec, false);

  std::string_view codes = profile.best_cards;
  for (const auto& card : cards) {
    // Takes one code off the front for each card: "x, y" gives "x", then "y" without its blank,
    // then empty codes for the cards that remain.
    const auto code = Trimmed(codes.substr(0, codes.find(',')));
    codes.remove_prefix(std::min(codes.size(), codes.find(',') == codes.npos ? codes.size() : codes.find(',') + 1));
    card->cardFace->SetActive(CardBuilderBase::IsCard(code));
    card->BuildCard(code);
  }

  const std::array folds{profile.fold_pf, profile.fold_f, profile.fold_t, profile.fold_r};
  for (std::size_t i = 0; i < std::min(folds.size(), flop_rates.size()); ++i) {
    flop_rates[i]->Show(folds[i], profile.hands_played);
  }
}

void ProfileStatistics::SetLoading(bool isLoading) {
  // A fade still running would hide the cover on completion, even though loading has started
  // again.
  _cover.Kill();
  if (isLoading) loadingCover->GetNode().SetActive(true);
  if (loadingSpinner->IsActiveAndEnabled()) loadingSpinner->SetBool("isLoading", isLoading);
  if (isLoading) {
    // A fade stopped halfway leaves the cover partly transparent.
    loadingCover->alpha = 1;
    return;
  }
  _cover = Tween::Fade(*loadingCover, 0, kCoverDuration).OnComplete(this, [this] { loadingCover->GetNode().SetActive(false); });
}

}  // namespace Vostrel
