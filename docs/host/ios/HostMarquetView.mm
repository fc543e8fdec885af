#import "HostMarquetView.h"

#import <React/RCTConversions.h>
#import <React/RCTUtils.h>
#import <react/renderer/components/TessaroSpec/ComponentDescriptors.h>
#import <react/renderer/components/TessaroSpec/EventEmitters.h>
#import <react/renderer/components/TessaroSpec/Props.h>
#import <react/renderer/components/TessaroSpec/RCTComponentViewHelpers.h>

#import "FieldHtml.h"

using namespace facebook::react;

static const int BACKSPACE = 8;
static const int ENTER = 13;

/** A text view that reports Backspace before it deletes, and reports a paste instead of inserting it. */
@interface FieldTextView : UITextView
@property (copy) void (^onBackspace)(void);
@property (copy) void (^onPaste)(void);
@end

@implementation FieldTextView

- (void)deleteBackward
{
  self.onBackspace();
  [super deleteBackward];
}

- (void)paste:(id)sender
{
  self.onPaste();
}

@end

@interface HostMarquetView () <RCTMarquetViewProtocol, UITextViewDelegate>
@end

@implementation HostMarquetView {
  FieldTextView *_field;
  UILabel *_placeholder;
  FieldHtml _html;
  /** The last `text` property, to detect changes: all properties are set again whenever one of them changes. */
  MarquetTextStruct _given;
  int _eventCount;
  /** The `number` of the last text that this view took from the editor. */
  int _number;
  std::string _mark;
  /** Whether the editor is changing the text. Such changes aren't reported back. */
  BOOL _isTaking;
  /** Whether the keyboard is replacing a whole word, as it does to correct it. */
  BOOL _isWord;
  CGSize _reportedSize;
}

+ (ComponentDescriptorProvider)componentDescriptorProvider
{
  return concreteComponentDescriptorProvider<MarquetComponentDescriptor>();
}

- (instancetype)initWithFrame:(CGRect)frame
{
  if (self = [super initWithFrame:frame]) {
    _props = std::make_shared<const MarquetProps>();
    _field = [FieldTextView new];
    _field.delegate = self;
    _field.scrollEnabled = NO;
    _field.backgroundColor = UIColor.clearColor;
    _field.textContainerInset = UIEdgeInsetsZero;
    _field.textContainer.lineFragmentPadding = 0;
    __weak HostMarquetView *weakSelf = self;
    _field.onBackspace = ^{
      [weakSelf sendKey:BACKSPACE];
    };
    _field.onPaste = ^{
      [weakSelf sendPaste];
    };
    _placeholder = [UILabel new];
    _placeholder.numberOfLines = 0;
    [_field addSubview:_placeholder];
    self.contentView = _field;
  }
  return self;
}

- (void)prepareForRecycle
{
  [super prepareForRecycle];
  _field.text = nil;
  _html = FieldHtml();
  _given = {};
  _eventCount = 0;
  _number = 0;
  _mark = "";
  _reportedSize = CGSizeZero;
}

- (const MarquetProps &)marquetProps
{
  return *std::static_pointer_cast<const MarquetProps>(_props);
}

#pragma mark - What a screen reader reads

/** The text view is the element that is read and edited. If this view were one as well, it would hide the text view. */
- (BOOL)isAccessibilityElement
{
  return NO;
}

- (NSObject *)accessibilityElement
{
  return _field;
}

#pragma mark - What the editor sends to this view

