/*
 * Runs state machines and single clips, both read from XML, frame by frame and checks the state
 * they are in, the values their tracks write and the events they send. Each test gives a component
 * its animations, advances time in frames of 0.1 s or of a stated length, and reads the node.
 * Messages go to a list in the fixture, so a test can demand silence or an exact number of
 * complaints. The last test plays the animations that come with the build.
 */
#include "Engine/Animation/Animator.h"

#include "Engine/Assets/Assets.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/Image.h"
#include "Tests/Engine/World.h"

namespace {

using namespace Engine;

// Counts its calls. Describe makes Hear known by name, which is how an event in the XML with
// method="Hear" can reach it.
struct Listener : Component {
  int heard = 0;
  void Hear() { ++heard; }
  static void Describe(Description<Listener>& d) { d.Base<Component>().Methods<&Listener::Hear>(); }
};

struct Animators : WorldTest {
  Node& node = Node::New("box");
  std::vector<std::string> reports;

  Animators() {
    SetReportSink({[this](std::string_view line, const auto&) { reports.emplace_back(line); }, {}});
  }
  // The sink holds a pointer to this fixture, so it must be taken back before the fixture is gone.
  ~Animators() override { SetReportSink({}); }

  Animator& Animated(std::string xml) {
    auto& animator = node.Add<Animator>();
    animator.animations = Animations::Read(xml);
    return animator;
  }
};

// A transition without "from" can be taken from other states, as Swing to Knocked shows.
// Conditions in one "when" must hold together. "after" counts lengths of the state, so Open leaves
// after 0.4 s, and a transition with neither waits for the end of its state.
const std::string kDoor = R"(
  <animator start="Closed">
    <bool name="IsOpen"/> <int name="Type"/> <trigger name="Knock"/>
    <state name="Closed"> <track property="alpha" keys="0:0"/> </state>
    <state name="Open" length="0.4"> <track property="alpha" keys="0:0 0.4:1"/> </state>
    <state name="Swing" length="0.2" loops="true">
      <track path="knob" property="rotation.z" keys="0:0 0.2:20"/>
      <event time="0.1" method="Hear"/>
    </state>
    <state name="Knocked" length="0.2"/>
    <transition to="Knocked" when="Knock"/>
    <transition from="Closed" to="Open" when="IsOpen Type>1"/>
    <transition from="Open" to="Swing" after="1"/>
    <transition from="Knocked" to="Closed"/>
  </animator>)";

TEST_F(Animators, FollowTheirTransitions) {
  auto& animator = Animated(kDoor);
  auto& listener = node.Add<Listener>();
  Node& knob = Node::New("knob", &node);
  EXPECT_EQ(animator.CurrentState().name, "");
  Frames(1);
  // Nothing in this test adds a Group: it is there because the alpha track needed one.
  auto& group = *node.Get<Group>();
  EXPECT_TRUE(animator.CurrentState().Is("Closed"));
  EXPECT_EQ(group.alpha, 0);

  animator.SetBool("IsOpen", true);
  Frames(1);
  EXPECT_TRUE(animator.CurrentState().Is("Closed")) << "both conditions must hold";
  animator.SetInteger(Animator::Hash("Type"), 2);
  // Setting a parameter doesn't change the state by itself; the transition is taken in the next
  // frame.
  EXPECT_TRUE(animator.CurrentState().Is("Closed"));
  Frames(1);
  EXPECT_TRUE(animator.CurrentState().Is("Open"));
  EXPECT_FLOAT_EQ(animator.CurrentState().length, 0.4f);
  Frames(2);
  // Two frames are 0.2 s of the 0.4 s, so both alpha and time stand at one half. The state's time
  // is a share of its length, not seconds.
  EXPECT_NEAR(group.alpha, 0.5, 1e-3);
  EXPECT_NEAR(animator.CurrentState().time, 0.5, 1e-3);
  // 0.2 + 0.22 s is clearly past the end at 0.4 s, so rounding can't decide whether the transition
  // is due.
  Frames(2, 0.11);
  EXPECT_TRUE(animator.CurrentState().Is("Swing"));
  Frames(5);
  // Swing starts at zero without the 0.02 s left over from Open: 0.5 s over a length of 0.2 s is
  // 2.5. The knob is halfway through its third round, at 10 of 20 degrees, and the event at 0.1 s
  // has come at 0.1, 0.3 and 0.5 s.
  EXPECT_NEAR(animator.CurrentState().time, 2.5, 1e-3) << "grows past its loops";
  EXPECT_NEAR(knob.Rotation().z, 10, 1e-2);
  EXPECT_EQ(listener.heard, 3);

  animator.SetTrigger("Knock");
  Frames(1);
  EXPECT_TRUE(animator.CurrentState().Is("Knocked"));
  Frames(2, 0.11);
  EXPECT_TRUE(animator.CurrentState().Is("Closed")) << "the trigger was used up";
  EXPECT_TRUE(reports.empty());
}

