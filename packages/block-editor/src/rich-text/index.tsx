import { Content, isRichTextEmpty } from './content';
import { NativeRichText } from './native';
import { withDeprecations } from './retired/with-deprecations';
import { RichTextWrapper } from './rich-text-wrapper';

export {
	RichTextShortcut,
	RichTextToolbarButton,
	__unstableRichTextInputEvent,
} from './formats/toolbar-button';
export type { FormatEditProps } from './formats/format-edit';
export type { PasteEvent } from './native/types';
export { PlainText } from './plain-text';
export type { RichTextProps } from './types';

/** An editable text of a block, with formats such as bold and links. */
export const RichText = Object.assign(withDeprecations(RichTextWrapper), {
	Content,
	isEmpty: isRichTextEmpty,
	/** The editor for a text that belongs to no block, such as the title of the post. */
	Raw: NativeRichText,
});
