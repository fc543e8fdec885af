package com.example.app;

import android.content.res.Configuration;
import android.os.Build;
import android.os.Bundle;
import android.os.Handler;
import android.os.Looper;
import androidx.core.view.WindowCompat;
import com.facebook.react.ReactActivity;
import com.facebook.react.ReactActivityDelegate;
import com.facebook.react.defaults.DefaultReactActivityDelegate;
import java.lang.ref.WeakReference;

/** Shows one post, and stores it whenever the user stops typing, leaves the app or goes back. */
public final class EditorActivity extends ReactActivity implements TessaroBridge.Screen {
  private final Handler main = new Handler(Looper.getMainLooper());
  private final Runnable askForPost = this::askForPost;
  /** How many answers of the editor are on their way. */
  private int awaited;
  /** Whether the editor has sent "editorDidMount". Before that, it answers no requests. */
  private boolean isMounted;
  private boolean isClosing;

  @Override
  protected ReactActivityDelegate createReactActivityDelegate() {
    return new DefaultReactActivityDelegate(this, "tessaro", true) {
      @Override
      protected Bundle getLaunchOptions() {
        Bundle properties = new Bundle();
        properties.putString("initialData", PostStore.html);
        properties.putString("initialTitle", PostStore.title);
        properties.putString("locale", "en");
        return properties;
      }
    };
  }

  @Override
  protected void onCreate(Bundle state) {
    TessaroBridge.screen = new WeakReference<>(this);
    TessaroBridge.tellColors(this);
    // No saved state is passed on: React Native renders the screen again, and its fragments can't be restored.
    super.onCreate(null);
    // When the focused text is removed, Android gives the focus to the first focusable view. This view takes it, or
    // the title would.
    findViewById(android.R.id.content).setFocusableInTouchMode(true);
    colorStatusBar();
  }

  @Override
  public void onConfigurationChanged(Configuration settings) {
    super.onConfigurationChanged(settings);
    TessaroBridge.tellColors(this);
    colorStatusBar();
  }

  /** Keeps the clock readable. Since Android 15, the editor's background is behind it, and not the theme's colour. */
  private void colorStatusBar() {
    if (Build.VERSION.SDK_INT < Build.VERSION_CODES.VANILLA_ICE_CREAM) return;
    WindowCompat.getInsetsController(getWindow(), getWindow().getDecorView())
        .setAppearanceLightStatusBars(!TessaroBridge.isDark(this));
  }

  @Override
  public void editorDidMount() {
    main.post(() -> isMounted = true);
  }

  /** Requests the post a second after the last edit. The editor calls this method after each letter. */
  @Override
  public void editorDidAutosave() {
    main.removeCallbacks(askForPost);
    main.postDelayed(askForPost, 1000);
  }

  private void askForPost() {
    awaited++;
    TessaroBridge.send("requestGetHtml", null);
  }

  @Override
  public void receivePost(String html, String title, boolean isChanged) {
    main.post(
        () -> {
          // An answer that arrives before the editor is mounted still contains the previous post.
          if (isMounted && isChanged) PostStore.save(html, title);
          // The answer to an earlier request may lack the last letters.
          if (awaited > 0) awaited--;
          if (isClosing && awaited == 0) finish();
        });
  }

  @Override
  protected void onPause() {
    if (isMounted) askForPost();
    super.onPause();
  }

  /**
   * Called when the editor doesn't handle the back button. The activity finishes only after the post was received,
   * because the editor keeps nothing once its view is removed. If there is no answer, a second press finishes it.
   */
  @Override
  public void invokeDefaultOnBackPressed() {
    if (isMounted && !isClosing) {
      isClosing = true;
      askForPost();
    } else {
      finish();
    }
  }
}
