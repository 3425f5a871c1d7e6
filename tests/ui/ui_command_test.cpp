/*
 * Tests how posted commands travel from the poster to the registered handlers. Receivers log what
 * they read from the payload into the shared event list, so the order and content of that list
 * show who was reached, when and with which values. Further tests change the set of handlers
 * during a delivery, post from within a handler, remove the manager, and check typed reading and
 * copying of payloads.
 */
#include "game/ui/ui_command.h"

#include <gmock/gmock.h>

#include <functional>
#include <memory>
#include <string>

#include "game/ui/ui_command_type.h"
#include "tests/ui/lobby_stage.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr auto kNews = UiCommandType::kShowMail;
constexpr auto kOther = UiCommandType::kShowGuidePopup;

struct Receiver : UiCommandHandler {
  Receiver(std::string name, std::function<void()> act = nullptr)
      : name(std::move(name)), act(std::move(act)) {
    // Registering twice for one type must not double the delivery: in the tests each receiver logs
    // a command once.
    RegisterHandleCommandType(kNews);
    RegisterHandleCommandType(kNews);
  }
  void HandleUiCommand(const UiCommand& command) override {
    // Values are taken in the order in which they were posted, the number before the text. Where
    // the payload has run out they read as 0 and an empty text, which gives entries such as "a0".
    const int number = command.Payload().Take<int>();
    events.push_back(name + std::to_string(number) + command.Payload().Take<std::string>());
    // Comes last because the action may destroy this very receiver, as "self" does below; no
    // member may be touched after it.
    if (act) act();
  }
  std::string name;
  std::function<void()> act;
};

class UiCommandBus : public LobbyStage {
 protected:
  UiCommandBus() {
    UiManager::Init();
    // No scene is entered here, so delivery is switched on by hand.
    UiManager::Get()->SetActivateSubject(true);
  }
};

}  // namespace

TEST_F(UiCommandBus, EveryHandlerReadsThePayloadFromItsStartInTheOrderOfRegistration) {
  Receiver a("a");
  auto b = std::make_unique<Receiver>("b");
  Receiver c("c");
  PostUiCommand(kNews, 1, "x");
  EXPECT_THAT(TakeEvents(), ElementsAre("a1x", "b1x", "c1x"));

  b.reset();
  Receiver d("d");
  PostUiCommand(kNews);  // reads as zeros
  EXPECT_THAT(TakeEvents(), ElementsAre("a0", "c0", "d0"));
}

TEST_F(UiCommandBus, OnlyForcedCommandsArriveWhileASceneIsBuilt) {
  Receiver a("a");
  UiManager::Get()->SetActivateSubject(false);
  // Dropped, not stored: switching delivery on again does not bring the 1 back.
  PostUiCommand(kNews, 1);
  ForceUiCommand(kNews, 2);
  UiManager::Get()->SetActivateSubject(true);
  EXPECT_THAT(TakeEvents(), ElementsAre("a2"));
}

TEST_F(UiCommandBus, HandlersComeAndGoDuringADelivery) {
  // Declared ahead of the receivers whose actions reset or fill them. During command 1 "last" is
  // destroyed before its turn and "added" is too new to hear it; command 2 finds "first" and
  // "added" alone.
  std::unique_ptr<Receiver> last, added, self;
  Receiver first("first", [&] {
    last.reset();
    if (!added) added = std::make_unique<Receiver>("added");
  });
  self = std::make_unique<Receiver>("self", [&] { self.reset(); });
  last = std::make_unique<Receiver>("last");
  PostUiCommand(kNews, 1);
  EXPECT_THAT(TakeEvents(), ElementsAre("first1", "self1"));
  PostUiCommand(kNews, 2);
  EXPECT_THAT(TakeEvents(), ElementsAre("first2", "added2"));
}

TEST_F(UiCommandBus, ACommandPostedWhileHandlingIsDeliveredFirst) {
  std::unique_ptr<Receiver> second;
  int depth = 0;
  Receiver first("first", [&] {
    // Stops the recursion: the nested command 2 calls this action again. That inner delivery
    // reaches all three receivers before "second" is destroyed, and then the outer one goes on
    // with "third".
    if (++depth > 1) return;
    PostUiCommand(kNews, 2);
    second.reset();
  });
  second = std::make_unique<Receiver>("second");
  Receiver third("third");
  PostUiCommand(kNews, 1);
  EXPECT_THAT(TakeEvents(), ElementsAre("first1", "first2", "second2", "third2", "third1"));
}

TEST_F(UiCommandBus, HandlersOutliveTheManager) {
  Receiver a("a", [] { UiManager::Uninit(); });
  Listener other(kOther);
  // Both handlers are still alive here and are destroyed only at the end of the test, when there
  // is no manager any more.
  UiManager::Uninit();
  PostUiCommand(kNews, 1);
  EXPECT_THAT(TakeEvents(), IsEmpty());
}

TEST_F(UiCommandBus, HandlersTakeTheValuesOfACommand) {
  struct Page : UiCommandHandler {
    Page() {
      // Hear fills the parameters of the method from the payload, in their order; a method that
      // takes the stream itself reads it on its own.
      Hear(kNews, this, &Page::OnNews);
      Hear(kOther, this, &Page::OnOther);
    }
    void OnNews(int number, const std::string& text, bool isNew) {
      events.push_back(std::to_string(number) + text + (isNew ? "!" : "."));
    }
    void OnOther(const DataStream& payload) { events.push_back(std::to_string(payload.Take<int>())); }
  } page;
  problems_.clear();
  PostUiCommand(kNews, 7, "x", true);
  PostUiCommand(kNews);
  PostUiCommand(kOther, 3);
  EXPECT_THAT(TakeEvents(), ElementsAre("7x!", "0.", "3"));
  EXPECT_THAT(problems_, IsEmpty());

  // The 7 fills bytes 0 to 3, so the 8 standing where a text is expected begins at byte 4.
  PostUiCommand(kNews, 7, 8, true);
  EXPECT_THAT(problems_, ElementsAre("The number at byte 4 of a message was read as a text",
                                     testing::HasSubstr("was read as something else")));
}

TEST(UiCommand, CopiesKeepTheirOwnPayload) {
  UiCommand command(kNews, true);
  command.Payload().Write(1);
  command.Payload().Write(2);
  command.Payload().Rewind();
  EXPECT_EQ(command.Payload().Take<int>(), 1);
  // The copy takes over the reading position too: the 1 has been taken, so the copy goes on with
  // the 2, even after the original has been replaced.
  UiCommand copy = command;
  command = UiCommand(kOther);
  EXPECT_EQ(copy.Payload().Take<int>(), 2);
  EXPECT_FALSE(command.HasPayload());
}
