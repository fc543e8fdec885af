#import <React/RCTViewComponentView.h>

/** A minimal view for rich text. It shows a picture within the text as an empty space, and preserves its HTML. */
@interface HostMarquetView : RCTViewComponentView
@end
