/*
 * Reads the content folder and turns it into products: the files each one makes, a function that
 * gives its recipe as text and a function that writes the files. Read collects and checks, while
 * drawing, playing and writing wait in those functions. XML texts are gathered in texts_ first,
 * because tables and split files come in pieces, and become products when the last piece is in.
 * For pictures and atlases the recipe function also fills what the writing function uses, so it
 * must run first. Mistakes go to problems_, so one run can report many.
 */
#include "content/tool/catalogue.h"

#include <algorithm>
#include <cstring>
#include <fstream>
#include <sstream>

#include "content/tool/atlas.h"
#include "content/tool/bitmap_font.h"
#include "content/tool/drawing.h"
#include "content/tool/joined_file.h"
#include "content/tool/languages.h"
#include "content/tool/layout_check.h"
#include "content/tool/mentions.h"
#include "content/tool/preload_lists.h"
#include "content/tool/problem.h"
#include "content/tool/sound.h"
#include "content/tool/sound_file.h"

namespace content {
namespace {

namespace fs = std::filesystem;

std::string ToText(const pugi::xml_node& document) {
  std::ostringstream out;
  document.print(out, "", pugi::format_raw | pugi::format_no_declaration);
  return out.str();
}

// The paths are relative to the root. They are sorted because the file system promises no order,
// and the pieces of a table or file are joined in this one. Files whose names start with a dot are
// left out, and a missing folder counts as empty.
std::vector<fs::path> FilesBelow(const fs::path& root, const fs::path& folder,
                                 const std::string& extension = "") {
  std::vector<fs::path> files;
  if (!fs::exists(root / folder)) return files;
  for (const auto& entry : fs::recursive_directory_iterator(root / folder)) {
    const bool wanted = extension.empty() || entry.path().extension() == extension;
    if (entry.is_regular_file() && wanted && entry.path().filename().string()[0] != '.') {
      files.push_back(fs::relative(entry.path(), root));
    }
  }
  std::sort(files.begin(), files.end());
  return files;
}

// "a/kor/b.png" for another language: "a/eng/b.png".
std::string InLanguage(std::string path, const engine::Language& language) {
  for (const engine::Language& known : engine::kLanguages) {
    const std::string folder = std::string("/") + known.folder + "/";
    const size_t place = path.find(folder);
    // The 2 are the slashes, which stay. A path without a language's folder between two slashes
    // comes back unchanged, and AddPicture relies on that.
    if (place != std::string::npos) return path.replace(place + 1, folder.size() - 2, language.folder);
  }
  return path;
}

void WriteText(const fs::path& path, const std::string& text) {
  std::ofstream out(path, std::ios::binary);
  if (!(out << text).flush()) throw Problem(path, 0, "can't be written");
}

}  // namespace

// Runs one step of the reading and turns a Problem into an entry of problems_, so that the reading
// goes on with the next step. What the step had added before it threw stays. Other exceptions pass
// through.
template <typename Step>
void Catalogue::Try(const std::string& place, Step step) {
  try {
    step();
  } catch (const Problem& problem) {
    // A message that begins with content/ names its place already, so it gets no second one.
    const std::string what = problem.what();
    problems_.push_back(what.starts_with("content/") ? what : place + ": " + what);
  }
}

// The order counts. Preload lists are found in the texts of the tables, files and layouts, so
// these come first. AddTextProducts then takes each text as it stands, so a change to a text after
// that would not reach its product.
void Catalogue::Read() {
  const fs::path& root = sources_.Root();
  for (const fs::path& file : FilesBelow(root, "pictures", ".xml")) {
    Try("content" / file, [&] { ReadPictures(file); });
  }
  for (const fs::path& file : FilesBelow(root, "sounds", ".txt"))
    Try("content" / file, [&] { AddSound(file); });
  ReadTables();
  ReadFiles("files");
  for (const fs::path& file : FilesBelow(root, "layouts", ".ccbi"))
    Try("content" / file, [&] { ReadLayout(file); });
  AddPreloadLists();
  AddTextProducts();
  CheckLanguages();
}

// A file may have only one maker. On a clash the product isn't added, and the message names both
// places.
void Catalogue::Add(Product product) {
  for (const std::string& file : product.files) {
    auto [maker, isNew] = makers_.emplace(file, product.place);
    if (!isNew) throw Problem(product.place + ": " + file + " is made already at " + maker->second);
  }
  products_.push_back(std::move(product));
}

// Rows that come one after the other can share an atlas: <each rows="..."><atlas file="{atlas}.plist">
pugi::xml_node Catalogue::JoinWithNext(pugi::xml_node atlas) {
  const auto goesOn = [file = std::string(atlas.attribute("file").value())](pugi::xml_node next) {
    return std::strcmp(next.name(), "atlas") == 0 && file == next.attribute("file").value();
  };
  // The pictures are copied before their atlas is removed, since its nodes go with it. The loop in
  // ReadPictures moves on only after this returns, so it doesn't meet the removed ones.
  while (const pugi::xml_node next = atlas.next_sibling()) {
    if (!goesOn(next)) break;
    for (auto picture : next.children()) atlas.append_copy(picture);
    atlas.parent().remove_child(next);
  }
  return atlas;
}

void Catalogue::ReadPictures(const fs::path& relative) {
  const Source& source = sources_.Get(relative);
  // The products' functions keep nodes of this document and run later than this method, so
  // pictureFiles_ has to keep it alive.
  auto& document = *pictureFiles_.emplace_back(std::make_unique<pugi::xml_document>());
  Places places;
  Scope scope(&sources_.Palette());
  sources_.ExpandFile(source, document, scope, &places);
  // The lambda is handed to itself as self, because it can't call itself by name. Each element has
  // a Try of its own, so a mistake in one doesn't keep its neighbours from being read.
  auto read = [&](auto& self, pugi::xml_node parent, const std::string& folder) -> void {
    for (auto element : parent.children()) {
      const std::string name = element.name(), place = places[element.internal_object()];
      Try(place, [&] {
        if (name == "folder")
          self(self, element, folder + element.attribute("path").value() + "/");
        else if (name == "picture")
          AddPicture(source, element, folder, place);
        else if (name == "atlas")
          AddAtlas(JoinWithNext(element), folder, place);
        else if (name == "font")
          AddFont(element, folder, place);
        else
          throw Problem("<" + name + "> is no <folder>, <picture>, <atlas> or <font>");
      });
    }
  };
  read(read, document.document_element(), "");
}

// The picture's template with its attributes filled in.
std::string Catalogue::Drawing(pugi::xml_node picture, const std::string& language) {
  Scope scope(&sources_.Palette());
  for (auto attribute : picture.attributes()) scope.Set(attribute.name(), attribute.value());
  scope.Set("lang", language);
  std::string kind;
  // The part of the attribute's name that all languages share. With kind 2 and the language kor,
  // the words of kor2 go into text2; if that attribute is missing or empty, the first language's
  // words are used.
  for (auto english : picture.attributes()) {
    if (!IsTextIn(engine::kLanguages[0], english.name(), kind)) continue;
    auto text = picture.attribute((language + kind).c_str());
    scope.Set("text" + kind, (*text.value() != '\0' ? text : english).value());
  }
  pugi::xml_document drawing;
  const std::string art = picture.attribute("art").value();
  if (art.empty()) throw Problem("a picture needs art=\"...\", a drawing in content/art");
  sources_.ExpandFile(sources_.Get("art/" + art + ".svg"), drawing, scope);
  return ToText(drawing);
}

void Catalogue::AddPicture(const Source&, pugi::xml_node element, const std::string& folder,
                           const std::string& place) {
  const std::string path = folder + element.attribute("file").value();
  std::string before;
  for (const engine::Language& each : engine::kLanguages) {
    // With the path a/kor/b.png each language gets a file and a product of its own. With a/b.png
    // the second round finds the same name again and ends the loop.
    const std::string file = InLanguage(path, each);
    if (file == before) break;  // it has no words, so one is enough
    before = file;
    const std::string language = element.attribute("lang").as_string(each.folder);
    // Shared by the two functions below: the recipe is the finished drawing itself, and the writer
    // paints the text that the recipe function left here.
    auto svg = std::make_shared<std::string>();
    Add({place,
         {file},
         [this, element, language, svg] { return *svg = Drawing(element, language); },
         [svg, file](const fs::path& out) { WritePicture(DrawSvg(*svg).get(), out / file); }});
    pictures_.insert(file);
  }
}

void Catalogue::AddAtlas(pugi::xml_node element, const std::string& folder, const std::string& place) {
  const std::string list = folder + element.attribute("file").value();
  const std::string picture = fs::path(list).replace_extension(".png");
  auto frames = std::make_shared<std::vector<std::pair<std::string, std::string>>>();  // name, drawing
  for (auto child : element.children("picture")) {
    const std::string name = child.attribute("file").value();
    if (!frames_[list].insert(name).second) throw Problem(list + " has two frames '" + name + "'");
  }
  Add({place,
       {list, picture},
       [this, element, frames] {
         std::string recipe;
         for (auto child : element.children("picture")) {
           // Appends to the shared list, so this function is to run once, before the writer. The
           // name goes into the recipe too, so renaming a frame changes it. There is one sheet for
           // all languages, drawn with the words for eng.
           frames->emplace_back(child.attribute("file").value(), Drawing(child, "eng"));
           recipe += frames->back().first + "\n" + frames->back().second + "\n";
         }
         return recipe;
       },
       [frames, list](const fs::path& out) {
         std::vector<AtlasFrame> drawn;
         for (const auto& [name, svg] : *frames) drawn.push_back({name, DrawSvg(svg)});
         WriteAtlas(out / list, std::move(drawn));
       }});
}

void Catalogue::AddFont(pugi::xml_node element, const std::string& folder, const std::string& place) {
  const std::string file = folder + element.attribute("file").value();
  BitmapFont font;
  font.family = element.attribute("family").as_string("NanumSquareRound");
  font.style = element.attribute("style").as_string("Bold");
  if (!file.ends_with(".fnt")) {  // a font as it is installed
    // The recipe is the path of the installed font, and the product is a link to it.
    // create_symlink fails where something exists already, so an old link is removed first; having
    // none to remove is no error.
    Add({place,
         {file},
         [font] { return FindFont(font.family, font.style).string(); },
         [font, file](const fs::path& out) {
           fs::remove(out / file);
           fs::create_symlink(FindFont(font.family, font.style), out / file);
         }});
    return;
  }
  font.size = element.attribute("size").as_double(32);
  font.top = element.attribute("top").as_string("#ffffff");
  font.bottom = element.attribute("bottom").as_string(font.top.c_str());
  font.outline = element.attribute("outline").as_string("#27335c");
  font.outlineWidth = element.attribute("outline-width").as_double(4);
  font.characters = element.attribute("characters").value();
  Add({place,
       {file, fs::path(file).replace_extension(".png")},
       [element] { return ToText(element); },
       [font, file](const fs::path& out) { WriteBitmapFont(out / file, font); }});
}

// Music is long and therefore compressed; effects must start at once.
void Catalogue::AddSound(const fs::path& relative) {
  const bool isMusic = relative.parent_path().filename() == "BGM";
  const std::string score = ReadTextFile(sources_.Root() / relative);
  // The same score sounds different when an instrument is built anew.
  std::string recipe = score;
  for (const fs::path& tool : FilesBelow(sources_.Root(), "tool", ".cpp")) {
    if (tool.filename().string().starts_with("sound")) recipe += ReadTextFile(sources_.Root() / tool);
  }
  // One score can give several sounds, each with its own suffix and pitch. A copy of
  // sounds/BGM/x.txt with the suffix _2 becomes Sound/BGM/x_2.ogg.
  for (const Copy& copy : GetCopies(score)) {
    const std::string name = relative.stem().string() + copy.suffix + (isMusic ? ".ogg" : ".wav");
    const fs::path file = "Sound" / relative.parent_path().lexically_relative("sounds") / name;
    const fs::path place = "content" / relative;
    Add({place,
         {file},
         [recipe] { return recipe; },
         [score, copy, file, place, isMusic](const fs::path& out) {
           const Sound sound = PlayScore(score, place, isMusic ? "music" : "button", copy.semitones);
           isMusic ? WriteOgg(sound, out / file) : WriteWav(sound, out / file);
         }});
  }
}

// Makes an empty text the first time a path is asked for and gives the same one afterwards, which
// is how several pieces come to share a document.
Catalogue::TextFile& Catalogue::AddText(const std::string& path) {
  return texts_[path];
}

void Catalogue::ReadTables() {
  std::set<std::string> tables;
  for (const fs::path& piece : FilesBelow(sources_.Root(), "tables", ".xml")) {
    const std::string table = piece.parent_path().filename();
    // Noted before the piece is read, so a table with a faulty piece is still finished and listed.
    tables.insert(table);
    Try("content" / piece, [&] {
      TextFile& file = AddText("GameRes/Db/" + table + ".xml");
      if (!file.document.first_child()) file.document.append_child("root");
      pugi::xml_document part;
      Scope scope(&sources_.Palette());
      sources_.ExpandFile(sources_.Get(piece), part, scope, &file.places);
      // The whole piece is checked before AddRows, so a piece with one wrong row adds none.
      for (auto row : part.document_element().children()) {
        if (row.name() != table) {
          throw Problem(file.places[row.internal_object()] + ": the rows of this table are called <" + table +
                        ">");
        }
      }
      AddRows(file.document.document_element(), part.document_element(), file.places);
    });
  }
  pugi::xml_node names = AddText("GameRes/Db/db_list.xml").document.append_child("root");
  // By now the pieces of all tables are in, so each table can be finished as a whole. The set
  // gives db_list.xml each name once, in sorted order.
  for (const std::string& table : tables) {
    const TextFile& file = AddText("GameRes/Db/" + table + ".xml");
    Try("content/tables/" + table, [&] { FinishTable(file.document.document_element(), file.places); });
    names.append_child("table_name").text().set(table.c_str());
  }
}

// A folder with a file's name holds that file in pieces.
void Catalogue::ReadFiles(const fs::path& folder) {
  for (const fs::path& source : FilesBelow(sources_.Root(), folder)) {
    Try("content" / source, [&] {
      const fs::path inner = source.lexically_relative(folder);
      // files/a/b.xml/c.xml is a piece of a/b.xml, while a plain file files/a/b.xml takes the same
      // way as a single piece.
      const bool piece = source.parent_path().extension() == ".xml";
      const std::string path = piece ? inner.parent_path() : inner;
      if (source.extension() != ".xml") {
        auto text = std::make_shared<std::string>();
        const fs::path from = sources_.Root() / source;
        Add({"content" / source,
             {path},
             [text, from] { return *text = ReadTextFile(from); },
             [text, path](const fs::path& out) { WriteText(out / path, *text); }});
        return;
      }
      TextFile& file = AddText(path);
      pugi::xml_document part;
      Scope scope(&sources_.Palette());
      sources_.ExpandFile(sources_.Get(source), part, scope, &file.places);
      if (!file.document.first_child()) file.document.append_child(part.document_element().name());
      JoinPiece(file.document.document_element(), part.document_element(), file.places);
    });
  }
}

// A layout below a folder "both" is written for wide and for tall windows; {shape} is the folder's name
// there. One called "{id}.ccbi" has the root <each rows="...">: each row makes a layout of its own.
void Catalogue::ReadLayout(const fs::path& relative) {
  const Source& source = sources_.Get(relative);
  const std::string path = relative.lexically_relative("layouts");
  const size_t both = path.find("/both/");
  // A layout below a folder both goes through both rounds: a/both/b.ccbi gives a/1_5/b.ccbi and
  // a/1_67/b.ccbi. Any other is made in one round only: the second, with tall set to 1, if its
  // path has a folder 1_67, and otherwise the first.
  for (const char* shape : {"1_5", "1_67"}) {
    const bool tall = std::strcmp(shape, "1_67") == 0;
    std::string made = path;
    if (both != std::string::npos)
      made.replace(both + 1, 4, shape);
    else if ((path.find("/1_67/") != std::string::npos) != tall)
      continue;
    Scope scope(&sources_.Palette());
    scope.Set("shape", shape);
    scope.Set("tall", tall ? "1" : "0");
    // Layouts aren't joined like the pieces of tables and files, so a name that is taken is a
    // mistake, also when a text from ReadFiles took it.
    auto add = [&](const std::string& name) -> TextFile& {
      if (texts_.contains(name)) throw Problem("the layout " + name + " is written twice");
      return AddText(name);
    };
    if (made.find('{') == std::string::npos) {
      TextFile& file = add(made);
      sources_.ExpandFile(source, file.document, scope, &file.places);
      continue;
    }
    // The file's name is filled in from the row as well, so two rows that give the same name are
    // refused by add.
    sources_.ForEachRow(source.Root().attribute("rows").value(), scope, [&](Scope& row) {
      TextFile& file = add(FillIn(made, row));
      sources_.ExpandChildren(source, source.Root(), file.document, row, &file.places);
    });
  }
}

void Catalogue::AddPreloadLists() {
  // Collected before the loop below adds its lists, so FindPreloads sees only the texts that were
  // there before.
  std::map<std::string, pugi::xml_node> files;
  for (const auto& [path, file] : texts_) files[path] = file.document.document_element();
  for (const auto& [list, entries] : FindPreloads(files)) {
    pugi::xml_document& document = AddText("GameRes/" + list + ".xml").document;
    if (!document.first_child()) document.append_child("root").append_child("list");
    for (const auto& [file, categories] : entries) {
      pugi::xml_node entry = document.document_element().first_child().append_child("entry");
      std::string names;
      for (const std::string& category : categories) names += (names.empty() ? "" : ",") + category;
      entry.append_attribute("category") = names.c_str();
      entry.append_attribute("file") = file.c_str();
    }
  }
}

void Catalogue::AddTextProducts() {
  for (auto& [path, file] : texts_) {
    Try(path, [&, &path = path, &file = file] {
      auto text = std::make_shared<std::string>();
      std::ostringstream out;
      file.document.save(out, " ");
      *text = out.str();
      // A layout with mistakes still becomes a product; they are only reported.
      if (path.ends_with(".ccbi")) {
        for (const std::string& mistake : CheckLayout(*text, file.document, file.places))
          problems_.push_back(mistake);
      }
      Add({"content",
           {path},
           [text] { return *text; },
           [text, path](const fs::path& folder) { WriteText(folder / path, *text); }});
    });
  }
  CheckMentions();
}

// Goes over the sources, not the products, so a drawing in art is checked even if no picture uses
// it.
void Catalogue::CheckLanguages() {
  for (const char* extension : {".xml", ".svg", ".ccbi"}) {
    for (const fs::path& file : FilesBelow(sources_.Root(), "", extension)) {
      Try("content" / file, [&] {
        for (std::string& text : FindMissingTexts(sources_.Get(file))) problems_.push_back(std::move(text));
      });
    }
  }
}

void Catalogue::CheckMentions() {
  KnownNames known;
  for (const auto& [file, maker] : makers_) known.files.insert(file);
  for (const auto& [list, frames] : frames_) {
    for (const std::string& frame : frames) known.frames.insert(list + "#" + frame);
  }
  // Asking for a missing table creates an empty text, which gives no names. The text products are
  // made by now, so no file comes of it.
  auto ids = [&](const char* table, std::set<std::string>& names) {
    for (auto row : texts_["GameRes/Db/" + std::string(table) + ".xml"].document.document_element()) {
      names.insert(row.attribute("id").value());
    }
  };
  ids("caption", known.captions);
  ids("audio_effect", known.sounds);
  // Names are gathered from all texts before the first one is checked, because a text can mention
  // what a later one defines.
  for (const auto& [path, file] : texts_) {
    const pugi::xml_node root = file.document.document_element();
    for (auto entity : root.child("entity_template_list"))
      known.templates.insert(entity.attribute("id").value());
    for (auto look : root.child("visualizer_list")) known.looks.insert(look.attribute("id").value());
    for (auto group : root.children("drop_item_gruop"))
      known.dropGroups.insert(group.attribute("id").value());
  }
  for (const auto& [path, file] : texts_) {
    for (std::string& problem : FindUnknownNames(path, file.document, file.places, known)) {
      problems_.push_back(std::move(problem));
    }
  }
}

}  // namespace content
