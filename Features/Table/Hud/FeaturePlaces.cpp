/*
 * Passes each drawn state of the table on as an event that says whether the table is private. It
 * draws nothing itself, and sends nothing while there is no current table.
 */
#include "Features/Table/Hud/FeaturePlaces.h"

#include "App/Session/ModelsManager.h"
#include "Core/Events/IVSLEventsService.h"
#include "Core/Events/VSLTableEvents.h"
#include "Core/Services/VSLServiceLocator.h"

namespace Vostrel {
namespace {

const Registered<FeaturePlaces> registered;

}  // namespace

void FeaturePlaces::Describe(Description<FeaturePlaces>& d) { d.Base<HudPanel>(); }

void FeaturePlaces::Draw(const HudState&) {
  const auto* table = Models().GetCurrentTableData();
  if (table) GetService<IVSLEventsService>()->InvokeVSLEvent(VSLOnGameUpdateEvent(table->isPrivateTable));
}

}  // namespace Vostrel