- (void)updateProps:(const Props::Shared &)props oldProps:(const Props::Shared &)oldProps
{
  [super updateProps:props oldProps:oldProps];
  const auto &next = self.marquetProps;
  _placeholder.text = RCTNSStringFromString(next.placeholder);
  _placeholder.textColor = RCTUIColorFromSharedColor(next.placeholderTextColor);
  _field.tintColor = RCTUIColorFromSharedColor(next.selectionColor);
  // Codes such as [gallery ids="1"] don't work with capital letters, corrected words or curly quotes.
  const bool isCode = next.disableAutocorrection;
  _field.autocorrectionType = isCode ? UITextAutocorrectionTypeNo : UITextAutocorrectionTypeDefault;
  _field.autocapitalizationType = isCode ? UITextAutocapitalizationTypeNone : UITextAutocapitalizationTypeSentences;
  _field.smartQuotesType = isCode ? UITextSmartQuotesTypeNo : UITextSmartQuotesTypeDefault;
  _field.smartDashesType = isCode ? UITextSmartDashesTypeNo : UITextSmartDashesTypeDefault;
  const auto &text = next.text;
  const bool isSame = text.text == _given.text && text.eventCount == _given.eventCount && text.number == _given.number &&
      text.tag == _given.tag && text.selection.start == _given.selection.start &&
      text.selection.end == _given.selection.end;
  _given = text;
  // If the user has typed since the editor sent this text, it is outdated.
  const bool isOld = text.eventCount >= 0 && text.eventCount <= _eventCount;
  if (!isSame && !isOld) {
    [self take:text];
  }
  [self style];
}

- (void)take:(const MarquetTextStruct &)text
{
  _eventCount = std::max(_eventCount, text.eventCount);
  _number = text.number;
  _html = FieldHtml(text.text);
  _isTaking = YES;
  NSString *shown = RCTNSStringFromString(_html.text());
  NSRange selection = _field.selectedRange;
  if (![_field.text isEqualToString:shown]) {
    _field.text = shown;
  }
  if (text.selection.start >= 0) {
    selection = NSMakeRange(text.selection.start, text.selection.end - text.selection.start);
  }
  const NSUInteger start = MIN(selection.location, shown.length);
  _field.selectedRange = NSMakeRange(start, MIN(selection.length, shown.length - start));
  _isTaking = NO;
}

- (void)handleCommand:(const NSString *)commandName args:(const NSArray *)args
{
  RCTMarquetHandleCommand(self, commandName, args);
}

- (void)focus
{
  [_field becomeFirstResponder];
}

- (void)blur
{
  [_field resignFirstResponder];
}

- (void)markFormatting:(NSString *)color
{
  _mark = "<mark style=\"background-color:rgba(0, 0, 0, 0);color:" + RCTStringFromNSString(color) +
      "\" class=\"has-inline-color\">";
}

- (void)removeMarkFormatting
{
  _mark = "";
}

#pragma mark - What this view reports to the editor

- (const MarquetEventEmitter *)emitter
{
  return static_cast<const MarquetEventEmitter *>(_eventEmitter.get());
}

/** Reports Enter and the trigger characters as keys, and doesn't insert them. */
- (BOOL)textView:(UITextView *)textView shouldChangeTextInRange:(NSRange)range replacementText:(NSString *)text
{
  _isWord = range.length > 1 && text.length > 1;
  const auto &triggers = self.marquetProps.triggerKeyCodes;
  const BOOL isEnter = [text isEqualToString:@"\n"];
  const BOOL isTrigger = std::find(triggers.begin(), triggers.end(), RCTStringFromNSString(text)) != triggers.end();
  if (isEnter || isTrigger) {
    [self sendKey:isEnter ? ENTER : [text characterAtIndex:0]];
  }
  return !isEnter && !isTrigger;
}

- (void)textViewDidChange:(UITextView *)textView
{
  NSString *before = RCTNSStringFromString(_html.text());
  NSString *after = textView.text;
  const NSUInteger least = MIN(before.length, after.length);
  const NSUInteger behindCaret = after.length - NSMaxRange(textView.selectedRange);
  NSUInteger rest = 0;
  while (rest < MIN(least, behindCaret) &&
         [before characterAtIndex:before.length - rest - 1] == [after characterAtIndex:after.length - rest - 1]) {
    rest++;
  }
  NSUInteger start = 0;
  while (start < least - rest && [before characterAtIndex:start] == [after characterAtIndex:start]) {
    start++;
  }
  // An emoji changes as a whole, even if the old and the new one share one half.
  if (rest > 0 && CFStringIsSurrogateLowCharacter([after characterAtIndex:after.length - rest])) {
    rest--;
  }
  if (start > 0 && CFStringIsSurrogateHighCharacter([after characterAtIndex:start - 1])) {
    start--;
  }
  NSString *typed = [after substringWithRange:NSMakeRange(start, after.length - rest - start)];
  _html.replace(
      (int)start,
      (int)(before.length - rest),
      RCTStringFromNSString(typed),
      self.marquetProps.activeFormats,
      _mark,
      _isWord);
  _isWord = NO;
  if (self.emitter) {
    self.emitter->onChange({.text = _html.html(), .eventCount = ++_eventCount, .number = _number});
  }
  [self sendSelection];
  [self style];
}

