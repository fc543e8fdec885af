package com.example.app;

import android.content.ClipData;
import android.content.ClipboardManager;
import android.content.Context;
import android.graphics.Color;
import android.graphics.Typeface;
import android.text.Editable;
import android.text.InputFilter;
import android.text.InputType;
import android.text.Spanned;
import android.text.TextWatcher;
import android.text.style.ForegroundColorSpan;
import android.text.style.StrikethroughSpan;
import android.text.style.StyleSpan;
import android.view.Gravity;
import android.view.KeyEvent;
import android.view.View;
import android.view.inputmethod.EditorInfo;
import android.view.inputmethod.InputConnection;
import android.view.inputmethod.InputConnectionWrapper;
import android.view.inputmethod.InputMethodManager;
import android.widget.EditText;
import com.facebook.react.bridge.Arguments;
import com.facebook.react.bridge.ReactContext;
import com.facebook.react.bridge.ReadableMap;
import com.facebook.react.bridge.WritableArray;
import com.facebook.react.bridge.WritableMap;
import com.facebook.react.uimanager.PixelUtil;
import com.facebook.react.uimanager.UIManagerHelper;
import com.facebook.react.uimanager.events.Event;
import java.util.ArrayDeque;
import java.util.ArrayList;
import java.util.Deque;
import java.util.List;
import java.util.Map;
import java.util.regex.Matcher;
import java.util.regex.Pattern;

/** A minimal view for rich text. It shows a picture within the text as an empty space, and preserves its HTML. */
final class MarquetView extends EditText {
  private static final int BACKSPACE = 8;
  private static final int ENTER = 13;
  private static final int DELETE = 46;
  private static final Map<String, Integer> HEADING_SIZES =
      Map.of("h1", 28, "h2", 24, "h3", 21, "h4", 18, "h5", 16, "h6", 16);
  private static final Pattern CLOSING_BREAKS = Pattern.compile("(?:<br>)+(?=</p>$)");
  private static final Pattern TEXT_COLOR = Pattern.compile("(?<!-)color:\\s*(#[0-9a-fA-F]{6})");

  /** The values of the properties with the same names. */
  List<String> triggerKeyCodes = List.of();

  List<String> activeFormats = List.of();
  /** Whether this is the label of a button: the editor makes the view as wide as the text. */
  boolean isAsWideAsText;

  /** The opening tag of the colour that the next typed text gets, or null. */
  String mark;

  /** The value of the property with the same name. */
  float fontSize = 16;

  private String tag = "p";
  private FieldHtml html = new FieldHtml("", "p");
  private int eventCount;
  /** The `number` of the last text that this view took from the editor. */
  private int number;
  private int linkColor = Color.BLUE;
  /** Whether the editor is changing the text. Such changes aren't reported back. */
  private boolean isTaking;

  private final List<Object> styles = new ArrayList<>();
  private int reportedWidth;
  private int reportedHeight;

  MarquetView(Context context) {
    super(context);
    setBackground(null);
    // The theme's background leaves its padding behind, and React Native sets a padding only if it isn't 0.
    setPadding(0, 0, 0, 0);
    setGravity(Gravity.TOP | Gravity.START);
    setCorrected(true);
    // Keyboards would otherwise hide the post and its tools behind a field of their own when the phone is turned.
    setImeOptions(EditorInfo.IME_FLAG_NO_FULLSCREEN);
    setFilters(new InputFilter[] {this::reportAsKey});
    addTextChangedListener(
        new TextWatcher() {
          @Override
          public void beforeTextChanged(CharSequence text, int start, int count, int after) {}

          @Override
          public void onTextChanged(CharSequence text, int start, int before, int count) {
            if (!isTaking) edited(text, start, before, count);
          }

          @Override
          public void afterTextChanged(Editable text) {}
        });
  }

  // What the editor sends to this view.

