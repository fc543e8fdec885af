package com.example.app;

import android.content.Context;
import android.view.inputmethod.InputMethodManager;
import com.facebook.react.bridge.ReadableArray;
import com.facebook.react.bridge.ReadableMap;
import com.facebook.react.uimanager.SimpleViewManager;
import com.facebook.react.uimanager.ThemedReactContext;
import com.facebook.react.uimanager.ViewManagerDelegate;
import com.facebook.react.viewmanagers.MarquetManagerDelegate;
import com.facebook.react.viewmanagers.MarquetManagerInterface;
import java.util.ArrayList;
import java.util.List;

final class MarquetManager extends SimpleViewManager<MarquetView>
    implements MarquetManagerInterface<MarquetView> {
  private final ViewManagerDelegate<MarquetView> delegate = new MarquetManagerDelegate<>(this);
  /** The view that was last told to take the focus and hasn't taken it yet. */
  private MarquetView next;

  @Override
  public String getName() {
    return "Marquet";
  }

  @Override
  protected ViewManagerDelegate<MarquetView> getDelegate() {
    return delegate;
  }

  /** Creates a view. React Native itself reports when the view gets or loses the focus. */
  @Override
  protected MarquetView createViewInstance(ThemedReactContext context) {
    return new MarquetView(context);
  }

  /** Applies the padding, because the reported height includes it. */
  @Override
  public void setPadding(MarquetView view, int left, int top, int right, int bottom) {
    view.setPadding(left, top, right, bottom);
    view.reportSize();
  }

  @Override
  public void setText(MarquetView view, ReadableMap text) {
    view.take(text);
  }

  @Override
  public void setTriggerKeyCodes(MarquetView view, ReadableArray characters) {
    view.triggerKeyCodes = read(characters);
  }

  @Override
  public void setActiveFormats(MarquetView view, ReadableArray formats) {
    view.activeFormats = read(formats);
  }

  private static List<String> read(ReadableArray texts) {
    List<String> list = new ArrayList<>();
    for (int at = 0; texts != null && at < texts.size(); at++) list.add(texts.getString(at));
    return list;
  }

  @Override
  public void setDisableAutocorrection(MarquetView view, boolean isDisabled) {
    view.setCorrected(!isDisabled);
  }

  @Override
  public void setPlaceholder(MarquetView view, String text) {
    view.setHint(text);
  }

  @Override
  public void setPlaceholderTextColor(MarquetView view, Integer color) {
    if (color != null) view.setHintTextColor(color);
  }

  @Override
  public void setColor(MarquetView view, Integer color) {
    if (color != null) view.setTextColor(color);
  }

  @Override
  public void setFontSize(MarquetView view, float points) {
    view.fontSize = points == 0 ? 16 : points;
    view.applySize();
  }

  @Override
  public void setLineHeight(MarquetView view, float factor) {
    view.setLineSpacing(0, factor == 0 ? 1 : factor);
    view.reportSize();
  }

  @Override
  public void setMinWidth(MarquetView view, float points) {
    view.isAsWideAsText = points > 0;
    view.reportSize();
  }

  /**
   * Focuses a view and opens the keyboard. React Native runs commands before it adds new views to the screen. A view
   * that isn't on the screen yet would get no keyboard, and Android would move its caret to the end. So such a view
   * takes the focus later, unless another view is told to take it meanwhile.
   */
  @Override
  public void focus(MarquetView view) {
    next = view;
    if (view.isAttachedToWindow()) takeFocus(view);
    else view.post(() -> takeFocus(view));
  }

  private void takeFocus(MarquetView view) {
    if (next != view) return;
    next = null;
    view.requestFocus();
    keyboard(view).showSoftInput(view, 0);
  }

  @Override
  public void blur(MarquetView view) {
    if (next == view) next = null;
    if (!view.hasFocus()) return;
    keyboard(view).hideSoftInputFromWindow(view.getWindowToken(), 0);
    view.clearFocus();
  }

  private static InputMethodManager keyboard(MarquetView view) {
    return (InputMethodManager) view.getContext().getSystemService(Context.INPUT_METHOD_SERVICE);
  }

  @Override
  public void markFormatting(MarquetView view, String color) {
    view.mark =
        "<mark style=\"background-color:rgba(0, 0, 0, 0);color:" + color + "\" class=\"has-inline-color\">";
  }

  @Override
  public void removeMarkFormatting(MarquetView view) {
    view.mark = null;
  }

  // Styles and options that this view doesn't support.

  @Override public void setDeleteEnter(MarquetView view, boolean value) {}
  @Override public void setBlockType(MarquetView view, ReadableMap value) {}
  @Override public void setMaxImagesWidth(MarquetView view, float value) {}
  @Override public void setFontFamily(MarquetView view, String value) {}
  @Override public void setFontWeight(MarquetView view, String value) {}
  @Override public void setFontStyle(MarquetView view, String value) {}
  @Override public void setTextAlign(MarquetView view, String value) {}
  @Override public void setMaxWidth(MarquetView view, float value) {}
  @Override public void setId(MarquetView view, String value) {}
  @Override public void setDisableEditingMenu(MarquetView view, boolean value) {}
  @Override public void setIsMultiline(MarquetView view, boolean value) {}
  @Override public void setSelectionColor(MarquetView view, Integer value) {}
  @Override public void setBlockUseDefaultFont(MarquetView view, boolean value) {}
}
