#include "tools/builder/Pictures.h"

#include <algorithm>
#include <atomic>
#include <exception>
#include <numbers>
#include <set>
#include <stdexcept>
#include <thread>

#include "tools/builder/Drawing.h"
#include "tools/builder/Formula.h"

namespace builder {
namespace {

const std::set<std::string> layerMembers{"shape",   "glyph",  "text",  "layers",  "use",     "each",     "if",
                                         "pos",     "size",   "inset", "fill",    "round",   "points",   "inner",
                                         "count",   "smooth", "width", "bold",    "letters", "rotation", "flip",
                                         "opacity", "inside", "gray",  "outline", "shadow"};

Vector2 Pair(const Json& value) { return {value.at(0).get<float>(), value.at(1).get<float>()}; }

// What the layers of one picture share.
class Painter {
 public:
  Painter(const Json& colors, const Json& parts) : colors(colors), parts(parts) {}

  // Draws all layers into a rectangle in the middle of the canvas.
  void Layers(Canvas& canvas, Vector2 size, const Json& layers, const Json& variables) const {
    Json all = variables;
    all["w"] = size.x;
    all["h"] = size.y;
    for (size_t i = 0; i < layers.size(); ++i) {
      try {
        for (const Json& round : layers[i].contains("each") ? Rounds(layers[i]["each"], all) : std::vector{all}) {
          Layer(canvas, size, layers[i], round);
        }
      } catch (const std::exception& fault) {
        throw std::runtime_error("layer " + std::to_string(i + 1) + ": " + fault.what());
      }
    }
  }

 private:
  void Layer(Canvas& canvas, Vector2 frame, const Json& written, const Json& variables) const {
    Json layer = Json::object();
    for (const auto& [name, value] : written.items()) {
      if (name != "layers" && name != "each") layer[name] = FillIn(value, variables);
    }
    if (!layer.contains("use")) {
      for (const auto& [name, value] : written.items()) {
        if (!layerMembers.count(name)) throw std::runtime_error("\"" + name + "\" means nothing here");
      }
    }
    if (layer.value("if", 1.0f) <= 0 || layer.value("glyph", Json()) == "" || layer.value("text", Json()) == "") return;

    const float inset = 2 * layer.value("inset", 0.0f);
    const Vector2 size = layer.contains("size") ? Pair(layer["size"]) : frame - Vector2{inset, inset};
    Stamp stamp = Placed(layer, size);
    const float reach = stamp.outline + stamp.blur;
    const bool needsDistance = stamp.outline > 0 || stamp.shadowColor.a > 0;
    if (layer.contains("shape")) {
      stamp.distance = Shape(layer, size);
      // Lines are wider than the way they follow, and smooth curves swing out at their bends.
      if (layer["shape"] == "line") stamp.half += Vector2{1, 1} * (layer.value("width", 4.0f) / 2);
      if (layer.value("smooth", false)) stamp.half += size * 0.1f;
      if (layer.contains("fill")) {
        stamp.paint = [fill = Fill(layer["fill"], size), distance = stamp.distance](Vector2 p) {
          const float covered = Coverage(distance(p));
          const Color color = covered > 0 ? fill(p) : Color{0, 0, 0, 0};
          return Color{color.r * covered, color.g * covered, color.b * covered, color.a * covered};
        };
      }
    } else {
      const auto content = std::make_shared<Canvas>(Content(layer, written, size, variables));
      if (layer.value("gray", false)) Fade(*content);
      stamp.half = Vector2{content->width / 2.0f, content->height / 2.0f};
      if (stamp.rotation == 0) stamp.position = OnPixels(stamp.position, canvas, *content);
      if (needsDistance) stamp.distance = Around(*content, reach);
      const bool colored = layer.contains("fill") || layer.contains("text");
      stamp.paint = [content,
                     fill = colored ? Fill(layer.value("fill", Json("ink")), stamp.half * 2) : nullptr](Vector2 p) {
        const Color pixel = content->Sample(p.x + content->width / 2.0f, content->height / 2.0f - p.y);
        if (!fill || pixel.a <= 0) return pixel;
        const Color color = fill(p);
        return Color{color.r * pixel.a, color.g * pixel.a, color.b * pixel.a, color.a * pixel.a};
      };
    }
    Draw(canvas, stamp);
  }

