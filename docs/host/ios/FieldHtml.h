#pragma once

#include <algorithm>
#include <cctype>
#include <cstdint>
#include <map>
#include <string>
#include <vector>

/**
 * The HTML of a text field, split into pieces of markup and characters. An edit changes only the characters that it
 * concerns. All other HTML of the post is preserved, whether this class knows it or not. Offsets count UTF-16 units.
 */
class FieldHtml {
 public:
  using Strings = std::vector<std::string>;

  Strings pieces;

  explicit FieldHtml(const std::string &html = "<p></p>") : pieces(split(html)) {}

  std::string html() const { return join(pieces); }

  /** Returns the visible text, to which all offsets refer. */
  std::string text() const {
    std::string text;
    for (const auto &piece : pieces) text += shown(piece);
    return text;
  }

  /** Returns the visible characters of a piece, which for most markup is an empty string. */
  static std::string shown(const std::string &piece) {
    static const Strings objects = {"audio",  "canvas", "embed",   "hr",     "iframe", "img",      "input",
                                    "math",   "object", "picture", "select", "svg",    "textarea", "video"};
    if (piece == "&amp;") return "&";
    if (piece == "&lt;") return "<";
    if (piece[0] != '<') return piece;
    const auto name = nameOf(piece);
    return name == "br" ? "\n" : contains(objects, name) ? "\uFFFC" : "";
  }

  /** Returns the name of the element that a piece opens, or an empty string. */
  static std::string opened(const std::string &piece) {
    static const Strings empty = {"area", "base", "col", "link", "meta", "param", "source", "track", "wbr"};
    const auto name = piece[0] == '<' && shown(piece).empty() ? nameOf(piece) : "";
    return contains(empty, name) || piece.find("</", 1) != std::string::npos ? "" : name;
  }

  /** Returns the format that an element represents, named as in `activeFormats`, or an empty string. */
  static std::string formatOf(const std::string &piece) {
    static const std::map<std::string, std::string> formats = {
        {"strong", "bold"},     {"b", "bold"},            {"em", "italic"},            {"i", "italic"},
        {"s", "strikethrough"}, {"del", "strikethrough"}, {"strike", "strikethrough"}, {"mark", "mark"}};
    const auto format = formats.find(opened(piece));
    return format == formats.end() ? "" : format->second;
  }

  /**
   * Replaces the characters from `start` to `end` by `typed`. The typed text gets the `formats`, and the colour of the
   * opening tag `mark`, which is empty if no colour was chosen. If the keyboard has corrected a word (`isWord`), the
   * word stays in its link.
   */
  void replace(
      int start, int end, std::string typed, const Strings &formats, const std::string &mark, bool isWord = false) {
    if (isWord && start < end && !typed.empty()) {
      insertAt(find(start), typed, formats, mark);
      for (const auto &piece : split(escape(typed))) {
        start += widthOf(piece);
        end += widthOf(piece);
      }
      typed.clear();
    }
    size_t at = find(start);
    for (int rest = end - start; rest > 0;) {
      const int width = widthOf(pieces[at]);
      if (width == 0) {
        at++;
        continue;
      }
      pieces.erase(pieces.begin() + at);
      rest -= width;
      // Elements that are now empty are removed too. Elements that were empty before stay, such as a link's target.
      while (at > 1 && at + 1 < pieces.size() && !opened(pieces[at - 1]).empty() && isClosing(pieces[at])) {
        pieces.erase(pieces.begin() + at - 1, pieces.begin() + at + 1);
        at--;
      }
    }
    if (!typed.empty()) insert(start, typed, formats, mark);
  }

 private:
  void insert(int offset, const std::string &typed, const Strings &formats, const std::string &mark) {
    // Tags can separate the characters around the offset: chooses the position that needs the fewest new tags.
    size_t place = 0;
    size_t least = SIZE_MAX;
    const size_t last = std::min(find(offset), pieces.size() - 1);
    for (size_t at = offset == 0 ? 1 : find(offset - 1) + 1; at <= last; at++) {
      const auto tags = around(at);
      size_t cost = 100 * missing(tags, formats, mark).size() + tags.size();
      for (const auto &tag : tags) cost += isWanted(tag, formats, mark) ? 0 : 100;
      if (cost < least) {
        least = cost;
        place = at;
      }
    }
    insertAt(place, typed, formats, mark);
  }

