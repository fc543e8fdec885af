#import "HostBridge.h"

#import <React/RCTInitializing.h>
#import <TessaroSpec/TessaroSpec.h>
#import <UIKit/UIKit.h>

using namespace facebook::react;

/** The bridge that was created last. React Native creates one only to read its type, and then the one that it uses. */
static HostBridge *latest;
static __weak id<EditorScreen> screen;

@interface HostBridge () <NativeTessaroBridgeSpec, RCTInitializing>
@end

@implementation HostBridge {
  bool _isDark;
}

RCT_EXPORT_MODULE(TessaroBridge)

+ (id<EditorScreen>)screen
{
  return screen;
}

+ (void)setScreen:(id<EditorScreen>)next
{
  screen = next;
}

+ (void)send:(NSString *)event payload:(NSDictionary *)payload
{
  [latest sendEventWithName:event body:payload];
}

- (instancetype)init
{
  return latest = [super init];
}

- (std::shared_ptr<TurboModule>)getTurboModule:(const ObjCTurboModule::InitParams &)params
{
  return std::make_shared<NativeTessaroBridgeSpecJSI>(params);
}

+ (BOOL)requiresMainQueueSetup
{
  return YES;
}

- (void)initialize
{
  _isDark = UIScreen.mainScreen.traitCollection.userInterfaceStyle == UIUserInterfaceStyleDark;
}

- (ModuleConstants<JS::NativeTessaroBridge::Constants>)constantsToExport
{
  return [self getConstants];
}

- (ModuleConstants<JS::NativeTessaroBridge::Constants>)getConstants
{
  return typedConstants<JS::NativeTessaroBridge::Constants>({.isInitialColorSchemeDark = _isDark});
}

- (NSArray<NSString *> *)supportedEvents
{
  return @[
    @"requestGetHtml", @"toggleHTMLMode", @"setTitle", @"updateHtml", @"replaceBlock", @"mediaAppend",
    @"updateEditorSettings", @"updateCapabilities", @"showNotice", @"showEditorHelp", @"onContentUpdate",
    @"mediaUpload", @"mediaSave", @"onUndoPressed", @"onRedoPressed", @"setFocusOnTitle",
    @"featuredImageIdNativeUpdated", @"postHasBeenJustSaved", @"notifyModalClosed", @"connectionStatusChange",
    @"preferredColorScheme"
  ];
}

#pragma mark - Requests about the post

- (void)editorDidMount:(NSArray *)unsupportedBlockNames
{
  [screen editorDidMount];
}

- (void)editorDidAutosave
{
  [screen editorDidAutosave];
}

- (void)provideToNative_Html:(NSString *)html
                       title:(NSString *)title
                     changed:(BOOL)changed
                      counts:(JS::NativeTessaroBridge::ContentCounts &)counts
{
  [screen receivePost:html title:title isChanged:changed];
}

#pragma mark - Requests that need an answer

- (void)fetchRequest:(NSString *)path resolve:(RCTPromiseResolveBlock)resolve reject:(RCTPromiseRejectBlock)reject
{
  reject(@"404", @"Not offered yet", nil);
}

- (void)postRequest:(NSString *)path
               data:(NSDictionary *)data
            resolve:(RCTPromiseResolveBlock)resolve
             reject:(RCTPromiseRejectBlock)reject
{
  reject(@"404", @"Not offered yet", nil);
}

- (void)requestConnectionStatus:(RCTResponseSenderBlock)callback
{
  callback(@[ @YES ]);
}

- (void)requestMediaPickFrom:(NSString *)source
                  mediaTypes:(NSArray *)mediaTypes
                    multiple:(BOOL)multiple
                    callback:(RCTResponseSenderBlock)callback
{
  callback(@[ NSNull.null ]);
}

- (void)requestMediaEditor:(NSString *)mediaUrl callback:(RCTResponseSenderBlock)callback
{
  callback(@[ NSNull.null ]);
}

- (void)requestMediaImport:(NSString *)url callback:(RCTResponseSenderBlock)callback
{
  // Refuses the file. The file stays in the post, and the editor shows that it isn't on the site.
  callback(@[ @0, @"" ]);
}

- (void)getOtherMediaOptions:(NSArray *)mediaTypes callback:(RCTResponseSenderBlock)callback
{
  callback(@[ @[] ]);
}

- (void)requestBlockTypeImpressions:(RCTResponseSenderBlock)callback
{
  callback(@[ @{} ]);
}

- (void)requestFocalPointPickerTooltipShown:(RCTResponseSenderBlock)callback
{
  callback(@[ @YES ]);
}

- (void)showUserSuggestions:(RCTPromiseResolveBlock)resolve reject:(RCTPromiseRejectBlock)reject
{
  reject(@"cancelled", @"Not offered yet", nil);
}

- (void)showXpostSuggestions:(RCTPromiseResolveBlock)resolve reject:(RCTPromiseRejectBlock)reject
{
  reject(@"cancelled", @"Not offered yet", nil);
}

- (void)logException:(JS::NativeTessaroBridge::ExceptionReport &)report callback:(RCTResponseSenderBlock)callback
{
  NSLog(@"%@: %@\n%@", report.type(), report.message(), report.stack());
  callback(@[]);
}

#pragma mark - Requests that need no answer

// clang-format off
- (void)editorDidLayout {}
- (void)toggleUndoButton:(BOOL)isDisabled {}
- (void)toggleRedoButton:(BOOL)isDisabled {}
- (void)requestPreview {}
- (void)mediaUploadSync {}
// Stop the upload, but keep the file and never report state 4, because undo may bring the file back into the post.
- (void)requestImageUploadCancel:(double)mediaId {}
- (void)requestImageUploadCancelDialog:(double)mediaId {}
- (void)requestImageFailedRetryDialog:(double)mediaId {}
- (void)requestImageFullscreenPreview:(NSString *)url originalUrl:(NSString *)originalUrl {}
- (void)requestEmbedFullscreenPreview:(NSString *)html title:(NSString *)title {}
- (void)setFeaturedImage:(double)mediaId {}
- (void)requestUnsupportedBlockFallback:(NSString *)html clientId:(NSString *)clientId blockName:(NSString *)blockName blockTitle:(NSString *)blockTitle {}
- (void)actionButtonPressed:(NSString *)buttonId {}
- (void)setBlockTypeImpressions:(NSDictionary *)impressions {}
- (void)setFocalPointPickerTooltipShown:(BOOL)shown {}
- (void)requestContactCustomerSupport {}
- (void)requestGotoCustomerSupportOptions {}
- (void)generateHapticFeedback {}
- (void)showAndroidSoftKeyboard {}
- (void)hideAndroidSoftKeyboard {}
- (void)sendEventToHost:(NSString *)name properties:(NSDictionary *)properties {}
- (void)editorDidEmitLog:(NSString *)message level:(double)level {}
// clang-format on

@end
