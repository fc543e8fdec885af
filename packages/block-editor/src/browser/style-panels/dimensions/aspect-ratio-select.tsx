/*
 * Offers the aspect ratios of the settings, or a list from the caller, in a select within a tools
 * panel item. The options run from "auto" through the presets to a "custom" entry that the user
 * can't pick. A value that matches no option is displayed as that entry, and stays as it is until
 * the user chooses another. Resetting the item reports undefined, not the default value.
 */
import {
	SelectControl,
	__experimentalToolsPanelItem as ToolsPanelItem,
} from '@veltrane/components/browser';
import { __, _x } from '@veltrane/i18n';
import type { ComponentProps } from 'react';
import { useSettings } from '../../../edit-context';

type Options = ComponentProps<typeof SelectControl<string>>['options'];
type Ratios = readonly { name: string; ratio: string }[] | undefined;

function useRatioOptions(): Options {
	const [defaults, theme, hasDefaults] = useSettings(
		'dimensions.aspectRatios.default',
		'dimensions.aspectRatios.theme',
		'dimensions.defaultAspectRatios',
	) as [Ratios, Ratios, boolean?];
	// The default ratios count only if their setting is truthy. A missing list adds nothing, so
	// with neither list just "auto" and "custom" remain.
	const presets = [hasDefaults ? defaults : [], theme].flatMap((list) => list ?? []);
	return [
		{ label: _x('Original', 'Aspect ratio option for dimensions control'), value: 'auto' },
		...presets.map(({ name, ratio }) => ({ label: name, value: ratio })),
		{
			label: _x('Custom', 'Aspect ratio option for dimensions control'),
			value: 'custom',
			disabled: true,
			hidden: true,
		},
	];
}

interface AspectRatioSelectProps {
	value?: string;
	/** Called with undefined when the user resets the item. */
	onChange?: (ratio: string | undefined) => void;
	/** The ratios to choose from, in place of those of the theme. */
	options?: Options;
	defaultValue?: string;
	hasValue?: () => boolean;
	isShownByDefault?: boolean;
	panelId?: string;
}

/** An item of a tools panel in which the user chooses the aspect ratio of a box. */
export function AspectRatioSelect({
	value = 'auto',
	onChange = () => {},
	options: given,
	defaultValue = 'auto',
	hasValue = () => value !== defaultValue,
	isShownByDefault = true,
	panelId,
}: AspectRatioSelectProps) {
	// Hooks must run on each render, so this list is built even if the caller gives its own.
	const ofTheme = useRatioOptions();
	const options = given ?? ofTheme;
	return (
		<ToolsPanelItem
			label={__('Aspect ratio')}
			onDeselect={() => onChange(undefined)}
			{...{ hasValue, isShownByDefault, panelId }}
		>
			<SelectControl
				label={__('Aspect ratio')}
				options={options}
				value={options.some((option) => option.value === value) ? value : 'custom'}
				onChange={onChange}
			/>
		</ToolsPanelItem>
	);
}
