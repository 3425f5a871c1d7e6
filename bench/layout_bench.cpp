// A list row from a layout that was read before, against the same nodes made by hand.
#include <cstdlib>
#include <fstream>

#include "bench/bench.h"
#include "engine/draw/image.h"
#include "engine/draw/label.h"
#include "engine/input/control_button.h"
#include "engine/layout/layout_reader.h"
#include "engine/storage/files.h"
#include "tests/support/temporary_folder.h"

namespace {

using namespace engine;

// Builds the same list row in two ways, by direct calls and by reading a layout file, and compares
// the times. The atlas and the layout are first written to a temporary folder, which has to happen
// before either way can find its icon. The row is thus described twice, in WriteResources and in
// MakeRowByHand, and a change to one needs the same change in the other, or the ratio compares
// different work.
constexpr const char* kAtlas = "row.plist";
constexpr int kRows = 200;

// File names are appended straight to the folder, so it must end with a slash. The layout's stream
// is closed when the function returns, before anything reads the file.
void WriteResources(const std::string& folder) {
  SetResourceFolder(folder);
  std::ofstream(folder + "row.png") << EncodePng({64, 64, std::vector<uint8_t>(4 * 64 * 64, 255)});
  std::ofstream(folder + kAtlas) << R"(<plist><dict>
      <key>metadata</key><dict><key>textureFileName</key><string>row.png</string></dict>
      <key>frames</key><dict><key>icon</key><dict>
        <key>frame</key><string>{{0,0},{32,32}}</string><key>sourceSize</key><string>{32,32}</string>
      </dict></dict></dict></plist>)";
  std::ofstream row(folder + "row.ccbi");
  row << R"(<Node size="588 136"><NineSlice atlas="row.plist" frame="icon" size="588 136" position="294 68"/>)";
  for (int i = 0; i < 8; ++i) {
    row << "<Sprite atlas='row.plist' frame='icon' position='" << 20 + i * 40 << " 68' scale='0.5' tag='" << i
        << "'/>";
  }
  for (int i = 0; i < 3; ++i) {
    row << "<TextLabel text='Lv. 12' font-size='24' color='#4a3b2a' position='400 " << 30 + i * 30 << "'/>";
  }
  row << "<ControlButton atlas='row.plist' frame='icon' size='120 60' position='520 68' title='Go'/>";
  row << "<Node member='slot' position='10 10'/></Node>";
}

// Called ten times for each row, for the panel, eight icons and the button, so that these lookups
// count in the time by hand.
AtlasFrame FindIcon() {
  AtlasFrame frame;
  AtlasCache::Get().FindFrame(kAtlas, "icon", frame);
  return frame;
}

// Makes 15 nodes: the row itself, the panel, eight icons, three labels, the button and the empty
// slot.
Ref<Node> MakeRowByHand() {
  Ref<Node> row = Node::create();
  row->SetContentSize({588, 136});
  Ref<NineSliceSprite> panel = NineSliceSprite::create(FindIcon());
  panel->SetContentSize({588, 136});
  panel->SetPosition(294, 68);
  row->AppendChild(panel.get());
  for (int i = 0; i < 8; ++i) {
    Ref<Sprite> icon = Sprite::create(FindIcon());
    icon->SetPosition(20 + i * 40, 68);
    icon->SetScale(0.5f);
    icon->SetTag(i);
    row->AppendChild(icon.get());
  }
  for (int i = 0; i < 3; ++i) {
    Ref<TextLabel> label = TextLabel::create("Lv. 12", "", 24);
    label->SetColor({0x4a, 0x3b, 0x2a});
    label->SetPosition(400, 30 + i * 30);
    row->AppendChild(label.get());
  }
  Ref<ControlButton> button = ControlButton::create(NineSliceSprite::create(FindIcon()).get());
  button->SetContentSize({120, 60});
  button->SetPosition(520, 68);
  button->SetTitle(ControlState::kNormal, "Go");
  row->AppendChild(button.get());
  Ref<Node> slot = Node::create();
  slot->SetPosition(10, 10);
  row->AppendChild(slot.get());
  return row;
}

template <class Make>
double MeasureRows(Make make) {
  // Each row is let go as soon as it is made, and the dead objects are freed within the measured
  // part, so the time covers a row's whole life.
  return bench::Measure([&] {
    for (int i = 0; i < kRows; ++i) make();
    FreeDeadObjects();
  });
}

}  // namespace

int main() {
  const TemporaryFolder folder;
  WriteResources(folder.GetPath());
  const double byHand = MeasureRows(MakeRowByHand);
  const double fromLayout = MeasureRows([] { return ReadLayout("row.ccbi"); });
  // The times are seconds for all 200 rows: 0.002 seconds come to 0.002 / 200 * 1e6 = 10
  // microseconds a row.
  std::printf("A row by hand takes %.1f microseconds, from its layout %.1f\n", byHand / kRows * 1e6,
              fromLayout / kRows * 1e6);
  bench::Check("a row of 15 nodes from its layout, against the same by hand", fromLayout / byHand, 3);
  return bench::Finish();
}
