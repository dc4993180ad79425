#pragma once

#include "Core/Base/VSLSingletonNonMono.h"
#include "Core/Events/VSLScreenEvents.h"
#include "Engine/Data/DateTime.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

ENUMERATION(VisualIndicatorType, new_table, buildable_items)
// The screens on which a new indicator shows at once.
ENUMERATION(VisualIndicatorContext, lobby, game, all)

// Something new that the server wants the player to notice.
struct VisualIndicator {
  VisualIndicatorType indicator_type = VisualIndicatorType::new_table;
  VisualIndicatorContext indicator_context = VisualIndicatorContext::lobby;
  std::string data;            // JSON; what is in it depends on the type
  std::int32_t expire_in = 0;  // seconds
  DateTime _expirationTime;    // on the phone's clock

  bool IsInContext(VSLScreensEnum screen) const;
  static void Describe(Description<VisualIndicator>& d);
};

struct NewTableIndicatorData {
  std::int32_t table_id = 0;
  static void Describe(Description<NewTableIndicatorData>& d);
};

// Keeps what the player hasn't noticed yet, one of each type, also over restarts. Whoever shows him what it is about
// acknowledges it:
//
//   VisualIndicatorService::Instance()->OnNotificationAcknowledged(VisualIndicatorType::new_table);
class VisualIndicatorService : public VSLSingletonNonMono<VisualIndicatorService> {
 public:
  static constexpr std::int32_t DEFAULT_EXPIRATION_TIME = 2;
  static void Describe(Description<VisualIndicatorService>& d);

  void Initialize();  // for the player who has logged in
  void OnReceivedNewIndicator(VisualIndicator indicator);
  std::optional<VisualIndicator> TryGetVisualIndicator(VisualIndicatorType type) const;
  void OnNotificationAcknowledged(VisualIndicatorType type);

  Callback<const VisualIndicator&> OnVisualIndicator, OnVisualIndicatorAcknowledged;

 private:
  void SaveToLocalStorage() const;

  std::map<VisualIndicatorType, VisualIndicator> _activeIndicators;
};

// Shows a red dot while there is something new.
class RedDotVisualIndicatorHandler : public Component {
 public:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;
  static void Describe(Description<RedDotVisualIndicatorHandler>& d);

 protected:
  virtual void HandleIndicator(const VisualIndicator& indicator) { _redDotObject->SetActive(true); }
  virtual void HandleIndicatorAcknowledged(const VisualIndicator& indicator) { _redDotObject->SetActive(false); }

 private:
  void Subscribe();
  void Unsubscribe();
  void OnIndicator(const VisualIndicator& indicator);
  void OnAcknowledged(const VisualIndicator& indicator);

  VisualIndicatorType _notificationTypeHandler = VisualIndicatorType::new_table;
  bool _subscribesAtCreation = false;  // else it listens only while it is enabled
  Ref<Node> _redDotObject;
};

// A red dot with a number.
class RedDotWithNumberVisualIndicatorHandler : public RedDotVisualIndicatorHandler {
 public:
  static void Describe(Description<RedDotWithNumberVisualIndicatorHandler>& d);

 protected:
  void HandleIndicator(const VisualIndicator& indicator) override;
  void HandleIndicatorAcknowledged(const VisualIndicator& indicator) override;

 private:
  Ref<Text> _numberText;
};

}  // namespace Vostrel
