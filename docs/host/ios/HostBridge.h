#import <React/RCTEventEmitter.h>

/** The screen around the editor. It is told on React Native's module thread. */
@protocol EditorScreen
- (void)editorDidMount;
- (void)editorDidAutosave;
- (void)receivePost:(NSString *)html title:(NSString *)title isChanged:(BOOL)isChanged;
@end

/** The smallest module: it passes the post on, and answers all that waits for an answer. */
@interface HostBridge : RCTEventEmitter
@property (class, weak) id<EditorScreen> screen;

/** Sends one of the events that the editor knows; `payload` is nil or a dictionary. */
+ (void)send:(NSString *)event payload:(NSDictionary *)payload;
@end
