#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "content/tool/product.h"
#include "content/tool/source.h"

namespace content {

// Everything that the sources under content/ describe.
class Catalogue {
 public:
  explicit Catalogue(Sources& sources) : sources_(sources) {}

  void Read();  // collects what is wrong in Problems() and goes on

  const std::vector<Product>& Products() const { return products_; }
  const std::vector<std::string>& Problems() const { return problems_; }
  const std::set<std::string>& Pictures() const { return pictures_; }  // single ones, by path

 private:
  struct TextFile {
    pugi::xml_document document;
    Places places;
  };

  void ReadPictures(const std::filesystem::path& relative);
  void AddPicture(const Source& source, pugi::xml_node element, const std::string& folder,
                  const std::string& place);
  static pugi::xml_node JoinWithNext(pugi::xml_node atlas);
  void AddAtlas(pugi::xml_node element, const std::string& folder, const std::string& place);
  void AddFont(pugi::xml_node element, const std::string& folder, const std::string& place);
  void AddSound(const std::filesystem::path& relative);
  void ReadTables();
  void ReadFiles(const std::filesystem::path& folder);
  void ReadLayout(const std::filesystem::path& relative);
  TextFile& AddText(const std::string& path);
  void AddPreloadLists();
  void AddTextProducts();
  void CheckMentions();   // what a text file names must exist
  void CheckLanguages();  // every text stands in all of them

  void Add(Product product);
  std::string Drawing(pugi::xml_node picture, const std::string& language);
  template <typename Step>
  void Try(const std::string& place, Step step);

  Sources& sources_;
  std::vector<Product> products_;
  std::vector<std::string> problems_;
  std::map<std::string, std::string> makers_;  // file -> place of its description
  std::set<std::string> pictures_;
  std::map<std::string, std::set<std::string>> frames_;  // atlas -> frames
  std::map<std::string, TextFile> texts_;
  std::vector<std::unique_ptr<pugi::xml_document>> pictureFiles_;
};

}  // namespace content
