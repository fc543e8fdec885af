package com.example.app;

import android.app.Application;
import android.view.View;
import com.facebook.react.PackageList;
import com.facebook.react.ReactApplication;
import com.facebook.react.ReactHost;
import com.facebook.react.ReactNativeApplicationEntryPoint;
import com.facebook.react.ReactPackage;
import com.facebook.react.defaults.DefaultReactHost;
import java.util.List;

public final class HostApplication extends Application implements ReactApplication {
  private ReactHost host;

  @Override
  public void onCreate() {
    super.onCreate();
    // React Native looks at the first language that the phone knows, and not at the one in use. Only with this
    // property does it lay out the screen from right to left.
    boolean isRightToLeft =
        getResources().getConfiguration().getLayoutDirection() == View.LAYOUT_DIRECTION_RTL;
    System.setProperty("FORCE_RTL_FOR_TESTING", String.valueOf(isRightToLeft));
    ReactNativeApplicationEntryPoint.loadReactNative(this);
  }

  @Override
  public ReactHost getReactHost() {
    if (host == null) {
      List<ReactPackage> packages = new PackageList(this).getPackages();
      packages.add(new TessaroPackage());
      host =
          DefaultReactHost.getDefaultReactHost(
              this,
              packages,
              "index",
              "index.android.bundle",
              null,
              null,
              // Developer support is off: the script is part of the app, and isn't loaded from a server.
              false,
              List.of(),
              error -> {
                throw new RuntimeException(error);
              },
              null);
    }
    return host;
  }
}
