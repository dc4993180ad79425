#pragma once

#include "Core/Utils/VSLPubSub/VSLPubSubBase.h"

namespace Vostrel {

class VSLLobbyPubSub : public VSLPubSubBase<VSLLobbyPubSub> {};
class VSLWidgetsPubSub : public VSLPubSubBase<VSLWidgetsPubSub> {};

// The lobby is up.
struct VSLWidgetsLobbyActionMessage : IVSLMessage {};

}  // namespace Vostrel
