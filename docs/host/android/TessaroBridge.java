package com.example.app;

import android.app.Activity;
import android.content.Context;
import android.content.res.Configuration;
import android.util.Log;
import android.view.View;
import android.view.ViewTreeObserver;
import android.view.inputmethod.InputMethodManager;
import com.facebook.react.bridge.Arguments;
import com.facebook.react.bridge.Callback;
import com.facebook.react.bridge.Promise;
import com.facebook.react.bridge.ReactApplicationContext;
import com.facebook.react.bridge.ReadableArray;
import com.facebook.react.bridge.ReadableMap;
import com.facebook.react.bridge.UiThreadUtil;
import com.facebook.react.bridge.WritableMap;
import com.veltrane.tessaro.NativeTessaroBridgeSpec;
import java.lang.ref.WeakReference;
import java.util.Map;
import java.util.function.Consumer;

/** A minimal native module. It forwards the post to the screen, and answers every request that needs an answer. */
public final class TessaroBridge extends NativeTessaroBridgeSpec {
  /** The screen that contains the editor. Its methods are called on React Native's module thread. */
  interface Screen {
    void editorDidMount();

    void editorDidAutosave();

    void receivePost(String html, String title, boolean isChanged);
  }

  /** The bridge outlives each screen, and must not keep it in memory. */
  static volatile WeakReference<Screen> screen = new WeakReference<>(null);

  private static volatile TessaroBridge latest;

  /** Whether the screen that was opened last is dark. */
  private static volatile boolean isDark;

  TessaroBridge(ReactApplicationContext context) {
    super(context);
    latest = this;
  }

  /** Sends an event to the editor. `payload` is null or a map. */
  static void send(String event, Object payload) {
    latest.getReactApplicationContext().emitDeviceEvent(event, payload);
  }

  @Override
  protected Map<String, Object> getTypedExportedConstants() {
    return Map.of("isInitialColorSchemeDark", isDark);
  }

  static boolean isDark(Context context) {
    int mode = context.getResources().getConfiguration().uiMode;
    return (mode & Configuration.UI_MODE_NIGHT_MASK) == Configuration.UI_MODE_NIGHT_YES;
  }

  /**
   * Tells the editor whether the screen is dark, before each post and at each change: React Native misses changes
   * while no editor is open, and then the next one too. The first editor reads the constant.
   */
  static void tellColors(Context context) {
    isDark = isDark(context);
    if (latest == null) return;
    WritableMap colors = Arguments.createMap();
    colors.putBoolean("isPreferredColorSchemeDark", isDark);
    send("preferredColorScheme", colors);
  }

  // Requests about the post.

  private static void tell(Consumer<Screen> message) {
    Screen current = screen.get();
    if (current != null) message.accept(current);
  }

  @Override
  public void editorDidMount(ReadableArray unsupportedBlockNames) {
    tell(Screen::editorDidMount);
  }

  @Override
  public void editorDidAutosave() {
    tell(Screen::editorDidAutosave);
  }

  @Override
  public void provideToNative_Html(String html, String title, boolean changed, ReadableMap counts) {
    tell(screen -> screen.receivePost(html, title, changed));
  }

  // Requests that need an answer.

  @Override
  public void fetchRequest(String path, boolean enableCaching, Promise promise) {
    promise.reject("404", "Not offered yet");
  }

  @Override
  public void postRequest(String path, ReadableMap data, Promise promise) {
    promise.reject("404", "Not offered yet");
  }

  @Override
  public void requestConnectionStatus(Callback callback) {
    callback.invoke(true);
  }

  @Override
  public void requestMediaPickFrom(
      String source, ReadableArray mediaTypes, boolean multiple, Callback callback) {
    callback.invoke((Object) null);
  }

  @Override
  public void requestMediaEditor(String mediaUrl, Callback callback) {
    callback.invoke((Object) null);
  }

  @Override
  public void requestMediaImport(String url, Callback callback) {
    // Refuses the file. The file stays in the post, and the editor shows that it isn't on the site.
    callback.invoke(0, "");
  }

  @Override
  public void getOtherMediaOptions(ReadableArray mediaTypes, Callback callback) {
    callback.invoke(Arguments.createArray());
  }

  @Override
  public void requestBlockTypeImpressions(Callback callback) {
    callback.invoke(Arguments.createMap());
  }

  @Override
  public void requestFocalPointPickerTooltipShown(Callback callback) {
    callback.invoke(true);
  }

  @Override
  public void showUserSuggestions(Promise promise) {
    promise.reject("cancelled", "Not offered yet");
  }

  @Override
  public void showXpostSuggestions(Promise promise) {
    promise.reject("cancelled", "Not offered yet");
  }

  @Override
  public void logException(ReadableMap report, Callback callback) {
    Log.e("Tessaro", report.toString());
    callback.invoke();
  }

  /**
   * Opens the keyboard for the focused text, after a sheet that had the keyboard was closed. If the sheet's window is
   * still there, this waits until it is gone, because Android opens the keyboard only for the focused window.
   */
  @Override
  public void showAndroidSoftKeyboard() {
    UiThreadUtil.runOnUiThread(
        () -> {
          Activity activity = getReactApplicationContext().getCurrentActivity();
          View text = activity == null ? null : activity.getCurrentFocus();
          if (text == null) return;
          if (text.hasWindowFocus()) {
            showKeyboard(text);
            return;
          }
          text.getViewTreeObserver()
              .addOnWindowFocusChangeListener(
                  new ViewTreeObserver.OnWindowFocusChangeListener() {
                    @Override
                    public void onWindowFocusChanged(boolean hasFocus) {
                      if (!hasFocus) return;
                      text.getViewTreeObserver().removeOnWindowFocusChangeListener(this);
                      text.post(() -> showKeyboard(text));
                    }
                  });
        });
  }

  private static void showKeyboard(View text) {
    Object keyboard = text.getContext().getSystemService(Context.INPUT_METHOD_SERVICE);
    ((InputMethodManager) keyboard).showSoftInput(text, 0);
  }

  // Requests that need no answer.

  @Override public void addListener(String eventName) {}
  @Override public void removeListeners(double count) {}
  @Override public void editorDidLayout() {}
  @Override public void toggleUndoButton(boolean isDisabled) {}
  @Override public void toggleRedoButton(boolean isDisabled) {}
  @Override public void requestPreview() {}
  @Override public void mediaUploadSync() {}
  // Stop the upload, but keep the file and never report state 4, because undo may bring the file back into the post.
  @Override public void requestImageUploadCancel(double mediaId) {}
  @Override public void requestImageUploadCancelDialog(double mediaId) {}
  @Override public void requestImageFailedRetryDialog(double mediaId) {}
  @Override public void requestImageFullscreenPreview(String url) {}
  @Override public void requestEmbedFullscreenPreview(String html, String title) {}
  @Override public void setFeaturedImage(double mediaId) {}
  @Override public void requestUnsupportedBlockFallback(String html, String clientId, String blockName, String blockTitle) {}
  @Override public void actionButtonPressed(String buttonId) {}
  @Override public void setBlockTypeImpressions(ReadableMap impressions) {}
  @Override public void setFocalPointPickerTooltipShown(boolean shown) {}
  @Override public void requestContactCustomerSupport() {}
  @Override public void requestGotoCustomerSupportOptions() {}
  @Override public void generateHapticFeedback() {}
  @Override public void hideAndroidSoftKeyboard() {}
  @Override public void sendEventToHost(String name, ReadableMap properties) {}
  @Override public void editorDidEmitLog(String message, double level) {}
}