  Stamp Placed(const Json& layer, Vector2 size) const {
    Stamp stamp;
    stamp.half = size * 0.5f;
    if (layer.contains("pos")) stamp.position = Pair(layer["pos"]);
    stamp.rotation = layer.value("rotation", 0.0f);
    stamp.flip = layer.value("flip", false);
    stamp.opacity = layer.value("opacity", 1.0f);
    stamp.inside = layer.value("inside", false);
    if (layer.contains("outline")) {
      stamp.outline = layer["outline"].at(0);
      stamp.outlineColor = ColorOf(layer["outline"].at(1));
    }
    if (layer.contains("shadow")) {
      const Json& shadow = layer["shadow"];
      stamp.shadow = Pair(shadow);
      stamp.blur = shadow.at(2);
      stamp.shadowColor = ColorOf(shadow.at(3));
    }
    return stamp;
  }

  // The nearest place where the pixels of both lie upon each other, so that nothing is blurred.
  static Vector2 OnPixels(Vector2 position, const Canvas& canvas, const Canvas& content) {
    const Vector2 shift{(canvas.width - content.width) / 2.0f, (canvas.height - content.height) / 2.0f};
    return Vector2{std::round(position.x + shift.x), std::round(position.y + shift.y)} - shift;
  }

  // Everything but shapes comes as pixels.
  Canvas Content(const Json& layer, const Json& written, Vector2 size, const Json& variables) const {
    if (layer.contains("glyph")) return Glyph(layer["glyph"], size);
    if (layer.contains("text")) {
      return Letters(layer["text"], layer.value("letters", 28), layer.value("bold", true), size.x);
    }
    // Room for what sticks out of the frame.
    const float edge = std::ceil(std::max(size.x, size.y) * 0.15f) + 8;
    Canvas group(static_cast<int>(std::ceil(size.x + 2 * edge)), static_cast<int>(std::ceil(size.y + 2 * edge)));
    if (layer.contains("use")) {
      const std::string name = layer["use"];
      const auto part = parts.find(name);
      if (part == parts.end()) throw std::runtime_error("no part is called \"" + name + "\"");
      Json own = *part;
      own.erase("layers");
      for (const auto& [member, value] : layer.items()) {
        if (own.contains(member)) {
          own[member] = value;
        } else if (!layerMembers.count(member)) {
          throw std::runtime_error("the part \"" + name + "\" has no \"" + member + "\"");
        }
      }
      try {
        Layers(group, size, part->at("layers"), own);
      } catch (const std::exception& fault) {
        throw std::runtime_error("part \"" + name + "\": " + fault.what());
      }
    } else if (written.contains("layers")) {
      Layers(group, size, written["layers"], variables);
    } else {
      throw std::runtime_error("it is neither shape, glyph, text, layers nor use");
    }
    return group;
  }

  static void Fade(Canvas& canvas) {
    for (Color& pixel : canvas.pixels) {
      const float light = 0.3f * pixel.r + 0.59f * pixel.g + 0.11f * pixel.b;
      pixel = {light, light, light, pixel.a};
    }
  }

  static Distance Shape(const Json& layer, Vector2 size) {
    const std::string shape = layer["shape"];
    const Vector2 half = size * 0.5f;
    const Json round = layer.value("round", Json(0.0f));
    if (shape == "box") {
      if (round.is_array()) return Box(half, round.at(0), round.at(1), round.at(2), round.at(3));
      return Box(half, round, round, round, round);
    }
    if (shape == "ellipse") return Ellipse(half);
    std::vector<Vector2> points = Points(shape, layer);
    const bool smooth = layer.value("smooth", false);
    if (shape == "line") {
      const float width = layer.value("width", 4.0f);
      for (Vector2& point : points) point = point * half;
      return Line(smooth ? Smooth(points, false) : points, width, false);
    }
    // Corners are rounded by drawing a smaller form with a wide edge.
    const float edge = round;
    for (Vector2& point : points) point = point * (half - Vector2{edge, edge});
    const Distance sharp = Polygon(smooth ? Smooth(points, true) : std::move(points));
    if (edge <= 0) return sharp;
    return [sharp, edge](Vector2 p) { return sharp(p) - edge; };
  }

