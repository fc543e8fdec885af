#import <React/RCTViewComponentView.h>

/** The smallest text view. It shows a picture within a text as an empty place, and keeps it. */
@interface HostMarquetView : RCTViewComponentView
@end