TEST_F(Animators, PlayFadeAndBeginAnewWithTheirNode) {
  auto& animator = Animated(R"(<animator>
    <state name="Low"> <track property="position.x" keys="0:0 1:10"/> </state>
    <state name="High" length="2"> <track property="position.x" keys="0:100"/> </state></animator>)");
  Frames(2);
  EXPECT_EQ(animator.CurrentState().name, "") << "nothing to start with";
  // The second argument is a share of the length. The first frame after Play shows the starting
  // point without moving on, so x is 5 here and not 6.
  animator.Play("Low", 0.5f);
  Frames(1);
  EXPECT_NEAR(node.AnchoredPosition().x, 5, 1e-3);
  animator.Play("Low");
  Frames(1);
  EXPECT_NEAR(node.AnchoredPosition().x, 6, 1e-3) << "what is under way goes on";
  // The fade is a share of the new state's length: 0.1 of 2 s is 0.2 s. The first frame only
  // begins it and the second brings it halfway, from the 6 that Low had reached to 100, which
  // gives 53.
  animator.CrossFade("High", 0.1f);
  Frames(2);
  EXPECT_TRUE(animator.CurrentState().Is("High"));
  EXPECT_NEAR(node.AnchoredPosition().x, 53, 1e-2);
  animator.speed = 0;
  Frames(3);
  EXPECT_NEAR(node.AnchoredPosition().x, 53, 1e-2);
  animator.speed = 1;
  Frames(1);
  EXPECT_NEAR(node.AnchoredPosition().x, 100, 1e-2);
  // Switching the component off and on keeps the state, while switching the node off and on
  // forgets it. With no start state named, nothing is current afterwards.
  animator.SetEnabled(false);
  animator.SetEnabled(true);
  EXPECT_TRUE(animator.CurrentState().Is("High"));
  node.SetActive(false);
  node.SetActive(true);
  EXPECT_EQ(animator.CurrentState().name, "");
}

TEST_F(Animators, ReportWhatTheyDoNotKnowOnce) {
  auto& animator = Animated(kDoor);
  Frames(1);
  animator.Play("Missing");
  animator.SetTrigger("Missing");
  // Knock is a trigger, so setting it as a bool is refused and reported, and the door stays
  // Closed. The two frames after it must not repeat any of the three reports.
  animator.SetBool("Knock", true);
  Frames(2);
  EXPECT_EQ(reports.size(), 3u);
  EXPECT_TRUE(animator.CurrentState().Is("Closed"));
  EXPECT_EQ(animator.ClipLength("Missing"), 0);
  EXPECT_FALSE(animator.HasState("Missing"));
  auto& empty = Node::New("empty").Add<Animator>();
  empty.Play("Open");
  Frames(1);
  EXPECT_EQ(reports.size(), 4u);
  EXPECT_EQ(empty.CurrentState().length, 0);

  // In order: broken XML, an unknown start state, a misspelt attribute, a key without a value,
  // keys that go back in time, an unknown word for the easing, a condition on an undeclared
  // parameter, and a transition to a state that doesn't exist.
  for (const auto* wrong : {
           "<animator",
           "<animator start='No'/>",
           "<animator><state nam='x'/></animator>",
           "<animator><state name='x'><track property='alpha' keys='0:0 0.1'/></state></animator>",
           "<animator><state name='x'><track property='alpha' keys='1:0 0:1'/></state></animator>",
           "<animator><state name='x'><track property='alpha' keys='0:0:Fast'/></state></animator>",
           "<animator><state name='x'/><transition to='x' when='y'/></animator>",
           "<animator><state name='x'/><transition to='y'/></animator>",
       }) {
    EXPECT_THROW(Animations::Read(wrong), std::runtime_error) << wrong;
  }
}