  // From corner to corner of the layer's rectangle, -1 to 1.
  static std::vector<Vector2> Points(const std::string& shape, const Json& layer) {
    constexpr float turn = 2 * std::numbers::pi_v<float>;
    std::vector<Vector2> points;
    if (shape == "polygon" || shape == "line") {
      for (const Json& point : layer.at("points")) points.push_back(Pair(point));
    } else if (shape == "triangle") {
      points = {{-1, -1}, {0, 1}, {1, -1}};
    } else if (shape == "star") {
      const int tips = layer.value("count", 5);
      const float inner = layer.value("inner", 0.5f);
      for (int i = 0; i < 2 * tips; ++i) {
        const float angle = turn * i / (2 * tips), far = i % 2 ? inner : 1;
        points.push_back({std::sin(angle) * far, std::cos(angle) * far});
      }
    } else if (shape == "heart") {
      for (int i = 0; i < 48; ++i) {
        const float t = turn * i / 48, s = std::sin(t);
        const float high = 13 * std::cos(t) - 5 * std::cos(2 * t) - 2 * std::cos(3 * t) - std::cos(4 * t);
        points.push_back({s * s * s, (high + 2.6f) / 14.5f});
      }
    } else if (shape == "rays") {
      const int count = layer.value("count", 12);
      for (int i = 0; i < count; ++i) {
        const float from = turn * i / count, to = turn * (i + 0.5f) / count;
        points.insert(points.end(), {{0, 0}, {std::sin(from), std::cos(from)}, {std::sin(to), std::cos(to)}});
      }
    } else if (shape == "wave") {
      const float count = layer.value("count", 3.0f), depth = layer.value("inner", 0.5f);
      points = {{1, -1}, {-1, -1}};
      for (int i = 0; i <= 48; ++i) {
        points.push_back({i / 24.0f - 1, 1 - depth * (1 - std::cos(turn * count * i / 48))});
      }
    } else {
      throw std::runtime_error("no shape is called \"" + shape + "\"");
    }
    return points;
  }

  // One colour, a list from top to bottom, or {"colors": […], "angle", "radial", "stripes"}; multiplied with its
  // opacity.
  std::function<Color(Vector2)> Fill(const Json& fill, Vector2 size) const {
    std::vector<Color> list;
    const Json& names = fill.is_object() ? fill.at("colors") : fill;
    if (names.is_array()) {
      for (const Json& name : names) list.push_back(Premultiplied(ColorOf(name)));
    } else {
      list.push_back(Premultiplied(ColorOf(names)));
    }
    if (list.size() == 1) return [color = list[0]](Vector2) { return color; };
    const Json options = fill.is_object() ? fill : Json::object();
    const bool radial = options.value("radial", false);
    const int stripes = options.value("stripes", 0);
    const float angle = options.value("angle", 0.0f) * std::numbers::pi_v<float> / 180;
    const Vector2 along{std::sin(angle), -std::cos(angle)};
    const float length = std::abs(along.x) * size.x + std::abs(along.y) * size.y;
    return [=](Vector2 p) {
      const float place = radial ? Vector2{2 * p.x / size.x, 2 * p.y / size.y}.Length()
                                 : 0.5f + (p.x * along.x + p.y * along.y) / length;
      const float t = std::clamp(place, 0.0f, 1.0f);
      if (stripes > 0) return list[static_cast<size_t>(t * stripes) % list.size()];
      const float step = t * (list.size() - 1);
      const size_t index = std::min(static_cast<size_t>(step), list.size() - 2);
      return engine::Lerp(list[index], list[index + 1], step - index);
    };
  }