  /** Sets whether the keyboard corrects words and begins sentences with a capital letter. */
  void setCorrected(boolean isCorrected) {
    int help =
        isCorrected
            ? InputType.TYPE_TEXT_FLAG_CAP_SENTENCES | InputType.TYPE_TEXT_FLAG_AUTO_CORRECT
            : InputType.TYPE_TEXT_FLAG_NO_SUGGESTIONS;
    setInputType(InputType.TYPE_CLASS_TEXT | InputType.TYPE_TEXT_FLAG_MULTI_LINE | help);
  }

  void take(ReadableMap text) {
    int count = text.hasKey("eventCount") ? text.getInt("eventCount") : -1;
    // The user has typed since the editor sent this text, so it is outdated.
    if (count >= 0 && count <= eventCount) return;
    eventCount = Math.max(eventCount, count);
    if (text.hasKey("number")) number = text.getInt("number");
    tag = text.getString("tag");
    html = new FieldHtml(text.getString("text"), tag);
    if (text.hasKey("linkTextColor")) linkColor = Color.parseColor(text.getString("linkTextColor"));
    int start = getSelectionStart();
    int end = getSelectionEnd();
    if (text.hasKey("selection")) {
      Matcher breaks = CLOSING_BREAKS.matcher(html.toString());
      int uncounted = breaks.find() ? breaks.group().length() / "<br>".length() : 0;
      ReadableMap selection = text.getMap("selection");
      start = selection.getInt("start") + uncounted;
      end = selection.getInt("end") + uncounted;
    }
    isTaking = true;
    String shown = html.text();
    if (!shown.contentEquals(getText())) setText(shown);
    setSelection(clamp(start), clamp(end));
    isTaking = false;
    style();
    applySize();
  }

  private int clamp(int offset) {
    return Math.max(0, Math.min(offset, length()));
  }

  // What this view reports to the editor.

  /** Leaves a long press to the editor, which drags the block, unless the user is writing in this text. */
  @Override
  public boolean performLongClick() {
    return hasFocus() && super.performLongClick();
  }

  private void edited(CharSequence text, int start, int before, int count) {
    // Keyboards replace the whole word with each letter. The letters that stay the same must keep their formats.
    String old = html.text();
    boolean isWord = before > 1 && count > 1;
    while (before > 0 && count > 0 && isSame(old.charAt(start), text.charAt(start))) {
      start++;
      before--;
      count--;
    }
    while (before > 0 && count > 0 && isSame(old.charAt(start + before - 1), text.charAt(start + count - 1))) {
      before--;
      count--;
    }
    if (before == 0 && count == 0) return;
    String typed = text.subSequence(start, start + count).toString();
    html.replace(start, start + before, typed, activeFormats, mark, isWord);
    style();
    WritableMap change = Arguments.createMap();
    change.putString("text", html.toString());
    sendCounted("topChange", change);
    reportSize();
  }

  /** Whether two characters are the same. Halves of emojis never are, because an emoji changes as a whole. */
  private static boolean isSame(char one, char other) {
    return one == other && !Character.isSurrogate(one);
  }

  @Override
  protected void onSelectionChanged(int start, int end) {
    super.onSelectionChanged(start, end);
    // The superclass's constructor calls this method before the fields of this class are set.
    if (html == null || isTaking) return;
    WritableMap selection = Arguments.createMap();
    selection.putString("text", html.toString());
    selection.putInt("selectionStart", start);
    selection.putInt("selectionEnd", end);
    sendCounted("topSelectionChange", selection);
  }

  /** Reports Enter and the trigger characters as keys, and doesn't insert them. */
  private CharSequence reportAsKey(
      CharSequence source, int from, int to, Spanned text, int start, int end) {
    String typed = source.subSequence(from, to).toString();
    boolean isEnter = typed.equals("\n");
    if (isTaking || !(isEnter || triggerKeyCodes.contains(typed))) return null;
    sendKey(isEnter ? ENTER : typed.charAt(0));
    return text.subSequence(start, end);
  }

