#import <React/RCTEventEmitter.h>

/** The screen that contains the editor. Its methods are called on React Native's module thread. */
@protocol EditorScreen
- (void)editorDidMount;
- (void)editorDidAutosave;
- (void)receivePost:(NSString *)html title:(NSString *)title isChanged:(BOOL)isChanged;
@end

/** A minimal native module. It forwards the post to the screen, and answers every request that needs an answer. */
@interface HostBridge : RCTEventEmitter
@property (class, weak) id<EditorScreen> screen;

/** Sends an event to the editor. `payload` is nil or a dictionary. */
+ (void)send:(NSString *)event payload:(NSDictionary *)payload;
@end
