#include "Features/Lobby/TableCarouselView.h"

#include "App/Session/ModelsManager.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Events/VSLAnalyticEvents.h"
#include "Core/Helpers/TextHelper.h"
#include "Core/Popups/IVSLPopupService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Data/Format.h"

namespace Vostrel {
namespace {

const Registered<TableCarouselView> registered;

bool HasEnoughMoney(const VSLTableData& table) {
  return VSLCurrenciesService::Instance()->HasEnoughCurrency(VSLCurrency::chips, table.tablelow);
}

std::string Range(std::int64_t from, std::int64_t to) {
  return TextHelper::CurrencyString(from) + "/" + TextHelper::CurrencyString(to);
}

}  // namespace

void TableCarouselView::Initialize(Ref<TablesCarouselData> content, Callback<const VSLTableData&> onTableChosen) {
  _content = std::move(content);
  _onTableChosen = std::move(onTableChosen);
  const auto events = GetService<IVSLEventsService>();
  events->AddEventListener<VSLOnCurrencyChangeEvent>(this, &TableCarouselView::UpdateButtons);
  _scrollSnap->onPageCentered.Add(this, [this](int centered, int) { UpdateCurrentPageIndex(centered); });
  _carouselTitle->text = _content->_carouselTitle;
  const auto lobby = Models().lobbyData;
  if (!lobby) return;
  for (const bool isOpen : {true, false}) {
    for (const auto& table : lobby->tables) {
      if (table.isVisible && table.isActive == isOpen) AddCard(table);
    }
  }
  for (std::size_t i = 0; i < _carouselItems.size(); ++i) {
    if (_carouselItems[i]->Table().isRecommended) _currentPageIndex = static_cast<int>(i);
  }
  _scrollSnap->startingPage = _currentPageIndex;
  for (std::size_t i = 0; i < _carouselItems.size(); ++i) {
    _carouselItems[i]->SetVisualState(static_cast<int>(i) == _currentPageIndex);
  }
  events->InvokeVSLEvent(VSLOnBaseImpressionEvent(true, "carousel", "open_carousel", ""));
}

void TableCarouselView::AddCard(const VSLTableData& table) {
  TablesCarouselItemSettings settings{.TableData = table,
                                      .ActionButtonText = ActionButtonText(table),
                                      .IsPlayButton = HasEnoughMoney(table),
                                      .StakesLabel = Range(table.sb, table.bb),
                                      .BuyInLabel = Range(table.tablelow, table.tablelimit),
                                      .Looks = _content->FetchCarouselTableDataById(table.tableId),
                                      .IsLocked = !table.isActive};
  if (_onTableChosen) settings.OnClickCallback.Add(this, &TableCarouselView::OnTablesCarouselButtonClicked);
  _indicatorPrefab->Copy(_scrollSnap->pagination.Get()).SetActive(true);
  Node& card = _carouselItemPrefab->Copy();
  _scrollSnap->AddPage(card);
  card.SetActive(true);
  _carouselItems.emplace_back(card.Get<TablesCarouselItem>());
  _carouselItems.back()->Initialize(std::move(settings), _content->_displayTableNames);
}

std::string TableCarouselView::ActionButtonText(const VSLTableData& table) const {
  if (!table.isActive) return Format("Lvl.{0}", table.unlock_level);
  return HasEnoughMoney(table) ? _content->PlayLabel : _content->GetChipsLabel;
}

void TableCarouselView::UpdateCurrentPageIndex(int page) {
  const int count = static_cast<int>(_carouselItems.size());
  if (page < 0 || page >= count || page == _currentPageIndex) return;
  _carouselItems[_currentPageIndex]->SetVisualState(false);
  _carouselItems[page]->SetVisualState(true);
  _currentPageIndex = page;
}

void TableCarouselView::UpdateButtons() {
  for (const auto& card : _carouselItems) {
    card->UpdateButton(ActionButtonText(card->Table()), HasEnoughMoney(card->Table()));
  }
}

void TableCarouselView::OnTablesCarouselButtonClicked(const VSLTableData& table) {
  if (const auto popups = FindService<IVSLPopupService>(); popups && popups->IsShowingPopups()) return;
  GetService<IVSLEventsService>()->InvokeVSLEvent(
      VSLOnActionImpressionEvent("carousel", "select_table", "click", Boxed(std::to_string(table.tableId))));
  _onTableChosen.SafeInvoke(table);
}

FIELDS_OF(Component, TableCarouselView, &T::_scrollSnap, &T::_carouselTitle, &T::_carouselItemPrefab,
          &T::_indicatorPrefab)

}  // namespace Vostrel
