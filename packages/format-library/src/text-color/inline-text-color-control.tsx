import type { FormatEditProps } from '@veltrane/block-editor';
import { useEvent } from '@veltrane/compose';
import type { MarquetView } from '@veltrane/host/marquet';
import { removeFormat } from '@veltrane/rich-text';
import { type ReactNode, useState } from 'react';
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

function ColorSheet(options: Parameters<typeof useSheet>[0]): ReactNode {
	const { text, sheetProps } = useSheet(options);
	const view = options.contentRef as MarquetView | null;
	return <InlineTextColorSheet {...sheetProps} name={TEXT_COLOR} value={text} contentRef={view} />;
}

/** The toolbar button that opens the colours for the selected text. */
export function InlineTextColorControl(field: FormatEditProps): ReactNode {
	const { value, isActive, activeAttributes, onChange, contentRef } = field;
	const [isSheetOpen, setIsSheetOpen] = useState(false);
	const press = useEvent((hasColors: boolean) =>
		hasColors ? setIsSheetOpen(true) : onChange(removeFormat(value, TEXT_COLOR)),
	);
	return (
		<>
			<TextColorButton
				isActive={isActive}
				style={activeAttributes.style}
				className={activeAttributes.class}
				background={isActive ? getRichTextBackground(contentRef as MarquetView | null) : undefined}
				onPress={press}
			/>
			{isSheetOpen && <ColorSheet {...field} onEnd={() => setIsSheetOpen(false)} />}
		</>
	);
}
