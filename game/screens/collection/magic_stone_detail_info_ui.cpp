/*
 * Shows what one kind of magic stone can do at a chosen rank. A posted command brings the kind to
 * OnShow, which starts at rank SS; a rank button then leads through TryShowMagicStoneInfo to
 * ShowMagicStoneInfo, which refills the page. The texts come from ClientDb tables: the kind's row
 * names its abilities, and the row of an ability gives its caption and values. kind_ and rank_ are
 * the shared state, and both have to be set before an ability is read.
 */
#include "game/screens/collection/magic_stone_detail_info_ui.h"

#include "game/app/util_language.h"
#include "game/app/util_scene.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/screens/collection/magic_stone_rules.h"
#include "game/ui/ui_command_type.h"

using enum UiCommandType;

namespace {

constexpr const char* kRankNames[] = {"b", "a", "s", "ss"};
constexpr int kManaRecovery = 12;  // the basic ability that is told as a share of the battle's time

// The rank here is an index into kRankNames, one less than the rank's value. Index 1 has a suffix
// of its own: unchosen it gives btn_magic_stone_a_diable.png, while index 0 gives
// btn_magic_stone_b_disable.png.
std::string GetRankPicture(size_t rank, bool isChosen) {
  const char* end = isChosen ? "" : rank == 1 ? "_diable" : "_disable";
  return std::string("Graphics/Lobby/UI/Image/Magic_stone/btn_magic_stone_") + kRankNames[rank] + end +
         ".png";
}

double ToShareOfBattle(double seconds) {
  const float playTime = ClientDb::GetDBAttribute("phase_set", 1, "play_time").ToFloat();
  // A play time of zero can't be divided by, so the share is 0 then. With a play time of 180, a
  // value of 9 becomes 9 / 180 * 100 = 5.
  return playTime > 0 ? seconds / playTime * 100 : 0;
}

}  // namespace

void MagicStoneDetailInfoUi::Bind(LayoutBinder& layout) {
  layout.Bind("label_magic_stone_name", name_);
  layout.Bind("magic_stone_icon", icon_);
  layout.Bind("label_magic_stone_power_info", power_);
  layout.Bind("label_magic_stone_ability_info", abilityCount_);
  // The order follows MagicStoneAbilityTypeUi, since ShowAbilityDetailData picks from tabs_ by
  // that enum.
  constexpr const char* kTabNames[] = {"basic", "special"};
  for (size_t i = 0; i < tabs_.size(); ++i) {
    const std::string name = kTabNames[i];
    layout.Bind("btn_tab_menu_" + name + "_ability", tabs_[i].button);
    layout.Bind("node_magic_stone_" + name + "_ability_detail_info", tabs_[i].page);
  }
  for (size_t i = 0; i < basics_.size(); ++i) {
    // Places count from 0 in the code and from 1 in the layout, so basics_[0] belongs to
    // node_magic_stone_basic_ability_1.
    const std::string name = "magic_stone_basic_ability_" + std::to_string(i + 1);
    layout.Bind("node_" + name, basics_[i].line);
    layout.Bind("label_" + name, basics_[i].description);
  }
  for (size_t i = 0; i < specials_.size(); ++i) {
    const std::string name = "magic_stone_special_ability_", no = std::to_string(i + 1);
    layout.Bind("node_" + name + no, specials_[i].line);
    layout.Bind("label_" + name + "title_" + no, specialTitles_[i]);
    layout.Bind("label_" + name + "desc_" + no, specials_[i].description);
  }
  constexpr const char* kRankSelectors[] = {"B", "A", "S", "SS"};
  for (size_t i = 0; i < rankButtons_.size(); ++i) {
    layout.Bind(std::string("btn_magic_stone_rank_") + kRankNames[i], rankButtons_[i]);
    // The rank is captured by value because i moves on. Index 3, the ss button, passes on rank
    // value 4.
    layout.Handle(std::string("MagicStoneRank") + kRankSelectors[i] + "BtnSelector",
                  [this, rank = static_cast<MagicStoneRankType>(i + 1)] { TryShowMagicStoneInfo(rank); });
  }
  using Self = MagicStoneDetailInfoUi;
  layout.HandleNothing("CoverBGBtnSelector");
  layout.Handle("ExitBtnSelector", this, &Self::Hide);
  layout.Handle("BasicAbilityMenuBtnSelector", [this] { ShowAbilityDetailData(kBasic); });
  layout.Handle("SpecialAbilityMenuBtnSelector", [this] { ShowAbilityDetailData(kSpecial); });
  layout.Hear(kShowMagicStoneDetail, this, &Self::OnShow);
  // It goes with the book.
  for (auto type : {kOpenGoldShop, kOpenSpiritStoneShop, kActiveScreenChanged}) {
    layout.Hear(type, this, &Self::Hide);
  }
}

void MagicStoneDetailInfoUi::OnShow(int kind) {
  // A kind of zero or less is ignored and leaves the page as it was.
  if (kind <= 0) return;
  kind_ = kind;
  name_->SetCaption(GetMagicStoneName(kind));
  // TryShowMagicStoneInfo won't do here: rank_ may still be SS from the kind shown before, and
  // then the refill would be skipped.
  ShowMagicStoneInfo(MagicStoneRankType::kSS);
  Show();
}

