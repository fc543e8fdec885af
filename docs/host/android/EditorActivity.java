package com.example.app;

import android.os.Bundle;
import android.os.Handler;
import android.os.Looper;
import com.facebook.react.ReactActivity;
import com.facebook.react.ReactActivityDelegate;
import com.facebook.react.defaults.DefaultReactActivityDelegate;

/** Shows one post, and stores it whenever the writer pauses, leaves the app or goes back. */
public final class EditorActivity extends ReactActivity implements TessaroBridge.Screen {
  private final Handler main = new Handler(Looper.getMainLooper());
  private final Runnable askForPost = () -> TessaroBridge.send("requestGetHtml", null);
  /** The editor answers from its "editorDidMount" on. */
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
    TessaroBridge.screen = this;
    // React Native draws the screen anew, and its fragments can't be brought back.
    super.onCreate(null);
    // When a text that is written in goes, Android gives its focus to the first view that takes it: else the title.
    findViewById(android.R.id.content).setFocusableInTouchMode(true);
  }

  @Override
  public void editorDidMount() {
    main.post(() -> isMounted = true);
  }

  /** It comes with each letter. */
  @Override
  public void editorDidAutosave() {
    main.removeCallbacks(askForPost);
    main.postDelayed(askForPost, 1000);
  }

  @Override
  public void receivePost(String html, String title, boolean isChanged) {
    main.post(
        () -> {
          // What comes before this post is there is still the former one.
          if (isMounted && isChanged) PostStore.save(html, title);
          if (isClosing) finish();
        });
  }

  @Override
  protected void onPause() {
    if (isMounted) askForPost.run();
    super.onPause();
  }

  /** The editor had no use for the button. Nothing is kept of a post once its view is gone. */
  @Override
  public void invokeDefaultOnBackPressed() {
    isClosing = isMounted;
    if (isMounted) askForPost.run();
    else finish();
  }
}
