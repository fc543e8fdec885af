import { type FormatEditProps, useSettings } from '@veltrane/block-editor';
import type { PresetColor } from '@veltrane/block-editor/supports';
import { ColorPalette, Popover, Tabs } from '@veltrane/components/browser';
import { __ } from '@veltrane/i18n';
import { useAnchor } from '@veltrane/rich-text/browser';
import { useMemo, useRef } from 'react';
import { textColor } from '../text-color';
import {
	type ActiveColors,
	TEXT_COLOR,
	applyHighlight,
	getActiveColors,
} from '../text-color/colors';

type Text = Pick<FormatEditProps, 'value' | 'onChange'>;

function HighlightPalette({ property, value, onChange }: Text & { property: keyof ActiveColors }) {
	const [allowsCustom, palette = []] = useSettings('color.custom', 'color.palette') as [
		boolean?,
		PresetColor[]?,
	];
	return (
		<ColorPalette
			colors={palette}
			disableCustomColors={allowsCustom === false}
			value={getActiveColors(value, TEXT_COLOR, palette)[property]}
			onChange={(color) =>
				onChange(applyHighlight(value, TEXT_COLOR, palette, { [property]: color }))
			}
		/>
	);
}

/**
 * Anchors the popover to the highlighted text. A newly chosen colour may replace the text's element; until
 * the new element is measured, the last known position is used.
 */
function useSteadyAnchor(editable: HTMLElement, isActive: boolean) {
	const anchor = useAnchor({
		editableContentElement: editable,
		settings: { ...textColor, isActive },
	});
	const place = useRef<DOMRect>(undefined);
	return useMemo(
		() => ({
			contextElement: editable,
			getBoundingClientRect() {
				const now = anchor?.getBoundingClientRect();
				if (now?.height) place.current = now;
				return place.current ?? editable.getBoundingClientRect();
			},
		}),
		[anchor, editable],
	);
}

interface HighlightPopoverProps extends Text {
	editable: HTMLElement;
	isActive: boolean;
	onClose: () => void;
}

/** A popover beside the selected text, with palettes for the text colour and the background colour. */
export function HighlightPopover({ editable, isActive, onClose, ...text }: HighlightPopoverProps) {
	const anchor = useSteadyAnchor(editable, isActive);
	return (
		<Popover
			anchor={anchor}
			aria-label={__('Highlight')}
			className="format-library__inline-color-popover"
			onClose={onClose}
		>
			<Tabs>
				<Tabs.TabList>
					<Tabs.Tab tabId="color">{__('Text')}</Tabs.Tab>
					<Tabs.Tab tabId="backgroundColor">{__('Background')}</Tabs.Tab>
				</Tabs.TabList>
				{(['color', 'backgroundColor'] as const).map((property) => (
					<Tabs.TabPanel key={property} tabId={property}>
						<HighlightPalette property={property} {...text} />
					</Tabs.TabPanel>
				))}
			</Tabs>
		</Popover>
	);
}