  /** Reports the delete keys of hardware keyboards. Some on-screen keyboards send these keys too. */
  @Override
  public boolean onKeyDown(int code, KeyEvent event) {
    if (code == KeyEvent.KEYCODE_DEL) sendKey(BACKSPACE);
    if (code == KeyEvent.KEYCODE_FORWARD_DEL) sendKey(DELETE);
    return super.onKeyDown(code, event);
  }

  @Override
  public InputConnection onCreateInputConnection(EditorInfo info) {
    return new InputConnectionWrapper(super.onCreateInputConnection(info), true) {
      @Override
      public boolean deleteSurroundingText(int before, int after) {
        sendKey(before > 0 ? BACKSPACE : DELETE);
        return super.deleteSurroundingText(before, after);
      }
    };
  }

  private void sendKey(int keyCode) {
    WritableMap key = Arguments.createMap();
    key.putInt("keyCode", keyCode);
    key.putBoolean("firedAfterTextChanged", false);
    sendCounted("topKeyDown", key);
  }

  /**
   * Reports the pasted content, and leaves it to the editor to insert it. What is cut or copied keeps its formats and
   * links.
   */
  @Override
  public boolean onTextContextMenuItem(int id) {
    ClipboardManager clipboard =
        (ClipboardManager) getContext().getSystemService(Context.CLIPBOARD_SERVICE);
    if ((id == android.R.id.cut || id == android.R.id.copy) && hasSelection()) {
      int start = Math.min(getSelectionStart(), getSelectionEnd());
      int end = Math.max(getSelectionStart(), getSelectionEnd());
      ClipData taken =
          ClipData.newHtmlText(null, html.text().substring(start, end), html.part(start, end));
      boolean isHandled = super.onTextContextMenuItem(id);
      clipboard.setPrimaryClip(taken);
      return isHandled;
    }
    if (id != android.R.id.paste && id != android.R.id.pasteAsPlainText) {
      return super.onTextContextMenuItem(id);
    }
    ClipData clip = clipboard.getPrimaryClip();
    if (clip == null) return true;
    ClipData.Item item = clip.getItemAt(0);
    String pastedHtml = id == android.R.id.paste ? item.getHtmlText() : null;
    WritableArray files = Arguments.createArray();
    if (clip.getDescription().hasMimeType("image/*") && item.getUri() != null) {
      files.pushString(item.getUri().toString());
    }
    WritableMap paste = Arguments.createMap();
    paste.putString("pastedText", item.getText() == null ? "" : item.getText().toString());
    paste.putString("pastedHtml", pastedHtml == null ? "" : pastedHtml);
    paste.putArray("files", files);
    send("topPaste", paste);
    return true;
  }

  /** Keeps the text where it is. Android would scroll each new line into the view until the editor makes it higher. */
  @Override
  public void scrollTo(int x, int y) {
    super.scrollTo(0, 0);
  }

  /**
   * Closes the keyboard if no other text takes it over. Android leaves it open when the text that has it is removed,
   * such as an empty paragraph behind a picture.
   */
  @Override
  protected void onDetachedFromWindow() {
    InputMethodManager keyboard =
        (InputMethodManager) getContext().getSystemService(Context.INPUT_METHOD_SERVICE);
    View root = getRootView();
    if (keyboard.isActive(this)) {
      root.postDelayed(
          () -> {
            View focused = root.findFocus();
            if (focused != null && focused.onCheckIsTextEditor()) return;
            keyboard.hideSoftInputFromWindow(root.getWindowToken(), 0);
          },
          300);
    }
    super.onDetachedFromWindow();
  }

  @Override
  protected void onSizeChanged(int width, int height, int oldWidth, int oldHeight) {
    super.onSizeChanged(width, height, oldWidth, oldHeight);
    if (width != oldWidth) reportSize();
  }

