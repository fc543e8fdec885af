#import <UIKit/UIKit.h>

/**
 * Shows one post, and calls `save` whenever the user stops typing, leaves the app or closes the screen. `save` has to
 * write the post to the phone's disk. Before your app stores it on the site, it has to compare the two, or it replaces
 * what was written elsewhere: docs/hosting.md says how.
 */
@interface EditorViewController : UIViewController
@property (copy) NSString *html;
@property (copy) NSString *postTitle;
@property (copy) void (^save)(NSString *html, NSString *title);
- (void)close;
@end
