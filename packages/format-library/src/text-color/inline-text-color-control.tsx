import type { FormatEditProps } from '@veltrane/block-editor';
import { useEvent } from '@veltrane/compose';
import type { MarquetView } from '@veltrane/host/marquet';
import { removeFormat, type RichTextValue } from '@veltrane/rich-text';
import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { useSheet } from '../use-sheet';
import { TEXT_COLOR } from './colors';
import { InlineTextColorSheet } from './inline-text-color-sheet';
import { TextColorButton } from './text-color-button';

/** Returns the background colour on which the native text view shows the text. */
function getRichTextBackground(view: MarquetView | null): string | undefined {
	const { backgroundColor, baseColors } = StyleSheet.flatten(view?.props.style) ?? {};
	return backgroundColor === 'transparent'
		? (baseColors?.color?.background ?? backgroundColor)
		: (backgroundColor as string | undefined);
}

/** The toolbar button that opens the colours for the selected text. */
export function InlineTextColorControl({
	value,
	isActive,
	activeAttributes,
	onChange,
	contentRef,
}: FormatEditProps): ReactNode {
	const view = contentRef as MarquetView | null;
	const { subject, open, sheetProps } = useSheet<RichTextValue>(view);
	const press = useEvent((hasColors: boolean) =>
		hasColors ? open({ ...value }) : onChange(removeFormat(value, TEXT_COLOR)),
	);
	return (
		<>
			<TextColorButton
				isActive={isActive}
				style={activeAttributes.style}
				className={activeAttributes.class}
				background={isActive ? getRichTextBackground(view) : undefined}
				onPress={press}
			/>
			{subject && (
				<InlineTextColorSheet
					{...sheetProps}
					name={TEXT_COLOR}
					value={subject}
					onChange={onChange}
					contentRef={view}
				/>
			)}
		</>
	);
}