TEST_F(Animators, ClipPlayersPlayOneClipToItsEnd) {
  auto& player = node.Add<ClipPlayer>();
  EXPECT_FALSE(player.Has());
  player.animations = Animations::Read(R"(<animator>
    <state name="Rise"> <track property="position.y" keys="0:0 0.2:20"/> </state>
    <state name="Fall"> <track property="position.y" keys="0:20 0.4:0"/> <event time="0.4" method="Hear"/> </state>
    </animator>)");
  auto& listener = node.Add<Listener>();
  // With no name given, the first clip is meant; an unknown name has length 0.
  EXPECT_FLOAT_EQ(player.Length(), 0.2f);
  EXPECT_EQ(player.Length("Missing"), 0);
  player.Play();
  Frames(2);
  // Playing a clip that is already under way doesn't start it again, so the next frame reaches the
  // end at 20.
  player.Play();
  EXPECT_NEAR(node.AnchoredPosition().y, 10, 1e-3);
  Frames(1);
  EXPECT_NEAR(node.AnchoredPosition().y, 20, 1e-3);
  EXPECT_FALSE(player.IsPlaying());
  player.Play("Fall");
  Frames(3);
  // Fall had come halfway, to 10. After the rewind it goes on playing, and its next frame shows
  // the beginning.
  player.Rewind();
  Frames(1);
  EXPECT_NEAR(node.AnchoredPosition().y, 20, 1e-3);
  // The second of these frames reaches the end at 0.4 s. The third must not send the event that
  // lies exactly there a second time.
  Frames(3, 0.2);
  EXPECT_EQ(player.clip, "Fall");
  EXPECT_EQ(node.AnchoredPosition().y, 0);
  EXPECT_EQ(listener.heard, 1);
  // Fall has become the player's clip, so Play without a name now means Fall and not the first
  // clip.
  player.Play();
  Frames(1);
  player.Stop();
  Frames(4);
  EXPECT_NEAR(node.AnchoredPosition().y, 20, 1e-3);
}

// What the template would have at that path.
void MakePart(Node& node, std::string_view path) {
  if (path.empty()) return;
  // Makes one part of the path for each call and leaves the rest to the next. Parts already there
  // are kept, so tracks may share them. For "a/b" the rest starts at 2; after the last part end +
  // 1 would be past the text and substr would throw, hence the second min.
  const auto end = std::min(path.find('/'), path.size());
  Node* part = node.Find(path.substr(0, end));
  if (!part) {
    part = &Node::New(std::string(path.substr(0, end)), &node);
    part->Add<Group>();
  }
  MakePart(*part, path.substr(std::min(end + 1, path.size())));
}

TEST_F(Animators, TheReadyOnesPlayEveryState) {
  Assets::Open(SOURCE_DIR "/build/assets/Resources");
  int files = 0;
  for (const auto& path : Assets::BuiltIn().Names()) {
    if (!path.starts_with("Animations/")) continue;
    auto& animator = Node::New(path).Add<Animator>();
    animator.animations = Assets::Load<Animations>(path);
    for (const auto& clip : animator.animations->clips) {
      // The parts and components a clip's tracks write to must exist before it plays, since a
      // missing one could be reported and the test demands no reports.
      for (const auto& track : clip.tracks) {
        MakePart(animator.GetNode(), track.path);
        Node& part = track.path.empty() ? animator.GetNode() : *animator.GetNode().Find(track.path);
        if (track.property.starts_with("Image.") && !part.Get<Image>()) part.Add<Image>();
        if (track.property.starts_with("Group.") && !part.Get<Group>()) part.Add<Group>();
      }
      animator.Play(clip.name);
      Frames(1);
      EXPECT_TRUE(animator.CurrentState().Is(clip.name)) << path << clip.name;
      Frames(1, clip.length / 2);
    }
    ++files;
  }
  Assets::Close();
  // Without a lower bound, a folder that was not found or is empty would pass.
  EXPECT_GE(files, 6);
  // The message is built only on failure, so front is never asked of an empty list.
  EXPECT_TRUE(reports.empty()) << reports.front();
}

}  // namespace
