#import <UIKit/UIKit.h>

/** Shows one post, and has it stored whenever the writer pauses, leaves the app or closes the screen. */
@interface EditorViewController : UIViewController
@property (copy) NSString *html;
@property (copy) NSString *postTitle;
@property (copy) void (^save)(NSString *html, NSString *title);
- (void)close;
@end
