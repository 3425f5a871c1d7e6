/*
 * Reads a Page from a layout that lacks what the class binds and checks that each lack is reported
 * while the page stays usable. Page binds a title and a badge as required and extra as optional,
 * and hears a command whose text goes to the title.
 */
#include "game/ui/layout_binder.h"

#include "engine/draw/label.h"
#include "engine/layout/layout_reader.h"
#include "game/ui/ui_command_type.h"
#include "tests/ui/lobby_stage.h"

using testing::ElementsAre;

namespace {

constexpr auto kNews = UiCommandType::kShowMail;

struct Badge : engine::Node, BoundLayout {
  void Bind(LayoutBinder& layout) override { layout.Bind("number", number); }
  Ref<engine::TextLabel> number;
};

struct Page : engine::Node, BoundLayout, UiCommandHandler {
  void Bind(LayoutBinder& layout) override {
    layout.Bind("title", title);
    layout.Bind("badge", badge);
    layout.BindOptional("extra", extra);
    layout.Hear(kNews, this, &Page::OnNews);
  }
  void OnNews(const std::string& text) { title->SetCaption(text); }
  Ref<engine::TextLabel> title, extra;
  Ref<Badge> badge;
};

}  // namespace

// A layout may come from outside: what it lacks is reported, and the screen works without it.
TEST_F(LobbyStage, ARequiredMemberIsThereEvenIfItsLayoutLacksIt) {
  UiManager::Init();
  UiManager::Get()->SetActivateSubject(true);
  engine::NodeLoaderLibrary::Get().Register<Page>("Page");
  // The Sprite has the right name but the wrong kind, so title is reported twice, once for the
  // kind and once as absent; badge adds the third report.
  Write("page.ccbi", R"(<Page><Sprite member="title"/></Page>)");
  problems_.clear();
  const Ref<engine::Node> root = engine::ReadLayout("page.ccbi");
  Page& page = dynamic_cast<Page&>(*root);
  EXPECT_THAT(problems_, ElementsAre(testing::HasSubstr("\"title\" is a node of another kind"),
                                     testing::HasSubstr("no member \"title\""),
                                     testing::HasSubstr("no member \"badge\"")));
  // The text arrives through the handler that Bind registered and lands in a title the layout
  // never supplied.
  PostUiCommand(kNews, "hello");
  EXPECT_EQ(page.title->GetCaption(), "hello");
  // The badge wasn't in the layout either, yet its own number is already bound.
  page.badge->number->SetCaption("1");
  EXPECT_NE(page.badge->GetTimeline(), nullptr);
  // An optional member stays null and causes no report.
  EXPECT_FALSE(page.extra);
}