void MagicStoneDetailInfoUi::ShowAbilityDetailData(MagicStoneAbilityTypeUi tab) {
  for (const Tab& each : tabs_) {
    // Addresses are compared, so exactly one tab is in front. For kSpecial the pictures are
    // tab_special_ability.png and tab_basic_ability_disable.png.
    const bool isInFront = &each == &tabs_[tab];
    each.page->SetVisible(isInFront);
    Util::ChangeControlButtonSprite(
        each.button.get(),
        Util::ConvertResourcePathByLanguageOpt(std::string("Graphics/Lobby/UI/Image/Button_tab/kor/") +
                                               each.picture + (isInFront ? ".png" : "_disable.png")));
  }
}

// -- What the rank decides

void MagicStoneDetailInfoUi::TryShowMagicStoneInfo(MagicStoneRankType rank) {
  // Touching the rank already shown changes nothing, so the tab in front stays too.
  if (rank != rank_) ShowMagicStoneInfo(rank);
}

void MagicStoneDetailInfoUi::ShowMagicStoneInfo(MagicStoneRankType rank) {
  // This comes first, as the methods called below take the rank from the field.
  rank_ = rank;
  // The reset has to precede the picture, because SetEmptyIcon would lay the blank one over the
  // stone.
  icon_->SetEmptyIcon();
  icon_->SetMagicStoneImage(kind_, rank);
  ShowAbilityData();
  for (size_t i = 0; i < basics_.size(); ++i) ShowAbility(basics_[i], kBasic, GetAbilityNo(kBasic, i));
  for (size_t i = 0; i < specials_.size(); ++i) {
    const int ability = GetAbilityNo(kSpecial, i);
    ShowAbility(specials_[i], kSpecial, ability);
    // A place without an ability has no row to take a title from, and ShowAbility has just hidden
    // its line.
    if (ability <= 0) continue;
    specialTitles_[i]->SetCaption(
        ClientDb::GetCaption(ReadAbility(kSpecial, ability, "sub_name_caption").ToString()));
  }
  // A newly shown rank brings the basic tab back to the front.
  ShowAbilityDetailData(kBasic);
  SetMagicStoneRankButtonState();
}

void MagicStoneDetailInfoUi::ShowAbilityData() {
  const MagicStoneRankData data = GetMagicStoneRankData(rank_);
  power_->SetCaption(
      Util::FormatText(ClientDb::GetCaption("magic_stone_reinforce_desc"), {data.reinforcement}));
  // Without special abilities another caption is used, but both numbers are passed either way.
  abilityCount_->SetCaption(
      Util::FormatText(ClientDb::GetCaption(data.specialAbilities < 1 ? "magic_stone_ability_number_data_1"
                                                                      : "magic_stone_ability_number_data_2"),
                       {data.basicAbilities, data.specialAbilities}));
}

void MagicStoneDetailInfoUi::SetMagicStoneRankButtonState() {
  for (size_t i = 0; i < rankButtons_.size(); ++i) {
    const bool isChosen = static_cast<int>(i) + 1 == static_cast<int>(rank_);
    Util::ChangeControlButtonSprite(rankButtons_[i].get(), GetRankPicture(i, isChosen));
  }
}

// -- Abilities. The basic ones grow with the rank.

int MagicStoneDetailInfoUi::GetAbilityNo(MagicStoneAbilityTypeUi type, size_t place) const {
  // Place 0 of the basic abilities reads basic_ability_1_no. The rank plays no part here: it
  // changes the values of a basic ability, not which abilities the kind has.
  const std::string field =
      (type == kBasic ? "basic_ability_" : "special_ability_") + std::to_string(place + 1) + "_no";
  return ClientDb::GetDBAttribute("magic_stone_total", "idx", std::to_string(kind_), field).ToInt();
}

void MagicStoneDetailInfoUi::ShowAbility(const Ability& view, MagicStoneAbilityTypeUi type, int ability) {
  view.line->SetVisible(ability > 0);
  if (ability <= 0) return;
  std::vector<Util::FormatValue> range;
  for (const char* field :
       {"type_sub_data_min_1", "type_sub_data_max_1", "type_sub_data_min_2", "type_sub_data_max_2"}) {
    const double value = ReadAbility(type, ability, field).ToFloat();
    // The caption gets its values in the order min 1, max 1, min 2, max 2. For basic ability 12
    // these four become percentages, while a special ability with the same number keeps its plain
    // values.
    range.emplace_back(type == kBasic && ability == kManaRecovery ? ToShareOfBattle(value) : value);
  }
  const std::string caption = ReadAbility(type, ability, "desc_caption_id").ToString();
  view.description->SetCaption(Util::FormatText(ClientDb::GetCaption(caption, false), range));
}

DBAttribute MagicStoneDetailInfoUi::ReadAbility(MagicStoneAbilityTypeUi type, int ability,
                                                const std::string& field) const {
  const std::string no = std::to_string(ability);
  // Type and number are enough to find a special ability, so its values don't depend on the rank.
  // A basic one has a row for the rank as well.
  if (type == kSpecial) {
    return ClientDb::GetDBAttribute("magic_stone_ability", "ability_type", "2", "ability_no", no, field);
  }
  return ClientDb::GetDBAttribute("magic_stone_ability", "ability_type", "1", "ability_no", no, "rank_type",
                                  std::to_string(static_cast<int>(rank_)), field);
}