- (void)textViewDidChangeSelection:(UITextView *)textView
{
  // For typed text, iOS calls this method before `textViewDidChange`, which then reports the change and the selection.
  if (!_isTaking && [textView.text isEqualToString:RCTNSStringFromString(_html.text())]) {
    [self sendSelection];
  }
}

- (void)sendSelection
{
  if (!self.emitter) {
    return;
  }
  const NSRange range = _field.selectedRange;
  self.emitter->onSelectionChange(
      {.text = _html.html(),
       .eventCount = ++_eventCount,
       .selectionStart = (int)range.location,
       .selectionEnd = (int)NSMaxRange(range),
       .number = _number});
}

- (void)sendKey:(int)keyCode
{
  if (self.emitter) {
    self.emitter->onKeyDown(
        {.keyCode = keyCode, .eventCount = ++_eventCount, .firedAfterTextChanged = false, .number = _number});
  }
}

- (void)sendPaste
{
  UIPasteboard *pasteboard = UIPasteboard.generalPasteboard;
  NSData *html = [pasteboard dataForPasteboardType:@"public.html"];
  NSString *pastedHtml = html ? [[NSString alloc] initWithData:html encoding:NSUTF8StringEncoding] : @"";
  if (self.emitter) {
    self.emitter->onPaste(
        {.pastedText = RCTStringFromNSString(pasteboard.string ?: @""),
         .pastedHtml = RCTStringFromNSString(pastedHtml ?: @"")});
  }
}

- (void)textViewDidBeginEditing:(UITextView *)textView
{
  if (self.emitter) {
    self.emitter->onFocus({});
  }
}

- (void)textViewDidEndEditing:(UITextView *)textView
{
  if (self.emitter) {
    self.emitter->onBlur({.text = _html.html(), .number = _number});
  }
}

/** Reports the size of the content, because React Native never measures this view. */
- (void)reportSize
{
  const CGFloat width = _layoutMetrics.frame.size.width;
  const CGFloat textWidth = _layoutMetrics.getContentFrame().size.width;
  if (width <= 0 || !self.emitter) {
    return;
  }
  const auto &insets = _layoutMetrics.contentInsets;
  // The placeholder is as wide as the text, or Arabic and Hebrew ones would begin on the left.
  const CGSize room = CGSizeMake(textWidth, CGFLOAT_MAX);
  _placeholder.frame = CGRectMake(0, 0, textWidth, [_placeholder sizeThatFits:room].height);
  const CGFloat textHeight =
      MAX([_field sizeThatFits:room].height, _placeholder.hidden ? 0 : _placeholder.frame.size.height);
  CGSize size = CGSizeMake(width, ceil(textHeight) + insets.top + insets.bottom);
  // The label of a button: the editor makes the view as wide as the text, or as its placeholder.
  if (self.marquetProps.minWidth > 0) {
    UIView *shown = _placeholder.hidden ? _field : _placeholder;
    const CGFloat lineWidth = [shown sizeThatFits:CGSizeMake(CGFLOAT_MAX, CGFLOAT_MAX)].width;
    size.width = ceil(lineWidth) + insets.left + insets.right;
  }
  if (CGSizeEqualToSize(size, _reportedSize)) {
    return;
  }
  _reportedSize = size;
  self.emitter->onContentSizeChange({.contentSize = {.width = (Float)size.width, .height = (Float)size.height}});
}

- (void)updateLayoutMetrics:(const LayoutMetrics &)layoutMetrics oldLayoutMetrics:(const LayoutMetrics &)oldLayoutMetrics
{
  [super updateLayoutMetrics:layoutMetrics oldLayoutMetrics:oldLayoutMetrics];
  [self reportSize];
}

