#import <RCTDefaultReactNativeFactoryDelegate.h>
#import <RCTReactNativeFactory.h>
#import <ReactAppDependencyProvider/RCTAppDependencyProvider.h>

#import "EditorViewController.h"
#import "HostBridge.h"

/** The script comes with the app: there is no server to ask for it. */
@interface ShippedScript : RCTDefaultReactNativeFactoryDelegate
@end

@implementation ShippedScript

- (NSURL *)bundleURL
{
  return [NSBundle.mainBundle URLForResource:@"main" withExtension:@"jsbundle"];
}

@end

/** One runtime serves all posts. */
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
  /** The editor answers from its "editorDidMount" on. */
  BOOL _isMounted;
  BOOL _isClosing;
}

- (void)loadView
{
  HostBridge.screen = self;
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
    [HostBridge send:@"requestGetHtml" payload:nil];
  }
}

/** Call it instead of dismissing the screen: nothing is kept of a post once its view is gone. */
- (void)close
{
  _isClosing = YES;
  if (_isMounted) {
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

/** It comes with each letter. */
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
    // What comes before this post is there is still the former one.
    if (self->_isMounted && isChanged) {
      self.save(html, title);
    }
    if (self->_isClosing) {
      [self dismissViewControllerAnimated:YES completion:nil];
    }
  });
}

@end
