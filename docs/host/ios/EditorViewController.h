#import <UIKit/UIKit.h>

/** Shows one post, and calls `save` whenever the user stops typing, leaves the app or closes the screen. */
@interface EditorViewController : UIViewController
@property (copy) NSString *html;
@property (copy) NSString *postTitle;
@property (copy) void (^save)(NSString *html, NSString *title);
- (void)close;
@end
