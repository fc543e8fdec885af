package com.example.app;

import com.facebook.react.BaseReactPackage;
import com.facebook.react.bridge.NativeModule;
import com.facebook.react.bridge.ReactApplicationContext;
import com.facebook.react.module.model.ReactModuleInfo;
import com.facebook.react.module.model.ReactModuleInfoProvider;
import com.facebook.react.uimanager.ViewManager;
import java.util.List;
import java.util.Map;

final class TessaroPackage extends BaseReactPackage {
  @Override
  public NativeModule getModule(String name, ReactApplicationContext context) {
    return name.equals(TessaroBridge.NAME) ? new TessaroBridge(context) : null;
  }

  @Override
  public ReactModuleInfoProvider getReactModuleInfoProvider() {
    String name = TessaroBridge.NAME;
    return () ->
        Map.of(name, new ReactModuleInfo(name, TessaroBridge.class.getName(), false, false, false, true));
  }

  @Override
  public List<ViewManager> createViewManagers(ReactApplicationContext context) {
    return List.of(new MarquetManager());
  }
}
