#pragma once

#include "Core/Events/IVSLEventsService.h"
#include "Engine/Scene/Node.h"

namespace Vostrel {

struct VSLOnBaseImpressionEvent;

// The base of the program's components. Its Init fills the injected fields; who overrides Init calls this one first.
class VSLBaseMono : public Component {
 public:
  static void Describe(Description<VSLBaseMono>& d);
  template <class T>
  static void FillHooks(T* none, TypeInfo& info) {
    Component::FillHooks(none, info);
    DescribeAsBase<T>(info);
  }

  virtual void Init();
  // Tells analytics that something of this component was shown or done.
  virtual void InvokeImpressionEvent(const std::string& impressionName, const std::string& action, bool isView);
  void InvokeImpressionEvent(const VSLOnBaseImpressionEvent& event);
  // Clears the component before it is used again for something else.
  virtual void OnReset() {}

  std::vector<std::string> analyticsArgs;  // the first is the name of the feature

 protected:
  Ref<IVSLEventsService> EventsService;
};

// A component that shows or works on one record.
template <class T>
class VSLBaseMonoOf : public VSLBaseMono {
 public:
  static void Describe(Description<VSLBaseMonoOf>& d) { d.template Base<VSLBaseMono>(); }

  using VSLBaseMono::Init;
  virtual void Init(T injectedData) {
    InjectedData = std::move(injectedData);
    Init();
  }
  void OnReset() override {
    InjectedData = T{};
    VSLBaseMono::OnReset();
  }

 protected:
  T InjectedData{};
};

// Gives each component the record with its index, up to the end of the shorter list.
template <class Components, class Records>
void InitComponentsWithData(const Components& components, const Records& data, bool isAlsoSetActive = false) {
  for (std::size_t i = 0; i < std::min(std::size(components), std::size(data)); ++i) {
    if (isAlsoSetActive) components[i]->GetNode().SetActive(true);
    components[i]->Init(data[i]);
  }
}

}  // namespace Vostrel
