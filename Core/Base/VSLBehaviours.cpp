/*
 * Gives templates small behaviours: reporting impressions, drawing random numbers, showing a
 * random node and keeping clear of the screen's unsafe edges. They work apart from each other and
 * act at a moment of their node's life or when called. What data can set or call is listed in
 * their descriptions.
 */
#include "Core/Base/VSLBehaviours.h"

#include "Core/Base/VSLLogger.h"
#include "Core/Helpers/Random.h"
#include "Engine/Data/Format.h"
#include "Engine/Loop/Clock.h"
#include "Engine/Render/Screen.h"

namespace Vostrel {
namespace {

const Registered<VSLImpressionReportComponent, VSLLockableFeatureComponent, VSLDontDestroyComponent, VSLRandomNumberGenerator,
                 VSLRandomObjectActivatorComponenet, VSLSafeAreaOffsetComponent>
    registered;

}  // namespace

void VSLDontDestroyComponent::Describe(Description<VSLDontDestroyComponent>& d) { d.Base<Component>(); }

void VSLImpressionReportComponent::OnStart() {
  // Has to come first: the report goes through the service that Init fills.
  Init();
  if (autoReportView) ReportView();
}

void VSLImpressionReportComponent::Describe(Description<VSLImpressionReportComponent>& d) {
  using T = VSLImpressionReportComponent;
  d.Base<VSLBaseMono>().Fields<&T::autoReportView>().Methods<&T::ReportView, &T::ReportAction>();
}

void VSLLockableFeatureComponent::Describe(Description<VSLLockableFeatureComponent>& d) {
  d.Base<VSLBaseMono>().Methods<&VSLLockableFeatureComponent::Unlock>();
}

// ---- Chance

void VSLRandomNumberGenerator::OnEnabled() {
  if (_generateOnEnable) GenerateRandomNumber();
}

void VSLRandomNumberGenerator::GenerateRandomNumber() {
  if (_useUniqueSeed) Reseed();
  const bool isWhole = _numberType == VSLNumberType::Integer;
  // The upper end of the distribution is excluded and the fraction is cut off below, so whole
  // numbers need one more. For 0 to 100 it draws from 0 up to 101, and 100.7 becomes 100.
  std::uniform_real_distribution<float> range(_minRange, _maxRange + (isWhole ? 1.f : 0.f));
  float number = range(VSLGeneralUtils::RandomGenerator());
  if (isWhole) number = std::trunc(number);
  // Rounding in float may still give the excluded end, such as 101, which this brings back to 100.
  number = std::min(number, _maxRange);
  switch (receiverEventNumberFormat) {
    // The format is independent of the number type: a drawn 41.8 arrives here as 41.
    case VSLReceiverEventNumberFormat::Integer: return _intReceiverEvent(static_cast<std::int32_t>(number));
    case VSLReceiverEventNumberFormat::Float: return _floatReceiverEvent(number);
    case VSLReceiverEventNumberFormat::String: return _stringReceiverEvent(Boxed(number).ToString());
  }
}

void VSLRandomNumberGenerator::Reseed() {
  // Whole seconds are added to the node's id: id 1200 at 3.9 seconds gives 1203. Draws of one node
  // within the same second therefore repeat.
  const auto seed = static_cast<std::uint32_t>(GetNode().InstanceId() + static_cast<std::uint64_t>(Clock::Time()));
  VSLGeneralUtils::RandomGenerator().seed(seed);
  VSLLogger::Log(Format("{0} Using VSLRandomNumberGenerator with unique seed: {1}", Name(), seed));
}

void VSLRandomNumberGenerator::Describe(Description<VSLRandomNumberGenerator>& d) {
  using T = VSLRandomNumberGenerator;
  d.Base<VSLBaseMono>()
      .Fields<&T::_numberType, &T::receiverEventNumberFormat, &T::_minRange, &T::_maxRange, &T::_useUniqueSeed, &T::_generateOnEnable,
              &T::_intReceiverEvent, &T::_floatReceiverEvent, &T::_stringReceiverEvent>();
  d.Methods<&T::GenerateRandomNumber>();
}

Ref<Node> VSLRandomObjectActivatorComponenet::Init() {
  if (objects.empty()) return {};
  // Goes before the draw, which may choose this same node and switch it on again.
  objects.front()->SetActive(false);
  const auto chosen = VSLCollectionsExtensions::GetRandom(objects);
  chosen->SetActive(true);
  return chosen;
}

FIELDS_OF(Component, VSLRandomObjectActivatorComponenet, &T::objects)

// ---- Place

void VSLSafeAreaOffsetComponent::OnCreated() {
  const auto safe = Screen::SafeArea();
  const float height = Screen::PixelSize().y;
  if (height <= 0) return;
  // The share of the screen's height that is cut off, negative at the top. With a height of 2000
  // and a safe area from 100 to 1900 it is 0.05 or -0.05, which moves the node by 0.5 or -0.5 at
  // the default amount.
  const float part = lookFromBot ? safe.y / height : safe.Top() / height - 1;
  GetNode().SetPosition(GetNode().Position() + Vector3(0, multiMoveAmount * part));
}

FIELDS_OF(Component, VSLSafeAreaOffsetComponent, &T::multiMoveAmount, &T::lookFromBot)

}  // namespace Vostrel
