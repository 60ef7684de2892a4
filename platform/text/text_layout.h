// A text that is divided into lines. All scripts are supported, including those from right to left. The distance of the
// lines depends only on the font size, and not on fonts that are used for missing characters. So capital letters are in
// the middle of their box.
//
// Positions are in units of the plane, with y pointing up, from the lower left corner of the text.
#pragma once

#include <limits>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "platform/drawing/geometry.h"
#include "platform/drawing/surface.h"
#include "platform/text/markup.h"

namespace platform {

class Pictures;

struct TextBox {
  static constexpr float Unbounded = std::numeric_limits<float>::infinity();

  Vector2 Size{Unbounded, Unbounded};
  bool Wraps = true;
  float SmallestScale = 1;  // the lowest factor by which the text may shrink to fit
  float Alignment = 0.5f;   // of the lines to each other: 0 is left, 1 is right
  float LineHeight = 1.3f;
  std::string Language = "en";  // needed because Japanese and Korean write some characters differently

  bool operator==(const TextBox&) const = default;
};

struct InlinePicture {
  std::string Name;
  Rect Place;
};

class TextLayout {
 public:
  // The pixels of a picture in the text, and their upper left corner.
  struct Inlay {
    Ref<const Surface> Pixels;
    Vector2 Corner;
  };

  static constexpr int AllCharacters = std::numeric_limits<int>::max();

  TextLayout(RichText text, const TextBox& box);
  TextLayout(TextLayout&&) noexcept;
  TextLayout& operator=(TextLayout&&) noexcept;
  ~TextLayout();

  Vector2 Size() const { return _size; }
  int LineCount() const { return _lineCount; }
  // False if the text is too large for its box even at the smallest scale. It is still drawn completely.
  bool Fits() const { return _fits; }
  // The font size, or 0 if the text has no letters.
  float SizeOfSmallestLetters() const;

  // Searches only the first `visible` characters.
  std::optional<InlinePicture> PictureAt(Vector2 point, int visible = AllCharacters) const;

  // The painted area, including outlines and shadows, in whole pixels at this density.
  Rect Extent(float density) const;
  // Returns nothing if some of the pictures have not been drawn yet.
  std::optional<std::vector<Inlay>> Inlays(Pictures& pictures, float density, int visible = AllCharacters) const;
  // Several texts may be drawn at once on any threads, but no text may be laid out meanwhile.
  Ref<Surface> Rasterize(std::span<const Inlay> inlays, float density, int visible = AllCharacters) const;

 private:
  struct Shaped;
  struct Run;

  void Shape(const TextBox& box);
  // Improves the line breaks without adding lines: centred lines get about the same length, and paragraphs don't end
  // with a single word.
  void BreakLinesWell(TextBox box);
  float NarrowestWidth(TextBox box);
  void GiveLoneWordsCompany(const TextBox& box);
  void ShapeAnew(const TextBox& box);
  void PlaceLines(const TextBox& box);
  Rect PlaceOfPicture(const Run& run) const;
  int BytesOf(int characters) const;

  RichText _text;
  std::unique_ptr<Shaped> _shaped;
  float _scale = 1;
  Vector2 _size;
  float _overhang = 0;
  int _lineCount = 0;
  bool _fits = true;
};

}  // namespace platform
