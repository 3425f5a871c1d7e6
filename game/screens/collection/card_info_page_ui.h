#pragma once

#include <array>
#include <string>

#include "engine/draw/label.h"
#include "game/data/data_records.h"
#include "game/ui/base_ui.h"
#include "game/ui/zoom_button.h"

class UserData;

// All about one spirit: its picture, its story, how strong it is and what each grade brings. It may be the
// player's own, one that he has never met, or a friend's. As a preview only the picture counts, and any tap
// closes it.
class CardInfoPageUi : public BaseUi {
 public:
  CardInfoPageUi() : BaseUi(UiId::kCardInfoPageUi) {}
  void Show() override;
  void Hide() override;

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;

  void OnShowOwnCard(CardInfoViewType view, const std::string& cardId, CardGrade grade, int experience,
                     UiCommandType returnCommand, bool preview);
  void OnShowOtherPlayerCard(const std::string& userId, const std::string& cardId, CardGrade grade,
                             int experience, UiCommandType returnCommand, bool preview);
  void OnCrystalUsed();

  // -- What the page shows
  void ShowCardInfo();
  void SetCardData();
  void ShowLevel(const CardData* card);
  void ShowElements(CardType type);
  void SetCardGrade();
  void ShowGradeButtons(const CardData* owned);
  void FillSubEffectContents();
  void SetBG();
  void HideUnused();

  bool IsOwnView() const { return card_.kind == CardInfoData::kOwn; }
  const UserData& GetOwner() const;
  const CardData* FindOwnCard() const;
  std::string GetField(const std::string& field) const;

  void SetInfoState(bool detail);
  void ToggleInfoState();
  void ShowDetailInfoBtnSelector() { SetInfoState(true); }
  void ShowImageInfoBtnSelector() { SetInfoState(false); }
  void SelectGrade(CardGrade grade);
  void CardInfoReinforcementBtnSelector();
  void MagicStoneInfoBtnSelector();
  void ExitBtnSelector();
  void BgButtonSelector();

  struct GradeBtn {
    Ref<engine::ControlButton> button;
    Ref<engine::Node> image, disabledImage, background, equipMark;
  };
  struct SubEffectGroup {
    Ref<engine::Node> background, mark, lock, todayMark;
    Ref<engine::TextLabel> label;
  };

  CardInfoData card_;
  bool isBlocked_ = true;  // the page is gone or going: its way back leads nowhere

  Ref<ZoomControlButtonUi> exit_, showImage_, showDetail_, reinforcement_, magicStoneInfo_;
  Ref<engine::TextLabel> name_, description_, notOwned_, experience_, copies_, cost_;
  Ref<engine::BitmapLabel> level_, strength_;
  Ref<engine::Sprite> picture_, frame_, detailGround_, experienceBar_, difficulty_;
  std::array<Ref<engine::Sprite>, 2> elementMarks_;
  std::array<Ref<engine::Node>, 2> notOwnedCovers_;
  std::array<Ref<engine::Sprite>, kMaxCardGrade - 1> stars_;
  Ref<engine::Node> star6_, magicStone_;
  std::array<GradeBtn, kMaxCardGrade> gradeButtons_;
  std::array<SubEffectGroup, kMaxCardGrade> subEffects_;
};
