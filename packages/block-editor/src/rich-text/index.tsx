import type { ReactNode } from 'react';
import type { MarquetView } from '@veltrane/host/marquet';
import { Content, isRichTextEmpty } from './content';
import { NativeRichText } from './native';
import type { NativeRichTextOwnProps } from './native/types';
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

interface RawProps extends Omit<NativeRichTextOwnProps, 'nativeEditorRef'> {
	ref?: (view: MarquetView | null) => void;
}

/** The native view alone, for texts that belong to no block. */
const Raw = ({ ref, ...props }: RawProps): ReactNode => (
	<NativeRichText {...props} nativeEditorRef={ref} />
);

/** A formatted text that a block lets its user edit. */
export const RichText = Object.assign(withDeprecations(RichTextWrapper), {
	Content,
	isEmpty: isRichTextEmpty,
	Raw,
});
