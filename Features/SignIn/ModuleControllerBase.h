#pragma once

#include <map>
#include <memory>
#include <typeindex>

#include "Core/Base/DRKException.h"
#include "Core/Base/VSLLogger.h"

// Screens that lead the player through several steps are made of modules: each shows one dialog or view, is started
// with an input of its own type, and answers once, with an output of its own type.
namespace Vostrel {

// Back leads to the step before; it is no failure.
ENUMERATION(ControllerResult, Success, Fail, Back)

struct ModuleResponseBase {
  ControllerResult Result = ControllerResult::Success;
  std::int32_t ResponseCode = 0;
  std::string ResponseMessage;
};

class IModuleController : public Object {
 public:
  // Drops the callback, so that a module that was given up can't answer any more.
  virtual void ClearModule() = 0;
};

template <class I, std::derived_from<ModuleResponseBase> O>
class ModuleControllerBase : public IModuleController {
 public:
  using Input = I;
  using Output = O;

  // Overrides call this one first. A module can be started again and again.
  virtual void StartBehaviour(I input, Callback<const O&> onModuleFinished) {
    _parameters = std::move(input);
    _savedCallback = std::move(onModuleFinished);
  }
  void ClearModule() override { _savedCallback.Clear(); }

 protected:
  void RunCallback(const O& output) {
    VSLLogger::Log(Format("Finished module {0}, result: {1}", ShortNameOf(typeid(*this)), EnumName(output.Result)));
    const auto callback = _savedCallback;  // a copy, as the callback may start the module anew
    callback(output);
  }
  void Fail(std::string message, std::int32_t code = 0) {
    O output;
    output.Result = ControllerResult::Fail;
    output.ResponseCode = code;
    output.ResponseMessage = std::move(message);
    RunCallback(output);
  }

  I _parameters{};

 private:
  Callback<const O&> _savedCallback;
};

// The modules of a screen, one of each type.
class ModuleContainer {
 public:
  template <class M>
  void AddModule() {
    _modules[typeid(M)] = std::make_unique<M>();
  }
  template <class M>
  M* FetchModule() const {
    const auto found = _modules.find(typeid(M));
    return found == _modules.end() ? nullptr : static_cast<M*>(found->second.get());
  }
  // False, and nothing is called, when there is no such module.
  template <class M>
  bool RunModule(typename M::Input input, Callback<const typename M::Output&> onModuleFinished) {
    auto* module = FetchModule<M>();
    const auto name = ShortNameOf(typeid(M));
    if (!module) {
      VSLLogger::LogException(DRKException("Missing module " + name + " in dictionary"));
      return false;
    }
    VSLLogger::Log("Running module " + name);
    module->StartBehaviour(std::move(input), std::move(onModuleFinished));
    return true;
  }

 private:
  std::map<std::type_index, std::unique_ptr<IModuleController>> _modules;
};

}  // namespace Vostrel
