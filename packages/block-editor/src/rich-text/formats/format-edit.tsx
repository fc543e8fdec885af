import {
	type FormatType,
	type RichTextValue,
	getActiveFormat,
	getActiveObject,
} from '@veltrane/rich-text';
import type { ComponentType, ReactNode } from 'react';

/**
 * The props of a format type's `edit` component: the state of the format at the selection, and functions to
 * change the text.
 */
export interface FormatEditProps {
	isActive: boolean;
	activeAttributes: Readonly<Record<string, string>>;
	isObjectActive: boolean;
	activeObjectAttributes: Readonly<Record<string, string>>;
	/**
	 * The latest text. Its properties are read anew at each access, because letters can be typed without a
	 * render. A copy of this object doesn't change.
	 */
	value: RichTextValue;
	/**
	 * `isPassing` marks quick changes that follow one another, as while a finger moves over a colour picker.
	 * They become one undo step.
	 */
	onChange: (value: RichTextValue, isPassing?: boolean) => void;
	onFocus: () => void;
	/** The native view that shows the text. */
	contentRef: unknown;
}

const NONE = {};

export function FormatEdit({
	formatTypes,
	forwardedRef,
	...field
}: {
	formatTypes: readonly FormatType[];
	forwardedRef: unknown;
} & Pick<FormatEditProps, 'value' | 'onChange' | 'onFocus'>): ReactNode {
	return formatTypes.map(({ name, edit }) => {
		if (!edit) {
			return null;
		}
		const Edit = edit as unknown as ComponentType<FormatEditProps>;
		const format = getActiveFormat(field.value, name);
		const object = getActiveObject(field.value);
		const isObjectActive = object?.type === name;
		return (
			<Edit
				key={name}
				isActive={format !== undefined}
				activeAttributes={format?.attributes ?? NONE}
				isObjectActive={isObjectActive}
				activeObjectAttributes={(isObjectActive && object.attributes) || NONE}
				contentRef={forwardedRef}
				{...field}
			/>
		);
	});
}
