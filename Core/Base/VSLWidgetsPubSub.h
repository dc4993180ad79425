#pragma once

#include "Core/Base/VSLPubSubBase.h"

namespace Vostrel {

class VSLLobbyPubSub : public VSLPubSubBase<VSLLobbyPubSub> {};
class VSLWidgetsPubSub : public VSLPubSubBase<VSLWidgetsPubSub> {};

// The lobby is up.
struct VSLWidgetsLobbyActionMessage : IVSLMessage {};

}  // namespace Vostrel
