package com.example.app;

import java.util.ArrayList;
import java.util.Collection;
import java.util.List;
import java.util.Map;
import java.util.regex.Matcher;
import java.util.regex.Pattern;

/**
 * The HTML of a text field, split into pieces of markup and characters. An edit changes only the characters that it
 * concerns. All other HTML of the post is preserved, whether this class knows it or not.
 */
final class FieldHtml {
  /** Matches comments, elements whose content isn't text, tags, the editor's character references, and characters. */
  private static final Pattern PIECE =
      Pattern.compile(
          "<!--.*?-->"
              + "|<(audio|canvas|iframe|math|noscript|object|picture|script|select|style|svg|template"
              + "|textarea|video)[\\s/>].*?</\\1>"
              + "|<[^>]*>|&amp;|&lt;|.",
          Pattern.DOTALL);
  /** Matches the elements that count as one character of the text. */
  private static final Pattern OBJECT =
      Pattern.compile(
          "<(audio|br|canvas|embed|hr|iframe|img|input|math|object|picture|select|svg|textarea|video)[\\s/>].*",
          Pattern.DOTALL);
  private static final Pattern OPENING =
      Pattern.compile("<(?!(?:area|base|col|link|meta|param|source|track|wbr)[\\s/>])([a-zA-Z][^\\s/>]*)[^>]*>");

  static final Map<String, String> FORMATS =
      Map.of(
          "strong", "bold", "b", "bold", "em", "italic", "i", "italic",
          "s", "strikethrough", "del", "strikethrough", "strike", "strikethrough", "mark", "mark");
  private static final Map<String, String> TAGS =
      Map.of("bold", "<strong>", "italic", "<em>", "strikethrough", "<s>");

  final List<String> pieces;

  /** Adds the missing tag to an empty field: on Android the editor sends it as an empty string. */
  FieldHtml(String html, String tag) {
    pieces = split(html.isEmpty() ? "<" + tag + "></" + tag + ">" : html);
  }

  @Override
  public String toString() {
    return String.join("", pieces);
  }

  /** Returns the visible text, to which all offsets refer. */
  String text() {
    StringBuilder text = new StringBuilder();
    for (String piece : pieces) text.append(shown(piece));
    return text.toString();
  }

  /** Returns the HTML of the characters from `start` to `end`, with the elements around them. */
  String part(int start, int end) {
    int from = find(start);
    int to = find(end - 1) + 1;
    return String.join("", around(from)) + String.join("", pieces.subList(from, to)) + closing(around(to));
  }

  /** Returns the visible characters of a piece, which for most markup is an empty string. */
  static String shown(String piece) {
    if (piece.equals("&amp;")) return "&";
    if (piece.equals("&lt;")) return "<";
    if (!piece.startsWith("<")) return piece;
    Matcher object = OBJECT.matcher(piece);
    if (!object.matches()) return "";
    return object.group(1).equals("br") ? "\n" : "\uFFFC";
  }

  /** Returns the name of the element that a piece opens, or null. */
  static String opened(String piece) {
    Matcher tag = OPENING.matcher(piece);
    return tag.matches() && shown(piece).isEmpty() ? tag.group(1) : null;
  }

  /**
   * Replaces the characters from `start` to `end` by `typed`.
   *
   * @param formats the formats of the typed text, named as in the property `activeFormats`
   * @param mark the opening tag of the typed text's colour, or null if no colour was chosen
   * @param isWord whether the keyboard has corrected a word, which then stays in its link
   */
  void replace(
      int start, int end, String typed, Collection<String> formats, String mark, boolean isWord) {
    if (isWord && start < end && !typed.isEmpty()) {
      insertAt(find(start), typed, formats, mark);
      start += typed.length();
      end += typed.length();
      typed = "";
    }
    for (int at = find(start), rest = end - start; rest > 0; ) {
      int width = shown(pieces.get(at)).length();
      if (width == 0) {
        at++;
        continue;
      }
      pieces.remove(at);
      rest -= width;
      // Elements that are now empty are removed too. Elements that were empty before stay, such as a link's target.
      while (at > 1 && opened(pieces.get(at - 1)) != null && pieces.get(at).startsWith("</") && at < pieces.size() - 1) {
        pieces.subList(at - 1, at + 1).clear();
        at--;
      }
    }
    if (!typed.isEmpty()) insert(start, typed, formats, mark);
  }

