import { type FormatEditProps, useSettings } from '@veltrane/block-editor';
import { RichTextToolbarButton } from '@veltrane/block-editor/browser';
import type { PresetColor } from '@veltrane/block-editor/supports';
import { Icon } from '@veltrane/components/browser';
import { __ } from '@veltrane/i18n';
import { color as colorIcon, textColor as textColorIcon } from '@veltrane/icons';
import { removeFormat } from '@veltrane/rich-text';
import { useState } from 'react';
import {
	type ActiveColors,
	TEXT_COLOR,
	getActiveColors,
	transparentValue,
} from '../text-color/colors';
import { HighlightPopover } from './highlight-popover';
import './highlight.css';

/**
 * Returns the element in which the text is edited. The phone's text field passes no reference to its element,
 * so the element is then found by the selection.
 */
function findEditable(contentRef: unknown): HTMLElement | undefined {
	const given = (contentRef as { current?: unknown } | null)?.current;
	if (given instanceof HTMLElement) return given;
	const node = getSelection()?.anchorNode;
	return (
		(node instanceof Element ? node : node?.parentElement)?.closest<HTMLElement>(
			'[contenteditable]',
		) ?? undefined
	);
}

function getBackground(element: Element): string {
	const { backgroundColor } = getComputedStyle(element);
	return backgroundColor === transparentValue && element.parentElement
		? getBackground(element.parentElement)
		: backgroundColor;
}

/**
 * Returns the text colour and background that the selected text is shown in, or undefined if the format sets
 * neither. If the format sets only one of them, the other one comes from the surrounding elements.
 */
const completeActiveColors = (
	{ color, backgroundColor }: ActiveColors,
	editable?: HTMLElement,
): ActiveColors | undefined =>
	color || backgroundColor
		? {
				color: color ?? (editable && getComputedStyle(editable).color),
				backgroundColor: backgroundColor ?? (editable && getBackground(editable)),
			}
		: undefined;

/** The button that colours the selected text and its background. */
export function HighlightEdit({
	value,
	onChange,
	isActive,
	activeAttributes,
	contentRef,
}: FormatEditProps) {
	const [allowsCustom, palette = []] = useSettings('color.custom', 'color.palette') as [
		boolean?,
		PresetColor[]?,
	];
	// The editable element is kept while the popover is open: the popover takes the focus, and the selection
	// may move with the focus.
	const [openAt, setOpenAt] = useState<HTMLElement>();
	const hasColors = palette.length > 0 || !allowsCustom;
	if (!hasColors && !isActive) return null;

	const colors = completeActiveColors(
		getActiveColors(value, TEXT_COLOR, palette),
		openAt ?? findEditable(contentRef),
	);
	return (
		<>
			<RichTextToolbarButton
				className="format-library-text-color-button"
				label={__('Highlight')}
				showTooltip
				isActive={isActive}
				onClick={() =>
					hasColors
						? setOpenAt(findEditable(contentRef))
						: onChange(removeFormat(value, TEXT_COLOR))
				}
			>
				<span style={colors}>
					<Icon icon={Object.keys(activeAttributes).length > 0 ? textColorIcon : colorIcon} />
				</span>
			</RichTextToolbarButton>
			{openAt && (
				<HighlightPopover
					editable={openAt}
					isActive={isActive}
					value={value}
					onChange={onChange}
					onClose={() => setOpenAt(undefined)}
				/>
			)}
		</>
	);
}
