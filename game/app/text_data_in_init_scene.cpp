/*
 * Keeps one parsed XML document for the whole program between Init and Uninit and answers lookups
 * from it. Before Init, after Uninit, or when loading left the document empty, a lookup gives a
 * single blank.
 */
#include "game/app/text_data_in_init_scene.h"

#include <memory>

#include "engine/base/director.h"
#include "engine/storage/resource_config.h"
#include "game/app/util_file.h"
#include "game/app/util_text.h"

namespace {

std::unique_ptr<pugi::xml_document> document;

}  // namespace

void TextDataInInitScene::Init() {
  document = std::make_unique<pugi::xml_document>();
  Util::LoadXmlDoc("text_in_init_scene.xml", *document);
}

void TextDataInInitScene::Uninit() {
  document.reset();
}

std::string TextDataInInitScene::GetCaption(const std::string& id, bool lineBreaks) {
  if (!document || !document->document_element()) return " ";
  const std::string& language = engine::Director::Get().GetResourceConfigData().GetLanguageId();
  pugi::xml_node texts = document->child("root").find_child_by_attribute("text_data", "id", id.c_str());
  std::string text = texts.child(("content_" + language).c_str()).text().get();
  // In pugixml a missing row or language node reads as empty text, so an unknown id comes here too
  // and ends as an empty string.
  if (text.empty()) text = texts.child("content_eng").text().get();
  Util::ReplaceString(text, "//", lineBreaks ? "\n" : " ");
  return text;
}