#pragma mark - How the text is displayed

/** Makes headings bold, and larger than texts unless the user or the theme has chosen a size. */
static UIFont *fontOf(const MarquetProps &props)
{
  static const std::map<std::string, CGFloat> headings = {
      {"h1", 28}, {"h2", 24}, {"h3", 21}, {"h4", 18}, {"h5", 16}, {"h6", 16}};
  const CGFloat size = props.fontSize ?: 16;
  // The user may have enlarged all texts in the phone's settings.
  const CGFloat scale = RCTFontSizeMultiplier();
  const auto heading = headings.find(props.text.tag);
  if (heading == headings.end()) {
    return [UIFont systemFontOfSize:scale * size];
  }
  return [UIFont boldSystemFontOfSize:scale * (size == 16 ? heading->second : size)];
}

- (void)style
{
  const auto &props = self.marquetProps;
  UIFont *font = fontOf(props);
  NSMutableParagraphStyle *paragraph = [NSMutableParagraphStyle new];
  paragraph.lineHeightMultiple = props.lineHeight;
  NSDictionary *usual = @{
    NSFontAttributeName : font,
    NSForegroundColorAttributeName : RCTUIColorFromSharedColor(props.color) ?: UIColor.labelColor,
    NSParagraphStyleAttributeName : paragraph
  };
  _placeholder.font = font;
  _placeholder.hidden = _field.text.length > 0;
  _field.accessibilityHint = _placeholder.hidden ? nil : _placeholder.text;
  // While a word is being composed, iOS styles it itself.
  if (!_field.markedTextRange) {
    NSTextStorage *text = _field.textStorage;
    [text beginEditing];
    [text setAttributes:usual range:NSMakeRange(0, text.length)];
    std::vector<std::pair<std::string, NSUInteger>> open;
    NSUInteger at = 0;
    for (const auto &piece : _html.pieces) {
      at += RCTNSStringFromString(FieldHtml::shown(piece)).length;
      if (!FieldHtml::opened(piece).empty()) {
        open.push_back({piece, at});
      } else if (piece.compare(0, 2, "</") == 0) {
        const auto [tag, start] = open.back();
        open.pop_back();
        [self show:tag in:text range:NSMakeRange(start, at - start)];
      }
    }
    [text endEditing];
    _field.typingAttributes = usual;
  }
  [self reportSize];
}

- (void)show:(const std::string &)tag in:(NSTextStorage *)text range:(NSRange)range
{
  const auto format = FieldHtml::formatOf(tag);
  if (format == "strikethrough") {
    [text addAttribute:NSStrikethroughStyleAttributeName value:@(NSUnderlineStyleSingle) range:range];
  } else if (format == "bold" || format == "italic") {
    const auto trait = format == "bold" ? UIFontDescriptorTraitBold : UIFontDescriptorTraitItalic;
    [text enumerateAttribute:NSFontAttributeName
                     inRange:range
                     options:0
                  usingBlock:^(UIFont *font, NSRange part, BOOL *stop) {
                    UIFontDescriptor *descriptor = font.fontDescriptor;
                    descriptor = [descriptor fontDescriptorWithSymbolicTraits:descriptor.symbolicTraits | trait];
                    [text addAttribute:NSFontAttributeName value:[UIFont fontWithDescriptor:descriptor size:0] range:part];
                  }];
  } else if (format == "mark" || FieldHtml::opened(tag) == "a") {
    const size_t color = tag.find(";color:#");
    const auto hex = format != "mark" ? _given.linkTextColor : color == std::string::npos ? "" : tag.substr(color + 7, 7);
    if (hex.size() == 7) {
      const auto rgb = strtoul(hex.c_str() + 1, nullptr, 16);
      UIColor *ink = [UIColor colorWithRed:(rgb >> 16) / 255.0
                                     green:(rgb >> 8 & 255) / 255.0
                                      blue:(rgb & 255) / 255.0
                                     alpha:1];
      [text addAttribute:NSForegroundColorAttributeName value:ink range:range];
    }
  }
}

@end