  private void insert(int offset, String typed, Collection<String> formats, String mark) {
    // Tags can separate the characters around the offset: chooses the position that needs the fewest new tags.
    int place = 0;
    int least = Integer.MAX_VALUE;
    int last = Math.min(find(offset), pieces.size() - 1);
    for (int at = offset == 0 ? 1 : find(offset - 1) + 1; at <= last; at++) {
      List<String> around = around(at);
      long unwanted = around.stream().filter(tag -> !isWanted(tag, formats, mark)).count();
      int cost = 100 * (int) (unwanted + missing(around, formats, mark).size()) + around.size();
      if (cost < least) {
        least = cost;
        place = at;
      }
    }
    insertAt(place, typed, formats, mark);
  }

  private void insertAt(int place, String typed, Collection<String> formats, String mark) {
    List<String> around = around(place);
    int kept = 0;
    while (kept < around.size() && isWanted(around.get(kept), formats, mark)) kept++;
    List<String> cut = around.subList(kept, around.size());
    List<String> own = new ArrayList<>(cut);
    own.removeIf(tag -> !isWanted(tag, formats, mark));
    own.addAll(missing(around, formats, mark));
    // An element that begins here isn't split, which would leave an empty one before the text.
    for (; !cut.isEmpty() && opened(pieces.get(place - 1)) != null; place--) cut.remove(cut.size() - 1);
    String text = typed.replace("&", "&amp;").replace("<", "&lt;").replace("\n", "<br>");
    String html =
        closing(cut) + String.join("", own) + text + closing(own) + String.join("", cut);
    pieces.addAll(place, split(html));
  }

  private static boolean isWanted(String tag, Collection<String> formats, String mark) {
    String format = FORMATS.get(opened(tag));
    if (format == null) return true;
    return format.equals("mark") && mark != null ? tag.equals(mark) : formats.contains(format);
  }

  private static List<String> missing(List<String> around, Collection<String> formats, String mark) {
    List<String> tags = new ArrayList<>();
    for (String format : formats) {
      boolean isThere = around.stream().anyMatch(tag -> format.equals(FORMATS.get(opened(tag))));
      if (!isThere && TAGS.containsKey(format)) tags.add(TAGS.get(format));
    }
    if (mark != null && !around.contains(mark)) tags.add(mark);
    return tags;
  }

  private static String closing(List<String> tags) {
    StringBuilder html = new StringBuilder();
    for (String tag : tags) html.insert(0, "</" + opened(tag) + ">");
    return html.toString();
  }

  /** Returns the opening tags of the elements around a piece, from the outside in, without the field's own tag. */
  private List<String> around(int at) {
    List<String> open = new ArrayList<>();
    for (String piece : pieces.subList(1, at)) {
      if (opened(piece) != null) open.add(piece);
      else if (piece.startsWith("</")) open.remove(open.size() - 1);
    }
    return open;
  }

  /** Returns the index of the piece with the character at an offset, which counts UTF-16 units. */
  private int find(int offset) {
    int at = 0;
    for (int rest = offset; at < pieces.size(); at++) {
      int width = shown(pieces.get(at)).length();
      if (rest < width) break;
      rest -= width;
    }
    return at;
  }

  private static List<String> split(String html) {
    List<String> pieces = new ArrayList<>();
    for (Matcher piece = PIECE.matcher(html); piece.find(); ) pieces.add(piece.group());
    return pieces;
  }
}
