import {
	type FormatType,
	type RichTextValue,
	getActiveFormat,
	getActiveObject,
} from '@veltrane/rich-text';
import type { ComponentType, ReactNode } from 'react';

/** What the view of a kind of format gets: its state at the selection, and the way to change the text. */
export interface FormatEditProps {
	isActive: boolean;
	activeAttributes: Readonly<Record<string, string>>;
	isObjectActive: boolean;
	activeObjectAttributes: Readonly<Record<string, string>>;
	/** Read whenever it is used, as more may be typed before anything is drawn. A copy of it stays as it is. */
	value: RichTextValue;
	/** Changes that are passing, such as those under a moving finger, are one step for undo. */
	onChange: (value: RichTextValue, isPassing?: boolean) => void;
	onFocus: () => void;
	/** The field's native view. */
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
