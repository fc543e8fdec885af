#import <RCTDefaultReactNativeFactoryDelegate.h>
#import <RCTReactNativeFactory.h>
#import <React/RCTConstants.h>
#import <ReactAppDependencyProvider/RCTAppDependencyProvider.h>

#import "EditorViewController.h"
#import "HostBridge.h"

/** Loads the script from the app's resources, not from a server. */
@interface ShippedScript : RCTDefaultReactNativeFactoryDelegate
@end

@implementation ShippedScript

- (NSURL *)bundleURL
{
  return [NSBundle.mainBundle URLForResource:@"main" withExtension:@"jsbundle"];
}

@end

/** Returns the factory that all editors share, so that one runtime serves all posts. */
static RCTReactNativeFactory *sharedFactory(void)
{
  static ShippedScript *script;
  static RCTReactNativeFactory *factory;
  if (!factory) {
    script = [ShippedScript new];
    script.dependencyProvider = [RCTAppDependencyProvider new];
    factory = [[RCTReactNativeFactory alloc] initWithDelegate:script];
  }
  return factory;
}

@interface EditorViewController () <EditorScreen>
@end

@implementation EditorViewController {
  /** Whether the editor has sent "editorDidMount". Before that, it answers no requests. */
  BOOL _isMounted;
  BOOL _isClosing;
  /** How many answers of the editor are on their way. */
  int _awaited;
}

- (void)loadView
{
  HostBridge.screen = self;
  // React Native hears of a change between light and dark only while an editor is open: tell it now.
  [NSNotificationCenter.defaultCenter
      postNotificationName:RCTUserInterfaceStyleDidChangeNotification
                    object:self
                  userInfo:@{RCTUserInterfaceStyleDidChangeNotificationTraitCollectionKey : self.traitCollection}];
  self.view = [sharedFactory().rootViewFactory
      viewWithModuleName:@"tessaro"
       initialProperties:@{@"initialData" : self.html, @"initialTitle" : self.postTitle, @"locale" : @"en"}];
  [NSNotificationCenter.defaultCenter addObserver:self
                                         selector:@selector(askForPost)
                                             name:UIApplicationWillResignActiveNotification
                                           object:nil];
}

- (void)askForPost
{
  if (_isMounted) {
    _awaited++;
    [HostBridge send:@"requestGetHtml" payload:nil];
  }
}

/** Requests the post also when the user swipes the screen away, which doesn't call `close`. */
- (void)viewWillDisappear:(BOOL)animated
{
  [super viewWillDisappear:animated];
  [self askForPost];
}

/**
 * Dismisses the screen after the post was received. Call this method instead of dismissing the screen yourself, because
 * the editor keeps nothing once its view is removed. If there is no answer, a second call dismisses it.
 */
- (void)close
{
  if (_isMounted && !_isClosing) {
    _isClosing = YES;
    [self askForPost];
  } else {
    [self dismissViewControllerAnimated:YES completion:nil];
  }
}

- (void)editorDidMount
{
  dispatch_async(dispatch_get_main_queue(), ^{
    self->_isMounted = YES;
  });
}

/** Requests the post a second after the last edit. The editor calls this method after each letter. */
- (void)editorDidAutosave
{
  dispatch_async(dispatch_get_main_queue(), ^{
    [NSObject cancelPreviousPerformRequestsWithTarget:self selector:@selector(askForPost) object:nil];
    [self performSelector:@selector(askForPost) withObject:nil afterDelay:1];
  });
}

- (void)receivePost:(NSString *)html title:(NSString *)title isChanged:(BOOL)isChanged
{
  dispatch_async(dispatch_get_main_queue(), ^{
    // An answer that arrives before the editor is mounted still contains the previous post.
    if (self->_isMounted && isChanged) {
      self.save(html, title);
    }
    // The answer to an earlier request may lack the last letters.
    self->_awaited = MAX(0, self->_awaited - 1);
    if (self->_isClosing && self->_awaited == 0 && !self.isBeingDismissed) {
      [self dismissViewControllerAnimated:YES completion:nil];
    }
  });
}

@end
