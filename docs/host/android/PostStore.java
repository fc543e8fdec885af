package com.example.app;

/**
 * A placeholder for the record of a post on the phone's disk. Before your app stores the post on the site, it has to
 * compare the two, or it replaces what was written elsewhere: docs/hosting.md says how.
 */
final class PostStore {
  static String html = "<!-- vt:paragraph -->\n<p>Hello</p>\n<!-- /vt:paragraph -->";
  static String title = "First";

  static void save(String newHtml, String newTitle) {
    html = newHtml;
    title = newTitle;
  }
}
