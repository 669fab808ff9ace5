/*
 * Draws shapes, pictures and text into canvases, pixel by pixel on the CPU. A shape is a function
 * that gives the signed distance to its outline; Draw evaluates it at pixel centres and turns the
 * distance into shadow and outline, while the fill comes from the stamp's paint. Around derives
 * such a function from the alpha of a finished canvas. Text comes from SDL_ttf under one lock and
 * is converted to premultiplied colours, which the resizing and blending here rely on. Shapes have
 * their origin in the middle with y upwards, canvases in the top left corner with y downwards.
 */
#include "tools/builder/Drawing.h"

#include <SDL_ttf.h>

#include <map>
#include <memory>
#include <mutex>
#include <numbers>
#include <stdexcept>

namespace builder {
namespace {

float Dot(Vector2 a, Vector2 b) { return a.x * b.x + a.y * b.y; }

// The nearest point is the projection of p onto the line, held between both ends. From (0, 0) to
// (10, 0), the point (13, 4) gives t = 1.3, held at 1, and so a distance of 5. Two equal points
// would divide by zero, so they count as a single point.
float ToSegment(Vector2 p, Vector2 a, Vector2 b) {
  const Vector2 along = b - a;
  const float length = Dot(along, along);
  const float t = length > 0 ? std::clamp(Dot(p - a, along) / length, 0.0f, 1.0f) : 0;
  return (p - a - along * t).Length();
}

Vector2 Turn(Vector2 p, float degrees) {
  if (degrees == 0) return p;
  const float angle = degrees * std::numbers::pi_v<float> / 180;
  const float s = std::sin(angle), c = std::cos(angle);
  return {c * p.x - s * p.y, s * p.x + c * p.y};
}

// Squared distances along one line: the lower envelope of parabolas that stand on each entry.
void SpreadLine(std::vector<float>& grid, size_t start, size_t step, int count, std::vector<int>& from,
                std::vector<float>& bounds, std::vector<float>& heights) {
  // The last loop overwrites the grid while it still needs old values, so they are copied first.
  for (int i = 0; i < count; ++i) heights[i] = grid[start + i * step];
  // Parabola k stands at from[k] and is the lowest between bounds[k] and bounds[k + 1]; last is
  // the rightmost one kept so far.
  int last = 0;
  from[0] = 0;
  bounds[0] = -1e20f;
  bounds[1] = 1e20f;
  for (int i = 1; i < count; ++i) {
    float crossing;
    // A parabola whose range would begin at or after the crossing is nowhere the lowest and is
    // dropped. Two of equal height at 0 and 2 cross at (4 - 0) / 4 = 1, halfway. The bound of
    // -1e20 lies far below any crossing of the heights used here, so the first parabola ends the
    // search.
    do {
      const float other = static_cast<float>(from[last]), own = static_cast<float>(i);
      crossing = (heights[i] - heights[from[last]] + own * own - other * other) / (2 * (own - other));
    } while (crossing <= bounds[last] && --last >= 0);
    ++last;
    from[last] = i;
    bounds[last] = crossing;
    // The open end stops the search in the loop below. It is why bounds needs one entry more than
    // the line has.
    bounds[last + 1] = 1e20f;
  }
  // Since i only grows, k never has to go back, and the whole line takes linear time.
  for (int i = 0, k = 0; i < count; ++i) {
    while (bounds[k + 1] < i) ++k;
    const float away = static_cast<float>(i - from[k]);
    grid[start + i * step] = heights[from[k]] + away * away;
  }
}

// Squared distances can be split by axis: the columns give the vertical part, and the rows then
// add the horizontal part to it. The results remain squared. The buffers are shared by all lines
// and therefore fit the longer side.
void Spread(std::vector<float>& grid, int width, int height) {
  const size_t longest = std::max(width, height);
  std::vector<int> from(longest);
  std::vector<float> bounds(longest + 1), heights(longest);
  for (int x = 0; x < width; ++x) SpreadLine(grid, x, width, height, from, bounds, heights);
  for (int y = 0; y < height; ++y) {
    SpreadLine(grid, static_cast<size_t>(y) * width, 1, width, from, bounds, heights);
  }
}

struct SurfaceEnd {
  void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
using Surface = std::unique_ptr<SDL_Surface, SurfaceEnd>;

constexpr const char* signFont = "/usr/share/fonts/truetype/noto/NotoColorEmoji.ttf";
constexpr const char* letterFont = "/usr/share/fonts/truetype/wqy/wqy-microhei.ttc";
constexpr int signSize = 109;  // the only one that the font has

// The text library serves one thread at a time.
std::mutex fontLock;

// Callers must hold fontLock, which guards both the map and the library. Fonts stay open until the
// process ends, one for each file and size. A failed opening leaves a null entry, so the next call
// tries again.
TTF_Font* Font(const char* file, int size) {
  static auto& fonts = *new std::map<std::pair<std::string, int>, TTF_Font*>;
  TTF_Font*& font = fonts[{file, size}];
  if (font) return font;
  if (TTF_Init() != 0 || !(font = TTF_OpenFont(file, size))) {
    throw std::runtime_error(std::string("the font can't be opened: ") + TTF_GetError());
  }
  TTF_SetFontWrappedAlign(font, TTF_WRAPPED_ALIGN_CENTER);
  return font;
}

// Takes over the surface and frees it on return. A null surface is how a failed rendering arrives
// here, so callers needn't check for it.
Canvas FromSurface(Surface drawn) {
  if (!drawn) throw std::runtime_error(std::string("the text can't be drawn: ") + TTF_GetError());
  const Surface surface(SDL_ConvertSurfaceFormat(drawn.get(), SDL_PIXELFORMAT_RGBA32, 0));
  Canvas canvas(surface->w, surface->h);
  for (int y = 0; y < surface->h; ++y) {
    // Rows may be padded, so each one starts at a multiple of the pitch and not of the width.
    const uint8_t* row = static_cast<const uint8_t*>(surface->pixels) + static_cast<size_t>(y) * surface->pitch;
    for (int x = 0; x < surface->w; ++x, row += 4) {
      canvas.At(x, y) = Premultiplied({row[0] / 255.0f, row[1] / 255.0f, row[2] / 255.0f, row[3] / 255.0f});
    }
  }
  return canvas;
}

// Pixels fainter than 0.05 don't count as content, but those within the bounds are kept. If
// nothing is visible, one transparent pixel is returned, so that Glyph never divides by a width of
// zero.
Canvas WithoutEdges(const Canvas& canvas) {
  int left = canvas.width, right = -1, top = canvas.height, bottom = -1;
  for (int y = 0; y < canvas.height; ++y) {
    for (int x = 0; x < canvas.width; ++x) {
      if (canvas.At(x, y).a < 0.05f) continue;
      left = std::min(left, x);
      right = std::max(right, x);
      top = std::min(top, y);
      bottom = std::max(bottom, y);
    }
  }
  if (right < 0) return Canvas(1, 1);
  Canvas cut(right - left + 1, bottom - top + 1);
  for (int y = 0; y < cut.height; ++y) {
    for (int x = 0; x < cut.width; ++x) cut.At(x, y) = canvas.At(left + x, top + y);
  }
  return cut;
}

Color Add(Color sum, Color c, float weight) {
  return {sum.r + c.r * weight, sum.g + c.g * weight, sum.b + c.b * weight, sum.a + c.a * weight};
}

// A soft curve, wider where the picture shrinks, so that no pixel is lost.
float Weight(float x) {
  x = std::abs(x);
  // Both pieces meet at 1 with the value 1/18, and the second ends at 2 with 0. In its outer part
  // the curve is slightly negative, which keeps edges crisp but can push sums out of range; Widen
  // clamps them.
  if (x < 1) return (7 * x * x * x - 12 * x * x + 16.0f / 3) / 6;
  if (x < 2) return (-7.0f / 3 * x * x * x + 12 * x * x - 20 * x + 32.0f / 3) / 6;
  return 0;
}

Canvas Widen(const Canvas& from, int width) {
  Canvas to(width, from.height);
  // Source pixels for each target pixel. From 8 to 4 pixels the ratio is 2, so the curve reaches 4
  // pixels to each side; when enlarging, it stays at 2.
  const float ratio = static_cast<float>(from.width) / width;
  const float reach = std::max(1.0f, ratio);
  for (int x = 0; x < width; ++x) {
    const float middle = (x + 0.5f) * ratio;
    const int first = static_cast<int>(std::floor(middle - 2 * reach));
    const int last = static_cast<int>(std::ceil(middle + 2 * reach));
    float all = 0;
    std::vector<float> weights;
    for (int i = first; i <= last; ++i) {
      weights.push_back(Weight((i + 0.5f - middle) / reach));
      all += weights.back();
    }
    for (int y = 0; y < from.height; ++y) {
      Color sum{0, 0, 0, 0};
      // Pixels beyond the border are skipped although their weights are part of the total. They
      // thus act as transparent ones, and the picture fades at its border.
      for (int i = std::max(first, 0); i <= std::min(last, from.width - 1); ++i) {
        sum = Add(sum, from.At(i, y), weights[i - first] / all);
      }
      // Alpha is clamped first, because no premultiplied colour may exceed it.
      sum.a = std::clamp(sum.a, 0.0f, 1.0f);
      to.At(x, y) = {std::clamp(sum.r, 0.0f, sum.a), std::clamp(sum.g, 0.0f, sum.a), std::clamp(sum.b, 0.0f, sum.a),
                     sum.a};
    }
  }
  return to;
}

// Swaps x and y, which mirrors along the diagonal. Doing it twice restores the picture, so Resized
// can use Widen for the height too.
Canvas Turned(const Canvas& from) {
  Canvas to(from.height, from.width);
  for (int y = 0; y < from.height; ++y) {
    for (int x = 0; x < from.width; ++x) to.At(y, x) = from.At(x, y);
  }
  return to;
}

// Sizes below 1 are raised to 1, so the result always has a pixel.
Canvas Resized(const Canvas& from, int width, int height) {
  return Turned(Widen(Turned(Widen(from, std::max(width, 1))), std::max(height, 1)));
}

// Expects a premultiplied colour above, so strength scales colour and alpha alike. With inside,
// the alpha below is kept, and a fully transparent pixel stays as it is.
void Blend(Color& below, Color above, float strength, bool inside) {
  if (inside) strength *= below.a;
  const float rest = 1 - above.a * strength;
  below = {below.r * rest + above.r * strength, below.g * rest + above.g * strength,
           below.b * rest + above.b * strength, inside ? below.a : below.a * rest + above.a * strength};
}

}  // namespace

Color Canvas::Sample(float x, float y) const {
  // Pixel centres lie at halves: 0.5 is exactly pixel 0, while 1.0 takes half of pixel 0 and half
  // of pixel 1.
  x -= 0.5f;
  y -= 0.5f;
  const int left = static_cast<int>(std::floor(x)), top = static_cast<int>(std::floor(y));
  if (x == left && y == top) {
    return left >= 0 && top >= 0 && left < width && top < height ? At(left, top) : Color{0, 0, 0, 0};
  }
  Color sum{0, 0, 0, 0};
  for (int dy = 0; dy < 2; ++dy) {
    for (int dx = 0; dx < 2; ++dx) {
      const int px = left + dx, py = top + dy;
      if (px < 0 || py < 0 || px >= width || py >= height) continue;
      sum = Add(sum, At(px, py), (1 - std::abs(x - px)) * (1 - std::abs(y - py)));
    }
  }
  return sum;
}

Distance Box(Vector2 half, float topLeft, float topRight, float bottomRight, float bottomLeft) {
  return [=](Vector2 p) {
    const float wanted = p.y > 0 ? (p.x < 0 ? topLeft : topRight) : (p.x < 0 ? bottomLeft : bottomRight);
    // A radius can't exceed half of a side, so a very large one yields round ends.
    const float round = std::min({wanted, half.x, half.y});
    // Measured from the centre of the corner's circle. With half (10, 5) and radius 2, the point
    // (11, 7) gives (3, 4), length 5, and so a distance of 3.
    const Vector2 out{std::abs(p.x) - half.x + round, std::abs(p.y) - half.y + round};
    return std::min(std::max(out.x, out.y), 0.0f) + Vector2{std::max(out.x, 0.0f), std::max(out.y, 0.0f)}.Length() -
           round;
  };
}

Distance Ellipse(Vector2 half) {
  if (half.x == half.y) {
    return [=](Vector2 p) { return p.Length() - half.x; };
  }
  // An estimate that is good near the outline, where coverage is decided. With half (10, 5), the
  // point (12, 0) gives 1.2 * 0.2 / 0.12 = 2. The slope is 0 only in the middle, which gets its
  // own value.
  return [=](Vector2 p) {
    const float near = Vector2{p.x / half.x, p.y / half.y}.Length();
    const float slope = Vector2{p.x / (half.x * half.x), p.y / (half.y * half.y)}.Length();
    return slope > 0 ? near * (near - 1) / slope : -std::min(half.x, half.y);
  };
}

Distance Polygon(std::vector<Vector2> points) {
  return [points = std::move(points)](Vector2 p) {
    float nearest = 1e9f;
    bool inside = false;
    for (size_t i = 0, before = points.size() - 1; i < points.size(); before = i++) {
      const Vector2 a = points[i], b = points[before];
      nearest = std::min(nearest, ToSegment(p, a, b));
      // Each edge crossed to the right of the point flips the side. Comparing both ends in the
      // same way counts a shared corner once and keeps level edges away from the division.
      if ((a.y > p.y) != (b.y > p.y) && p.x < (b.x - a.x) * (p.y - a.y) / (b.y - a.y) + a.x) inside = !inside;
    }
    return inside ? -nearest : nearest;
  };
}

Distance Line(std::vector<Vector2> points, float width, bool closed) {
  // Closing needs at least one point. An open line needs two, since a single point has no segment
  // and stays invisible.
  if (closed) points.push_back(points.front());
  return [points = std::move(points), width](Vector2 p) {
    float nearest = 1e9f;
    for (size_t i = 1; i < points.size(); ++i) nearest = std::min(nearest, ToSegment(p, points[i - 1], points[i]));
    return nearest - width / 2;
  };
}

Distance Around(const Canvas& canvas, float reach) {
  // The margin leaves room for distances up to reach outside of the picture.
  const int edge = static_cast<int>(std::ceil(reach)) + 2;
  const int width = canvas.width + 2 * edge, height = canvas.height + 2 * edge;
  constexpr float far = 1e8f;
  std::vector<float> outside(static_cast<size_t>(width) * height, far), within(outside.size(), 0);
  for (int y = 0; y < canvas.height; ++y) {
    for (int x = 0; x < canvas.width; ++x) {
      const float a = canvas.At(x, y).a;
      const size_t i = static_cast<size_t>(y + edge) * width + x + edge;
      // The outline is taken to run where alpha is 0.5. A pixel with 0.25 thus starts 0.25
      // outside, which keeps soft edges smooth.
      const float out = std::max(0.0f, 0.5f - a), in = std::max(0.0f, a - 0.5f);
      outside[i] = a <= 0 ? far : out * out;
      within[i] = a >= 1 ? far : in * in;
    }
  }
  Spread(outside, width, height);
  Spread(within, width, height);
  Canvas field(width, height);
  for (size_t i = 0; i < outside.size(); ++i) field.pixels[i].a = std::sqrt(outside[i]) - std::sqrt(within[i]);
  // The distances are kept in the alpha channel, so that Sample can interpolate them. Copies of
  // the function share one field.
  return [field = std::make_shared<Canvas>(std::move(field))](Vector2 p) {
    // Held to pixel centres, because Sample would otherwise mix in zeros from beyond the border,
    // and 0 means the outline itself.
    const float x = std::clamp(p.x + field->width / 2.0f, 0.5f, field->width - 0.5f);
    const float y = std::clamp(field->height / 2.0f - p.y, 0.5f, field->height - 0.5f);
    return field->Sample(x, y).a;
  };
}

std::vector<Vector2> Smooth(const std::vector<Vector2>& points, bool closed) {
  constexpr int steps = 8;
  const int count = static_cast<int>(points.size());
  const auto at = [&](int i) { return points[closed ? (i + count) % count : std::clamp(i, 0, count - 1)]; };
  std::vector<Vector2> smooth;
  for (int i = 0; i < (closed ? count : count - 1); ++i) {
    // Catmull-Rom: the curve from b to c also depends on the neighbours a and d. Three open points
    // become 2 * 8 + 1 = 17, three closed ones 24, without repeating the first.
    const Vector2 a = at(i - 1), b = at(i), c = at(i + 1), d = at(i + 2);
    for (int step = 0; step < steps; ++step) {
      const float t = static_cast<float>(step) / steps;
      smooth.push_back(
          (b * 2 + (c - a) * t + (a * 2 - b * 5 + c * 4 - d) * (t * t) + (b * 3 - a - c * 3 + d) * (t * t * t)) * 0.5f);
    }
  }
  if (!closed) smooth.push_back(points.back());
  return smooth;
}

void Draw(Canvas& canvas, const Stamp& stamp) {
  const Vector2 middle{canvas.width / 2.0f, canvas.height / 2.0f};
  const bool casts = stamp.shadowColor.a > 0;
  // Two pixels allow for soft edges; outline and shadow extend the area that has to be visited.
  const float reach = 2 + stamp.outline + (casts ? stamp.blur + stamp.shadow.Length() : 0);
  // Two neighbouring corners are enough, since the others are their negatives.
  const Vector2 a = Turn(stamp.half, stamp.rotation), b = Turn({stamp.half.x, -stamp.half.y}, stamp.rotation);
  const float wide = std::max(std::abs(a.x), std::abs(b.x)) + reach;
  const float high = std::max(std::abs(a.y), std::abs(b.y)) + reach;
  const int left = std::max(0, static_cast<int>(middle.x + stamp.position.x - wide));
  const int right = std::min(canvas.width, static_cast<int>(std::ceil(middle.x + stamp.position.x + wide)));
  const int top = std::max(0, static_cast<int>(middle.y - stamp.position.y - high));
  const int bottom = std::min(canvas.height, static_cast<int>(std::ceil(middle.y - stamp.position.y + high)));
  // Undoes position, rotation and flip, in this order, to get from the canvas into the stamp's own
  // frame.
  const auto own = [&](Vector2 p) {
    p = Turn(p - stamp.position, -stamp.rotation);
    return stamp.flip ? Vector2{-p.x, p.y} : p;
  };
  for (int y = top; y < bottom; ++y) {
    for (int x = left; x < right; ++x) {
      Color& pixel = canvas.At(x, y);
      const Vector2 place{x + 0.5f - middle.x, middle.y - y - 0.5f};
      const Vector2 p = own(place);
      if (casts) {
        // The shadow comes first so that the rest covers it. With a blur of 3 it fades from 2
        // pixels inside its edge to 2 pixels outside.
        const float t = Coverage((stamp.distance(own(place - stamp.shadow)) - stamp.outline) / (stamp.blur + 1));
        Blend(pixel, Premultiplied(stamp.shadowColor), t * t * (3 - 2 * t) * stamp.opacity, stamp.inside);
      }
      const Color paint = stamp.paint ? stamp.paint(p) : Color{0, 0, 0, 0};
      if (stamp.outline > 0) {
        const float distance = stamp.distance(p);
        float band = Coverage(distance - stamp.outline);
        // Under a fill that isn't opaque, the outline must not show through, so it ends about one
        // pixel inside the edge.
        if (paint.a < 0.99f && distance < 0) band *= 1 - Coverage(distance + 1);
        Blend(pixel, Premultiplied(stamp.outlineColor), band * stamp.opacity, stamp.inside);
      }
      // The distance doesn't limit the fill: paint itself has to return no alpha outside of the
      // form.
      if (paint.a > 0) Blend(pixel, paint, stamp.opacity, stamp.inside);
    }
  }
}

Canvas Glyph(const std::string& sign, Vector2 size) {
  const Canvas drawn = [&] {
    const std::lock_guard lock(fontLock);
    return WithoutEdges(
        FromSurface(Surface(TTF_RenderUTF8_Blended(Font(signFont, signSize), sign.c_str(), {255, 255, 255, 255}))));
  }();
  // The smaller ratio keeps the proportions: 120 by 100 into 60 by 60 becomes 60 by 50.
  const float scale = std::min(size.x / drawn.width, size.y / drawn.height);
  return Resized(drawn, static_cast<int>(std::lround(drawn.width * scale)),
                 static_cast<int>(std::lround(drawn.height * scale)));
}

Canvas Letters(const std::string& text, int height, bool bold, float width) {
  const std::lock_guard lock(fontLock);
  // Each try is a tenth smaller, such as 40, 36, 32, 28. At 8 the text is returned even if it is
  // still too wide.
  for (;; height = std::max(8, height * 9 / 10)) {
    TTF_Font* font = Font(letterFont, height);
    // The cached font keeps its style from the last call, so it is set each time.
    TTF_SetFontStyle(font, bold ? TTF_STYLE_BOLD : TTF_STYLE_NORMAL);
    Canvas drawn = FromSurface(Surface(TTF_RenderUTF8_Blended_Wrapped(font, text.c_str(), {255, 255, 255, 255}, 0)));
    if (drawn.width <= width || height <= 8) return drawn;
  }
}

}  // namespace builder