  /** Reports the size of the content, because React Native never measures this view. */
  void reportSize() {
    post(
        () -> {
          if (getWidth() == 0) return;
          int anySize = MeasureSpec.makeMeasureSpec(0, MeasureSpec.UNSPECIFIED);
          int exactWidth = MeasureSpec.makeMeasureSpec(getWidth(), MeasureSpec.EXACTLY);
          measure(isAsWideAsText ? anySize : exactWidth, anySize);
          int width = getMeasuredWidth();
          measure(exactWidth, anySize);
          int height = getMeasuredHeight();
          // Restores the view's layout, which is React Native's to change.
          measure(exactWidth, MeasureSpec.makeMeasureSpec(getHeight(), MeasureSpec.EXACTLY));
          layout(getLeft(), getTop(), getRight(), getBottom());
          if (width == reportedWidth && height == reportedHeight) return;
          reportedWidth = width;
          reportedHeight = height;
          WritableMap size = Arguments.createMap();
          size.putDouble("width", PixelUtil.toDIPFromPixel(width));
          size.putDouble("height", PixelUtil.toDIPFromPixel(height));
          WritableMap data = Arguments.createMap();
          data.putMap("contentSize", size);
          send("topContentSizeChange", data);
        });
  }

  private void sendCounted(String name, WritableMap data) {
    data.putInt("eventCount", ++eventCount);
    data.putInt("number", number);
    send(name, data);
  }

  private void send(String name, WritableMap data) {
    ReactContext context = (ReactContext) getContext();
    int surface = UIManagerHelper.getSurfaceId(this);
    UIManagerHelper.getEventDispatcher(context).dispatchEvent(new Report(surface, getId(), name, data));
  }

  private static final class Report extends Event<Report> {
    private final String name;
    private final WritableMap data;

    Report(int surface, int view, String name, WritableMap data) {
      super(surface, view);
      this.name = name;
      this.data = data;
    }

    @Override
    public String getEventName() {
      return name;
    }

    /** Events must not be merged, because each one reports a different edit. */
    @Override
    public boolean canCoalesce() {
      return false;
    }

    @Override
    protected WritableMap getEventData() {
      return data;
    }
  }

  // How the text is displayed.

  /** Makes headings bold, and larger than texts unless the user or the theme has chosen a size. */
  void applySize() {
    Integer heading = HEADING_SIZES.get(tag);
    setTypeface(Typeface.DEFAULT, heading == null ? Typeface.NORMAL : Typeface.BOLD);
    setTextSize(heading != null && fontSize == 16 ? heading : fontSize);
    reportSize();
  }

  private void style() {
    Editable text = getText();
    for (Object style : styles) text.removeSpan(style);
    styles.clear();
    Deque<String> tags = new ArrayDeque<>();
    Deque<Integer> starts = new ArrayDeque<>();
    int at = 0;
    for (String piece : html.pieces) {
      at += FieldHtml.shown(piece).length();
      if (FieldHtml.opened(piece) != null) {
        tags.push(piece);
        starts.push(at);
      } else if (piece.startsWith("</")) {
        Object style = styleOf(tags.pop());
        int start = starts.pop();
        if (style == null || start == at) continue;
        text.setSpan(style, start, at, Spanned.SPAN_EXCLUSIVE_EXCLUSIVE);
        styles.add(style);
      }
    }
  }

  private Object styleOf(String tag) {
    if (FieldHtml.opened(tag).equals("a")) return new ForegroundColorSpan(linkColor);
    String format = FieldHtml.FORMATS.get(FieldHtml.opened(tag));
    if (format == null) return null;
    switch (format) {
      case "bold":
        return new StyleSpan(Typeface.BOLD);
      case "italic":
        return new StyleSpan(Typeface.ITALIC);
      case "strikethrough":
        return new StrikethroughSpan();
      default:
        Matcher color = TEXT_COLOR.matcher(tag);
        return color.find() ? new ForegroundColorSpan(Color.parseColor(color.group(1))) : null;
    }
  }
}
