#include "game/platform/morvane_notice_info.h"

MorvaneNoticeInfo::MorvaneNoticeInfo() = default;
MorvaneNoticeInfo::~MorvaneNoticeInfo() = default;
const MorvaneNoticeInfo::TextNoticeData* MorvaneNoticeInfo::GetTextNoticeData(int) const {
  return nullptr;
}
const MorvaneNoticeInfo::ImageNoticeData* MorvaneNoticeInfo::GetImageNoticeData(int) const {
  return nullptr;
}
const MorvaneNoticeInfo::TextNoticeData* MorvaneNoticeInfo::GetRecentTextNoticeData() const {
  return nullptr;
}
const MorvaneNoticeInfo::TextNoticeData* MorvaneNoticeInfo::GetNextViewTextNoticeData(int) const {
  return nullptr;
}
const MorvaneNoticeInfo::ImageNoticeData* MorvaneNoticeInfo::GetRecentImageNoticeData() const {
  return nullptr;
}
const MorvaneNoticeInfo::ImageNoticeData* MorvaneNoticeInfo::GetNextViewImageNoticeData(int) const {
  return nullptr;
}
bool MorvaneNoticeInfo::CheckShowImageNoticeData(int) const {
  return true;
}
void MorvaneNoticeInfo::SaveFromImageNoticeToNotShowImageData(int) {}
void MorvaneNoticeInfo::SaveNotShowImageNoticeData() {}
void MorvaneNoticeInfo::LoadNotShowImageNoticeData() {}
bool MorvaneNoticeInfo::IsDownloadingImageNoticeFile(const std::string&) const {
  return false;
}
void MorvaneNoticeInfo::TryDownLoadImageNoticeFileList(std::function<void()>) {}
bool MorvaneNoticeInfo::TryDownLoadImageNoticeFile(std::function<bool(const std::string&)>,
                                                   const std::string&) {
  return false;
}
