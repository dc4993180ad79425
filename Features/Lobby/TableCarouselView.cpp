/*
 * Builds the lobby's row of table cards in a pager, reports the look of the one in the middle and
 * passes a touched table on to the owner's callback. Initialize fills the row once: it takes the
 * new table from the indicator service, opens it in the lobby data, adds the cards and picks the
 * first page. From then on events keep it current: a change of currency rewrites the buttons, a
 * centred page moves _currentPageIndex, and each late update tells the cards how far they are from
 * the middle. A page number is also an index into _carouselItems, so both must keep the same
 * order.
 */
#include "Features/Lobby/TableCarouselView.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Helpers/TextHelper.h"
#include "Core/Popups/IVSLPopupService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Serializer.h"
#include "Features/Lobby/FtueModuleController.h"
#include "Features/Lobby/VisualIndicatorService.h"

namespace Vostrel {
namespace {

const Registered<TableCarouselView> registered;

constexpr float kSmallest = 0.5f, kLargest = 1.15f;

// The measure is tablelow, the lower end of the buy-in label, so a player with exactly that many
// chips is judged by the same rule as the button he sees.
bool HasEnoughMoney(const VSLTableData& table) {
  return VSLCurrenciesService::Instance()->HasEnoughCurrency(VSLCurrency::chips, table.tablelow);
}

// The table that has opened since the player was here; 0: none. It is new only once.
std::int32_t TakeNewTable() {
  const auto indicators = VisualIndicatorService::Instance();
  const auto indicator = indicators->TryGetVisualIndicator(VisualIndicatorType::new_table);
  if (!indicator) return 0;
  NewTableIndicatorData data;
  Guarded([&] { FieldNameJson().Read(indicator->data, data); });
  // Acknowledging erases the indicator from the service and its storage, so the data is read
  // first. The indicator held here is a copy and outlives that.
  indicators->OnNotificationAcknowledged(VisualIndicatorType::new_table);
  return data.table_id;
}

}  // namespace

void TableCarouselView::Initialize(Ref<TablesCarouselData> content, Callback<const VSLTableData&> onTableChosen) {
  _content = std::move(content);
  _onTableChosen = std::move(onTableChosen);
  GetService<IVSLEventsService>()->AddEventListener<VSLOnCurrencyChangeEvent>(this, &TableCarouselView::UpdateButtons);
  _scrollSnap->onPageCentered.Add(this, [this](int centered, int) { UpdateCurrentPageIndex(centered); });
  _carouselTitle->text = _content->_carouselTitle;
  const auto lobby = Models().lobbyData;
  // Without lobby data there is a title but no cards. The listeners above are then harmless, as
  // they find an empty list.
  if (!lobby) return;
  const auto newTable = TakeNewTable();
  // Must come before the loops: they sort by isActive, and AddCard takes the lock, the label and
  // the click from it.
  if (auto* opened = lobby->GetTableData(newTable)) opened->isActive = true;  // the login still told of it as locked
  // Two passes put open tables first and keep the lobby's order within each group: open 1, locked
  // 2, open 3 become cards 1, 3, 2.
  for (const bool isOpen : {true, false}) {
    for (const auto& table : lobby->tables) {
      if (table.isVisible && table.isActive == isOpen) AddCard(table, table.tableId == newTable);
    }
  }
  const auto isShownFirst = [newTable](const VSLTableData& table) { return table.tableId == newTable && table.isActive; };
  // The last recommended card wins here, and the loop after it lets a new table override it. With
  // card 1 recommended and card 2 new, the row begins at 2; with neither it begins at 0.
  for (int i = 0; i < std::ssize(_carouselItems); ++i) {
    if (_carouselItems[i]->Table().isRecommended) _currentPageIndex = i;
  }
  for (int i = 0; i < std::ssize(_carouselItems); ++i) {
    if (isShownFirst(_carouselItems[i]->Table())) _currentPageIndex = i;
  }
  _scrollSnap->startingPage = _currentPageIndex;
  // The first look is announced by hand, because UpdateCurrentPageIndex ignores a page that is
  // already current. Whoever wants to hear it must listen before Initialize.
  if (!_carouselItems.empty()) onTableShown.SafeInvoke(_carouselItems[_currentPageIndex]->Looks());
  Impression("carousel", "open_carousel");
}

void TableCarouselView::AddCard(const VSLTableData& table, bool isNew) {
  TablesCarouselItemSettings settings{.TableData = table,
                                      .ActionButtonText = ActionButtonText(table),
                                      .IsPlayButton = HasEnoughMoney(table),
                                      .StakesLabel = TextHelper::CurrencyRange(table.sb, table.bb),
                                      .BuyInLabel = TextHelper::CurrencyRange(table.tablelow, table.tablelimit),
                                      .Looks = _content->FetchCarouselTableDataById(table.tableId),
                                      .IsLocked = !table.isActive,
                                      .IsNew = isNew};
  // A locked table, or a row without a callback, leaves OnClickCallback empty, and the card then
  // hides its action button.
  if (_onTableChosen && table.isActive) {
    settings.OnClickCallback.Add(this, &TableCarouselView::OnTablesCarouselButtonClicked);
  }
  // One dot for each page; the two copies belong together.
  _indicatorPrefab->Copy(_scrollSnap->pagination.Get()).SetActive(true);
  Node& card = _carouselItemPrefab->Copy();
  _scrollSnap->AddPage(card);
  card.SetActive(true);
  _carouselItems.emplace_back(card.Get<TablesCarouselItem>());
  _carouselItems.back()->Initialize(std::move(settings), _content->_displayTableNames);
}

// The level comes before the money: a locked table reads like "Lvl.12" however many chips the
// player has.
std::string TableCarouselView::ActionButtonText(const VSLTableData& table) const {
  if (!table.isActive) return Format("Lvl.{0}", table.unlock_level);
  return HasEnoughMoney(table) ? _content->PlayLabel : _content->GetChipsLabel;
}

void TableCarouselView::UpdateCurrentPageIndex(int page) {
  if (page < 0 || page >= std::ssize(_carouselItems) || page == _currentPageIndex) return;
  _currentPageIndex = page;
  onTableShown.SafeInvoke(_carouselItems[page]->Looks());
}

// ---- Looks

// The cards are as large as there is room for.
void TableCarouselView::OnRectChanged() {
  if (!_scrollSnap) return;
  Node& pager = _scrollSnap->GetNode();
  const Vector2 room = pager.Parent()->Size();
  // The pager keeps its own height and is scaled to the room, within limits. Its width is divided
  // by the scale so that it still fills the room: 1000 by 600 with a pager 800 high gives 0.75 and
  // a width of 1333, drawn as 1000.
  const float scale = std::clamp(room.y / pager.Size().y, kSmallest, kLargest);
  pager.SetScale({scale, scale, 1});
  pager.SetSize({room.x / scale, pager.Size().y});
}

void TableCarouselView::OnLateUpdate() {
  if (_carouselItems.empty()) return;
  const auto& pager = _scrollSnap->GetNode();
  const auto placeOf = [&](const Node& card) {
    const Vector3 at = card.Position();
    return pager.ToLocal({at.x, at.y}).x;
  };
  const float now = placeOf(_carouselItems.front()->GetNode());
  // The cards scroll together, so the first one stands for the row, and a row at rest costs one
  // comparison.
  if (now == _seenAt) return;
  _seenAt = now;
  // Distances are in card widths: a card 300 wide whose place is 450 gets 1.5.
  for (const auto& card : _carouselItems) card->SetDistance(placeOf(card->GetNode()) / card->GetNode().Size().x);
}

void TableCarouselView::UpdateButtons() {
  // Each card holds its own copy of the table, so this follows the player's chips but not later
  // changes to the lobby data.
  for (const auto& card : _carouselItems) {
    card->UpdateButton(ActionButtonText(card->Table()), HasEnoughMoney(card->Table()));
  }
}

void TableCarouselView::OnTablesCarouselButtonClicked(const VSLTableData& table) {
  // The card calls this after its press animation, so a popup may have come up since the touch.
  // The choice is reported to analytics once nothing stands in its way.
  if (const auto popups = FindService<IVSLPopupService>(); popups && popups->IsShowingPopups()) return;
  if (FtueModuleController::IsInTheWay(LobbyFtueState::TablesCarousel)) return;
  Impression("carousel", "select_table", "click", {{VSLDataKey::data, Boxed(std::to_string(table.tableId))}});
  _onTableChosen.SafeInvoke(table);
}

FIELDS_OF(Component, TableCarouselView, &T::_scrollSnap, &T::_carouselTitle, &T::_carouselItemPrefab, &T::_indicatorPrefab)

}  // namespace Vostrel