  void insertAt(size_t place, const std::string &typed, const Strings &formats, const std::string &mark) {
    const auto tags = around(place);
    auto kept = tags.begin();
    while (kept != tags.end() && isWanted(*kept, formats, mark)) kept++;
    Strings cut(kept, tags.end());
    Strings own;
    for (const auto &tag : cut) {
      if (isWanted(tag, formats, mark)) own.push_back(tag);
    }
    for (const auto &tag : missing(tags, formats, mark)) own.push_back(tag);
    // An element that begins here isn't split, which would leave an empty one before the text.
    for (; !cut.empty() && !opened(pieces[place - 1]).empty(); place--) cut.pop_back();
    const auto added = split(closing(cut) + join(own) + escape(typed) + closing(own) + join(cut));
    pieces.insert(pieces.begin() + place, added.begin(), added.end());
  }

  static bool isWanted(const std::string &tag, const Strings &formats, const std::string &mark) {
    const auto format = formatOf(tag);
    if (format.empty()) return true;
    return format == "mark" && !mark.empty() ? tag == mark : contains(formats, format);
  }

  static Strings missing(const Strings &around, const Strings &formats, const std::string &mark) {
    static const std::map<std::string, std::string> tags = {
        {"bold", "<strong>"}, {"italic", "<em>"}, {"strikethrough", "<s>"}};
    Strings missing;
    for (const auto &format : formats) {
      const bool isThere = std::any_of(
          around.begin(), around.end(), [&](const std::string &tag) { return formatOf(tag) == format; });
      if (!isThere && tags.count(format)) missing.push_back(tags.at(format));
    }
    if (!mark.empty() && !contains(around, mark)) missing.push_back(mark);
    return missing;
  }

  /** Returns the opening tags of the elements around a piece, from the outside in, without the field's own tag. */
  Strings around(size_t at) const {
    Strings open;
    for (size_t before = 1; before < at; before++) {
      if (!opened(pieces[before]).empty()) open.push_back(pieces[before]);
      else if (isClosing(pieces[before])) open.pop_back();
    }
    return open;
  }

  /** Returns the index of the piece with the character at an offset. */
  size_t find(int offset) const {
    size_t at = 0;
    for (int rest = offset; at < pieces.size(); at++) {
      const int width = widthOf(pieces[at]);
      if (rest < width) break;
      rest -= width;
    }
    return at;
  }

  static int widthOf(const std::string &piece) {
    const auto text = shown(piece);
    return text.empty() ? 0 : (unsigned char)text[0] >= 0xF0 ? 2 : 1;
  }

  static bool isClosing(const std::string &piece) { return piece.compare(0, 2, "</") == 0; }

  static bool contains(const Strings &all, const std::string &one) {
    return std::find(all.begin(), all.end(), one) != all.end();
  }

  static std::string join(const Strings &all) {
    std::string whole;
    for (const auto &one : all) whole += one;
    return whole;
  }

  static std::string closing(const Strings &tags) {
    std::string html;
    for (const auto &tag : tags) html = "</" + opened(tag) + ">" + html;
    return html;
  }

  static std::string escape(const std::string &text) {
    std::string html;
    for (char one : text) {
      html += one == '&' ? "&amp;" : one == '<' ? "&lt;" : one == '\n' ? "<br>" : std::string(1, one);
    }
    return html;
  }

  static std::string nameOf(const std::string &tag) {
    return isalpha((unsigned char)tag[1]) ? tag.substr(1, tag.find_first_of(" \t\n\f\r/>", 1) - 1) : "";
  }

  /** Splits HTML into comments, elements whose content isn't text, tags, character references, and characters. */
  static Strings split(const std::string &html) {
    static const Strings closed = {"audio",  "canvas", "iframe", "math", "noscript", "object",   "picture", "script",
                                   "select", "style",  "svg",    "template", "textarea", "video"};
    Strings pieces;
    for (size_t at = 0; at < html.size();) {
      size_t end = at + 1;
      const auto upTo = [&](const std::string &mark) {
        const size_t found = html.find(mark, at);
        end = found == std::string::npos ? html.size() : found + mark.size();
      };
      if (html.compare(at, 4, "<!--") == 0) {
        upTo("-->");
      } else if (html[at] == '<') {
        const auto name = nameOf(html.substr(at, 12));
        upTo(contains(closed, name) ? "</" + name + ">" : ">");
      } else if (html.compare(at, 5, "&amp;") == 0 || html.compare(at, 4, "&lt;") == 0) {
        upTo(";");
      } else {
        while (end < html.size() && ((unsigned char)html[end] & 0xC0) == 0x80) end++;
      }
      pieces.push_back(html.substr(at, end - at));
      at = end;
    }
    return pieces;
  }
};
