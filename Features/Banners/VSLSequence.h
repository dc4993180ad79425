#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Loop/Task.h"
#include "Engine/Scene/Component.h"
#include "Engine/Scene/Node.h"

namespace Vostrel {

// One step of a sequence: VSLSequenceActions.h lists those that there are.
class VSLSequenceAction : public Component {
 public:
  virtual Task<> Run() = 0;
  bool waitTillDone = false;  // else the next step begins with it
  static void Describe(Description<VSLSequenceAction>& d);
};

// What happens at a moment, written in a template: the actions on its own node, one after the other.
//
//   <node name="bought"><VSLSequence/>
//     <VSLActionScale target="card" endValue="1.1" duration="0.2" waitTillDone="true"/>
//     <VSLActionRunMethod myEvent="UpdateTopBar"/>
//   </node>
//
// Anything starts it by onClick="bought.Play". It goes on until its end, or until its node is gone.
class VSLSequence : public Component {
 public:
  Task<> Run();
  void Play() { Run(); }
  static void Describe(Description<VSLSequence>& d);
};

// A place for one thing, which sequences move from one place to another.
class VSLContainer : public Component {
 public:
  Node* Item() const { return _item.Get(); }
  void SetItem(Node* item);  // it stays where it is seen
  void ResetItemPosition();
  static void Describe(Description<VSLContainer>& d);

  Ref<Node> ItemsHolder;  // none: its own node

 private:
  Ref<Node> _item;
};

}  // namespace Vostrel
