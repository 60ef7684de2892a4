// A text broken into lines. Any script is shaped and ordered as it must be, right to left too, and every line is
// spaced by its type's size and not by the fonts that fill in, so that capitals sit in the middle of their box.
//
// Positions are in units of the plane, y up, from the lower left corner of the text.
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
  float SmallestScale = 1;  // how far the type may shrink to fit
  float Alignment = 0.5f;   // of the lines to one another: 0 left, 1 right
  float LineHeight = 1.3f;
  std::string Language = "en";  // Japanese and Korean write some characters differently

  bool operator==(const TextBox&) const = default;
};

struct InlinePicture {
  std::string Name;
  Rect Place;
};

class TextLayout {
 public:
  // The pixels of a picture among the words, and their upper left corner.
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
  // False for a text that is too large for its box even at the smallest scale. It is drawn whole all the same.
  bool Fits() const { return _fits; }
  // The type's size; 0 for a text without letters.
  float SizeOfSmallestLetters() const;

  // Of those among the first `visible` characters.
  std::optional<InlinePicture> PictureAt(Vector2 point, int visible = AllCharacters) const;

  // All that is painted, with outlines and shadows, in whole pixels at that density.
  Rect Extent(float density) const;
  // Absent while any of them has yet to be drawn.
  std::optional<std::vector<Inlay>> Inlays(Pictures& pictures, float density, int visible = AllCharacters) const;
  // Several may be drawn at once, on any threads, while none is laid out.
  Ref<Surface> Rasterize(std::span<const Inlay> inlays, float density, int visible = AllCharacters) const;

 private:
  struct Shaped;
  struct Run;

  void Shape(const TextBox& box);
  // In as many lines: centred ones become about equally long, and no paragraph ends in a single word.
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
