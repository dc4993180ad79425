#pragma once

#include "Core/Base/Impressions.h"
#include "Engine/UI/Event.h"

// Small things that a template adds to a node without any code.
namespace Vostrel {

// Tells analytics that its node was shown.
class VSLImpressionReportComponent : public VSLBaseMono {
 public:
  bool autoReportView = true;

  void OnStart() override;
  void ReportView() { ReportImpression(*this); }
  void ReportAction(const std::string& action) { ReportImpression(*this, action, false); }
  static void Describe(Description<VSLImpressionReportComponent>& d);
};

// The lock that lies over a feature.
class VSLLockableFeatureComponent : public VSLBaseMono {
 public:
  void Unlock() { Engine::Destroy(&GetNode()); }
  static void Describe(Description<VSLLockableFeatureComponent>& d);
};

class VSLDontDestroyComponent : public Component {
 public:
  void OnCreated() override { World::SurviveScenes(GetNode()); }
  static void Describe(Description<VSLDontDestroyComponent>& d);
};

// Draws a number, both ends included, and hands it on.
class VSLRandomNumberGenerator : public VSLBaseMono {
 public:
  enum class VSLNumberType : std::int32_t { Integer, Float };
  enum class VSLReceiverEventNumberFormat : std::int32_t { Integer, Float, String };

  VSLReceiverEventNumberFormat receiverEventNumberFormat = VSLReceiverEventNumberFormat::Integer;

  void GenerateRandomNumber();
  void OnEnabled() override;
  static void Describe(Description<VSLRandomNumberGenerator>& d);

 private:
  void Reseed();

  VSLNumberType _numberType = VSLNumberType::Integer;
  float _minRange = 0, _maxRange = 100;
  bool _useUniqueSeed = false, _generateOnEnable = false;
  Event<std::int32_t> _intReceiverEvent;
  Event<float> _floatReceiverEvent;
  Event<std::string> _stringReceiverEvent;
};

inline auto Members(VSLRandomNumberGenerator::VSLNumberType) {
  using enum VSLRandomNumberGenerator::VSLNumberType;
  return Enumerate<Integer, Float>();
}
inline auto Members(VSLRandomNumberGenerator::VSLReceiverEventNumberFormat) {
  using enum VSLRandomNumberGenerator::VSLReceiverEventNumberFormat;
  return Enumerate<Integer, Float, String>();
}

// Shows one of its nodes at random, in place of the first, which shows until then.
class VSLRandomObjectActivatorComponenet : public Component {
 public:
  std::vector<Ref<Node>> objects;
  Ref<Node> Init();
  static void Describe(Description<VSLRandomObjectActivatorComponenet>& d);
};

// Moves its node away from a notch, or from the bar at the foot of the screen.
class VSLSafeAreaOffsetComponent : public Component {
 public:
  float multiMoveAmount = 10;  // how far a notch as high as the screen would move the node
  bool lookFromBot = true;

  void OnCreated() override;
  static void Describe(Description<VSLSafeAreaOffsetComponent>& d);
};

}  // namespace Vostrel