  // "#RRGGBB", "#RRGGBBAA" or a name, and behind it "+0.2" (lighter), "-0.2" (darker) or "/0.5" (less opaque).
  Color ColorOf(const Json& value) const {
    std::string text = value.get<std::string>();
    const size_t end = text.find_first_of("+-/");
    std::string rest = end == std::string::npos ? "" : text.substr(end);
    text.resize(std::min(text.size(), end));
    for (int depth = 0; !text.empty() && text[0] != '#' && depth < 4; ++depth) {
      const auto named = colors.find(text);
      if (named == colors.end()) break;
      text = *named;
    }
    Color color;
    if (!engine::ParseColor(text, color)) throw std::runtime_error("no colour is called \"" + text + "\"");
    while (!rest.empty()) {
      size_t length = 0;
      const float amount = std::stof(rest.substr(1), &length);
      if (rest[0] == '/') {
        color.a *= amount;
      } else {
        const float light = rest[0] == '+' ? 1 : 0;
        const float opacity = color.a;
        color = engine::Lerp(color, {light, light, light, opacity}, amount);
      }
      rest = rest.substr(1 + length);
    }
    return color;
  }

  const Json& colors;
  const Json& parts;
};

uint32_t Pixel(Color c) {
  const auto byte = [](float value) { return static_cast<uint32_t>(std::clamp(value, 0.0f, 1.0f) * 255 + 0.5f); };
  if (c.a <= 0) return 0;
  return byte(c.r / c.a) | byte(c.g / c.a) << 8 | byte(c.b / c.a) << 16 | byte(c.a) << 24;
}

// Clear pixels take the colour beside them, or a picture drawn at another size gets a dark rim.
void ColorRim(Picture& picture) {
  for (int pass = 0; pass < 2; ++pass) {
    const std::vector<uint32_t> before = picture.pixels;
    for (int y = 0; y < picture.height; ++y) {
      for (int x = 0; x < picture.width; ++x) {
        if (before[y * picture.width + x]) continue;
        for (const auto& [dx, dy] : {std::pair{-1, 0}, {1, 0}, {0, -1}, {0, 1}, {-1, -1}, {1, -1}, {-1, 1}, {1, 1}}) {
          if (x + dx < 0 || y + dy < 0 || x + dx >= picture.width || y + dy >= picture.height) continue;
          const uint32_t beside = before[(y + dy) * picture.width + x + dx];
          if (!beside) continue;
          picture.pixels[y * picture.width + x] = beside & 0xffffff;
          break;
        }
      }
    }
  }
}

Picture Finished(const Canvas& canvas, const Json& border) {
  Picture picture{canvas.width, canvas.height, {}, {}};
  picture.pixels.reserve(canvas.pixels.size());
  for (const Color& color : canvas.pixels) picture.pixels.push_back(Pixel(color));
  ColorRim(picture);
  if (border.is_array()) {
    picture.border = {border.at(0), border.at(1), border.at(2), border.at(3)};
  } else {
    picture.border = {border, border, border, border};
  }
  return picture;
}

// What stands in for a picture that nobody described.
Json Tile(const std::string& set, const std::string& name) {
  const std::string shown = name.empty() ? set.substr(set.rfind('/') + 1) : name;
  unsigned mix = 0;
  for (const char c : shown) mix = mix * 31 + static_cast<unsigned char>(c);
  const char* const tones[] = {"#7FB8D8", "#8CC47A", "#E8A55C", "#D98BA6", "#A698D6", "#6FBFB0"};
  const Json tone = tones[mix % std::size(tones)];
  return {{"size", {96, 96}},
          {"layers",
           {{{"shape", "box"}, {"inset", 3}, {"round", 18}, {"fill", tone}},
            {{"text", shown}, {"size", {84, 84}}, {"letters", 24}, {"fill", "#FFFFFF"}}}}};
}

bool IsSet(const std::string& member) { return member.find('/') != std::string::npos; }

}  // namespace

void PictureBook::Add(const std::string& file, const Json& description) {
  for (const auto& [member, value] : description.items()) {
    if (member == "colors" || member == "parts") {
      Json& shared = member == "colors" ? colors : parts;
      for (const auto& [name, meaning] : value.items()) {
        if (shared.contains(name)) throw ContentError(file + ": \"" + name + "\" has a meaning already");
        shared[name] = meaning;
      }
    } else if (!IsSet(member)) {
      throw ContentError(file + ": \"" + member + "\" is no path");
    } else if (member.ends_with(".atlas")) {
      for (const auto& [name, picture] : value.items()) sets[member].push_back({name, {file, picture}});
    } else {
      sets[member].push_back({"", {file, value}});
    }
  }
}

void PictureBook::Want(const std::string& set, const std::string& name) {
  std::vector<std::string>& names = wanted[set];
  if (std::find(names.begin(), names.end(), name) == names.end()) names.push_back(name);
}

std::vector<std::string> PictureBook::Sets() const {
  std::set<std::string> all;
  for (const auto& [set, entries] : sets) all.insert(set);
  for (const auto& [set, names] : wanted) all.insert(set);
  return {all.begin(), all.end()};
}

std::map<std::string, PictureBook::Entry> PictureBook::Entries(const std::string& set) const {
  std::map<std::string, Entry> entries;
  const auto add = [&](const std::string& name, Entry entry) {
    const std::string file = entry.file;
    if (!entries.emplace(name, std::move(entry)).second) {
      throw ContentError(file + ": " + set + ":" + name + " is described twice");
    }
  };
  if (const auto found = sets.find(set); found != sets.end()) {
    for (const auto& [pattern, entry] : found->second) {
      try {
        const Json& picture = entry.description;
        const Json none = Json::object();
        for (Json& round : picture.contains("each") ? Rounds(picture["each"], none) : std::vector{none}) {
          add(FillInName(pattern, round), {entry.file, {{"picture", picture}, {"variables", round}}});
        }
      } catch (const std::exception& fault) {
        throw ContentError(entry.file + ": " + set + ":" + pattern + ": " + fault.what());
      }
    }
  }
  if (const auto found = wanted.find(set); found != wanted.end()) {
    for (const std::string& name : found->second) {
      if (!entries.count(name)) add(name, {"", {{"picture", Tile(set, name)}, {"variables", Json::object()}}});
    }
  }
  return entries;
}

std::vector<std::string> PictureBook::Undescribed() const {
  std::vector<std::string> missing;
  for (const auto& [set, names] : wanted) {
    for (const auto& [name, entry] : Entries(set)) {
      if (entry.file.empty()) missing.push_back(name.empty() ? set : set + ":" + name);
    }
  }
  return missing;
}

std::string PictureBook::Fingerprint(const std::string& set) const {
  std::string text = colors.dump() + parts.dump();
  for (const auto& [name, entry] : Entries(set)) text += name + entry.description.dump();
  return text;
}

std::map<std::string, Picture> PictureBook::Draw(const std::string& set) const {
  const auto entries = Entries(set);
  std::vector<const std::pair<const std::string, Entry>*> work;
  for (const auto& entry : entries) work.push_back(&entry);
  std::vector<Picture> drawn(work.size());
  std::vector<std::exception_ptr> faults(work.size());

  const auto draw = [&](size_t i) {
    const auto& [name, entry] = *work[i];
    try {
      const Json variables = entry.description["variables"];
      Json picture = entry.description["picture"];
      const Vector2 size = Pair(FillIn(picture.at("size"), variables));
      Canvas canvas(static_cast<int>(size.x), static_cast<int>(size.y));
      Painter(colors, parts).Layers(canvas, size, picture.at("layers"), variables);
      drawn[i] = Finished(canvas, FillIn(picture.value("border", Json(0)), variables));
    } catch (const std::exception& fault) {
      faults[i] = std::make_exception_ptr(ContentError(entry.file + ": " + set + ":" + name + ": " + fault.what()));
    }
  };
  std::atomic<size_t> next = 0;
  {
    std::vector<std::jthread> helpers;
    const size_t count = std::min<size_t>(work.size(), std::max(1u, std::thread::hardware_concurrency()));
    for (size_t h = 0; h < count; ++h) {
      helpers.emplace_back([&] {
        for (size_t i; (i = next++) < work.size();) draw(i);
      });
    }
  }
  std::map<std::string, Picture> pictures;
  for (size_t i = 0; i < work.size(); ++i) {
    if (faults[i]) std::rethrow_exception(faults[i]);
    pictures[work[i]->first] = std::move(drawn[i]);
  }
  return pictures;
}

}  // namespace builder
