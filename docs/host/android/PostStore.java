package com.example.app;

/** A placeholder for the storage in which your app keeps its posts. */
final class PostStore {
  static String html = "<!-- vt:paragraph -->\n<p>Hello</p>\n<!-- /vt:paragraph -->";
  static String title = "First";

  static void save(String newHtml, String newTitle) {
    html = newHtml;
    title = newTitle;
  }
}
