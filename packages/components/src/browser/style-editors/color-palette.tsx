import { __ } from '@veltrane/i18n';
import { colord } from 'colord';
import { useEffect, useRef } from 'react';
import * as Aria from 'react-aria-components';
import { Button } from '../basics/button';
import { Truncate } from '../basics/text';
import { enterField } from '../fields/enter-field';
import { VStack } from '../layout/box';
import { Dropdown } from '../overlays/dropdown';
import { ColorIndicator, Swatches, type SwatchesProps, toGroups } from './swatches';

export interface PaletteColor {
	name?: string;
	slug?: string;
	color: string;
}

export type PaletteColors = readonly (
	| PaletteColor
	| { name?: string; colors: readonly PaletteColor[] }
)[];

interface CustomColorProps {
	value?: string | null;
	onChange: (color: string) => void;
	enableAlpha?: boolean;
}

function ColorPicker({ value, onChange, enableAlpha }: CustomColorProps) {
	const code = useRef<HTMLInputElement>(null);
	// An effect, as the popover takes the focus away from a field that gets it earlier.
	useEffect(() => {
		// On a touch screen, the keyboard would cover the picker.
		if (matchMedia('(pointer: fine)').matches) enterField(code.current);
	}, []);
	// The picker keeps its own colour while it is open, because the hex code of a grey doesn't contain the
	// hue.
	return (
		<Aria.ColorPicker
			defaultValue={Aria.parseColor(colord(value ?? '').toHex()).toFormat('hsb')}
			onChange={(color) => onChange(colord(color.toString('hexa')).toHex())}
		>
			<VStack spacing={3} className="components-color-picker">
				<Aria.ColorArea colorSpace="hsb" xChannel="saturation" yChannel="brightness">
					<Aria.ColorThumb />
				</Aria.ColorArea>
				{(enableAlpha ? (['hue', 'alpha'] as const) : (['hue'] as const)).map((channel) => (
					<Aria.ColorSlider key={channel} colorSpace="hsb" channel={channel}>
						<Aria.SliderTrack>
							<Aria.ColorThumb />
						</Aria.SliderTrack>
					</Aria.ColorSlider>
				))}
				<Aria.ColorField aria-label={__('Hex color')} className="components-input">
					<Aria.Input ref={code} />
				</Aria.ColorField>
			</VStack>
		</Aria.ColorPicker>
	);
}

/** A button in the current colour, which opens a picker for any colour. */
export const CustomColor = ({
	label,
	text,
	...picker
}: CustomColorProps & { label: string; text?: string }) => (
	<Dropdown
		popoverProps={{ 'aria-label': label }}
		renderToggle={({ isOpen, onToggle }) => (
			<Button
				variant={text ? 'secondary' : undefined}
				className="components-custom-color"
				aria-label={text ? `${label}: ${text}` : label}
				aria-expanded={isOpen}
				onClick={onToggle}
			>
				<ColorIndicator colorValue={picker.value} />
				{text && <Truncate>{text}</Truncate>}
			</Button>
		)}
		renderContent={() => <ColorPicker {...picker} />}
	/>
);

export interface ColorPaletteProps extends SwatchesProps {
	colors?: PaletteColors;
	disableCustomColors?: boolean;
	enableAlpha?: boolean;
}

/** A choice of preset colours, with a picker for any other colour. */
export function ColorPalette({
	colors = [],
	disableCustomColors,
	enableAlpha,
	...props
}: ColorPaletteProps) {
	const { value, onChange } = props;
	const groups = toGroups<PaletteColor, 'colors'>(colors, 'colors', ({ color }) => color);
	const name = groups
		.flatMap(({ swatches }) => swatches)
		.find(({ paint }) => paint === value)?.name;
	return (
		<VStack spacing={3} className="components-color-palette">
			{!disableCustomColors && (
				<CustomColor
					label={__('Custom color picker')}
					text={name || value || __('No color selected')}
					value={value}
					onChange={onChange}
					enableAlpha={enableAlpha}
				/>
			)}
			<Swatches {...props} groups={groups} label={__('Colors')} />
		</VStack>
	);
}
