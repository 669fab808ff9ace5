#include "tools/builder/Content.h"

#include <algorithm>

#include "engine/base/Files.h"
#include "engine/draw/Graphic.h"
#include "tools/builder/Formula.h"
#include "tools/builder/Sounds.h"
#include "tools/builder/Tables.h"

namespace builder {
namespace {

namespace fs = std::filesystem;

constexpr const char* shared = "Common";
constexpr const char* art = "_art";

// Sorted, so that equal content gives equal archives.
std::vector<fs::path> Files(const fs::path& folder, const std::string& ending) {
  std::vector<fs::path> files;
  if (!fs::is_directory(folder)) return files;
  for (const auto& entry : fs::recursive_directory_iterator(folder)) {
    if (entry.is_regular_file() && entry.path().extension() == ending) files.push_back(entry.path());
  }
  std::sort(files.begin(), files.end());
  return files;
}

std::vector<std::string> Features(const fs::path& source) {
  std::vector<std::string> features;
  for (const auto& entry : fs::directory_iterator(source)) {
    if (entry.is_directory()) features.push_back(entry.path().filename().string());
  }
  std::sort(features.begin(), features.end(), [](const std::string& one, const std::string& other) {
    return std::pair(one != shared, one) < std::pair(other != shared, other);
  });
  return features;
}

bool IsAtlas(const std::string& path) { return path.ends_with(".atlas"); }
bool IsPicture(const std::string& path) { return path.ends_with(".png") || path.ends_with(".jpg"); }

// A member of the wrong kind is an error of the file.
template <class Read>
void WithFile(const fs::path& file, const Read& read) {
  try {
    read();
  } catch (const Json::exception& fault) {
    throw ContentError(file.string() + ": " + fault.what());
  }
}

// The assets that the rows of a table name.
void FindAssets(const Json& value, std::set<std::string>& found) {
  if (value.is_object() && value.contains("AtlasPath")) {
    const std::string set = value["AtlasPath"].get<std::string>();
    const std::string name = value.value("SpriteName", "");
    if (!set.empty() && !name.empty()) found.insert(set + (IsAtlas(set) ? ":" : ".atlas:") + name);
  } else if (value.is_structured()) {
    for (const Json& element : value) FindAssets(element, found);
  } else if (value.is_string() && value.get_ref<const std::string&>().starts_with("Assets/")) {
    found.insert(value.get<std::string>());
  }
}

std::string DrawPictures(const PictureBook& book, const std::string& path) {
  const auto drawn = book.Draw(path);
  if (!IsAtlas(path)) {
    const Picture& picture = drawn.begin()->second;
    return engine::PackPng(picture.width, picture.height, picture.pixels);
  }
  std::map<std::string, engine::AtlasPicture> pictures;
  for (const auto& [name, picture] : drawn) {
    const auto& border = picture.border;
    pictures[name] = {picture.width,
                      picture.height,
                      picture.pixels,
                      {static_cast<float>(border.left), static_cast<float>(border.bottom),
                       static_cast<float>(border.right), static_cast<float>(border.top)}};
  }
  return engine::PackAtlas(pictures);
}

}  // namespace

Content::Content(const fs::path& source) {
  packages.push_back({"data", {}});
  for (const std::string& feature : Features(source)) {
    packages.push_back({feature + art, {}});
    packages.push_back({feature, {}});
    ReadFeature(source / feature, feature);
  }
  PackTemplates();
  PackData(source);
  PackPictures();
  PackResources();
  std::erase_if(packages, [](const Package& package) { return package.entries.empty(); });
  missing = pictures.Undescribed();
  for (const auto& [path, user] : users) {
    // Tables leave these endings out.
    const bool exists = entries.count(path) || entries.count(path + ".figure") || entries.count(path + ".atlas");
    if (!exists) missing.push_back(path + ", which " + user + " uses");
  }
}

void Content::ReadFeature(const fs::path& folder, const std::string& feature) {
  if (fs::exists(folder / "pictures.json")) ReadPictures(folder / "pictures.json", feature);
  if (fs::exists(folder / "sounds.json")) ReadSounds(folder / "sounds.json", feature);
  if (const auto lines = engine::ReadFile(folder / "texts.txt")) texts.Add((folder / "texts.txt").string(), *lines);
  for (const fs::path& file : Files(folder / "templates", ".json")) {
    templates.push_back({file.string(), feature, file.stem().string(), ReadJson(file)});
    WithFile(file, [&] { names.Add(templates.back().AssetPath()); });
  }
  for (const fs::path& file : Files(folder / "tables", ".json")) {
    WithFile(file, [&] { FindAssets(ReadJson(file), tableUses); });
  }
  for (const fs::path& file : Files(folder / "figures", ".json")) {
    WithFile(file, [&] { ReadFigures(file, fs::relative(file, folder / "figures"), feature); });
  }
}

void Content::Add(const std::string& package, const std::string& path, Entry entry) {
  Use(path, entry.uses);
  const auto added = entries.emplace(path, std::make_shared<Entry>(std::move(entry)));
  if (!added.second) throw ContentError("two features have an asset \"" + path + "\"");
  const auto place = std::find_if(packages.begin(), packages.end(), [&](auto& one) { return one.name == package; });
  place->entries.insert(*added.first);
}

void Content::AddText(const std::string& package, const std::string& path, const std::string& text,
                      const std::set<std::string>& uses) {
  Add(package, path, {text, [text] { return text; }, uses});
}

// Pictures are drawn in any case, so they can't be missing.
void Content::Use(const std::string& user, const std::set<std::string>& uses) {
  for (const std::string& path : uses) {
    const size_t colon = path.find(':');
    const std::string set = path.substr(0, colon);
    if (colon != std::string::npos) {
      pictures.Want(set, path.substr(colon + 1));
    } else if (IsPicture(path)) {
      pictures.Want(path);
    }
    users.emplace(set, user);
  }
}

void Content::ReadPictures(const std::string& file, const std::string& feature) {
  nlohmann::json described = nlohmann::json::object();
  const Json sets = ReadJson(file);
  for (const auto& [member, pictures] : sets.items()) {
    const bool isPath = member != "colors" && member != "parts";
    const std::string path = isPath ? names.Full(member) : member;
    described[path] = pictures;
    if (!isPath) continue;
    names.Add(path);
    pictureOwners.emplace(path, feature);
  }
  pictures.Add(file, described);
}

void Content::ReadSounds(const std::string& file, const std::string& feature) {
  const Json sounds = ReadJson(file);
  for (const auto& [name, sound] : sounds.items()) {
    const std::string path =
        name.find('/') == std::string::npos ? names.Full("Audio/" + name + ".wav") : names.Full(name);
    names.Add(path);
    const auto make = [file, name = name, description = nlohmann::json(sound)] {
      try {
        return MakeSound(description);
      } catch (const std::exception& fault) {
        throw ContentError(file + ": \"" + name + "\": " + fault.what());
      }
    };
    Add(feature + art, path, {sound.dump(), make, {}});
  }
}

// A file with "each" describes one figure for each round, which its "name" tells apart.
void Content::ReadFigures(const fs::path& file, fs::path name, const std::string& feature) {
  const auto path = [&] { return AssetNames::folder + name.replace_extension(".figure").generic_string(); };
  Json figure = ReadJson(file);
  if (!figure.contains("each")) return ReadFigure(figure, path(), feature);
  const std::string pattern = figure.at("name");
  const std::vector<Json> rounds = Rounds(figure["each"], Json::object());
  figure.erase("each");
  figure.erase("name");
  for (const Json& round : rounds) {
    name.replace_filename(FillInName(pattern, round));
    ReadFigure(FillIn(figure, round), path(), feature);
  }
}

// Skins name their pictures like templates do, and clips other figures by folder and name.
void Content::ReadFigure(Json figure, const std::string& path, const std::string& feature) {
  std::set<std::string> uses;
  const auto write = [&](Json& name, const std::string& full) {
    name = full;
    uses.insert(full);
  };
  const auto writeClips = [&](Json& clips) {
    if (clips.is_string()) write(clips, AssetNames::folder + clips.get<std::string>() + ".figure");
  };
  if (figure.contains("skins")) {
    for (Json& skin : figure["skins"]) {
      for (Json& part : skin) {
        Json& sprite = part.is_object() ? part["sprite"] : part;
        write(sprite, names.Full(sprite.get<std::string>()));
      }
    }
  }
  if (figure.contains("clips")) {
    Json& clips = figure["clips"];
    writeClips(clips);
    if (clips.is_object()) std::for_each(clips.begin(), clips.end(), writeClips);
  }
  names.Add(path);
  AddText(feature, path, figure.dump(), uses);
}

void Content::PackTemplates() {
  const TemplateBook book(templates);
  Json forms = Json::object();
  for (const TemplateFile& file : book.Files()) {
    Json root = book.Expand(file);
    if (file.IsBlock()) continue;
    const std::set<std::string> uses = names.WriteInto(root);
    const std::string path = file.AssetPath();
    if (!path.starts_with("Assets/")) {
      const std::string text = root.dump();
      Use(path, uses);
      resources.entries[path + ".prefab"] = std::make_shared<Entry>(Entry{text, [text] { return text; }, uses});
      continue;
    }
    if (root.contains(file.name)) forms[file.name] = path;
    AddText(file.feature, path, root.dump(), uses);
  }
  AddText("data", "Assets/GameAssets/UIConfig/UIConfig.json", forms.dump());
}

void Content::PackData(const fs::path& source) {
  BuiltTables tables = BuildTables(source);
  if (!tables.errors.empty()) {
    std::string errors;
    for (const std::string& error : tables.errors) errors += (errors.empty() ? "" : "\n") + error;
    throw ContentError(errors);
  }
  AddText("data", "Assets/GameAssets/ConfigDefine/Table.bytes", tables.bytes);
  tableFile = std::move(tables.bytes);
  AddText("data", "Assets/GameAssets/Language/chinese.txt", texts.Joined());
  Use("a table", tableUses);
}

void Content::PackPictures() {
  for (const std::string& path : pictures.Sets()) {
    const auto owner = pictureOwners.find(path);
    const std::string feature = owner == pictureOwners.end() ? shared : owner->second;
    Add(feature + art, path, {pictures.Fingerprint(path), [this, path] { return DrawPictures(pictures, path); }, {}});
  }
}

// They are there before the archives of the features, so they bring along what they use.
void Content::PackResources() {
  std::vector<std::shared_ptr<Entry>> open;
  for (const auto& [path, entry] : resources.entries) open.push_back(entry);
  while (!open.empty()) {
    const std::shared_ptr<Entry> entry = open.back();
    open.pop_back();
    for (const std::string& used : entry->uses) {
      const auto found = entries.find(used.substr(0, used.find(':')));
      if (found != entries.end() && resources.entries.insert(*found).second) open.push_back(found->second);
    }
  }
}

}  // namespace builder
