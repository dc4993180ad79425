/*
 * Gathers the player's id, app version, session and level for the support page.
 */
#include "App/Session/HelpDesk.h"

#include "App/AppManager.h"
#include "App/Boot/GlobalEnumSettings.h"
#include "App/Session/ModelsManager.h"
#include "Core/Helpers/Links.h"

namespace Vostrel {

void ContactHelpDesk() {
  const auto player = Models().playerModel;
  // Before a login there is no player, so the id and level are empty strings.
  ZenDeskUtils::ContactZendesk(Models().configData.zendesk_url, {Models().PlayerId(), GlobalEnumSettings::Instance().GetFullVersionString(),
                                                                 AppManager::Instance()->SessionID, player ? player->client_level : ""});
}

}  // namespace Vostrel
