#pragma once

#include <string>

#include "engine/base/object.h"
#include "host/options.h"

namespace host {

// Leads the player where a run was asked to begin: greets a collector before he comes home, opens a page and
// presses a button there, also where no way leads.
class Guide : public engine::Object {
 public:
  explicit Guide(const Options& options);
  void Begin();  // when the game runs

 private:
  void LookAround(float);
  void OpenPage();
  void PressButton();

  bool greets_;
  std::string page_, button_;  // empty when done
  bool isOpened_ = false;
};

}  // namespace host
