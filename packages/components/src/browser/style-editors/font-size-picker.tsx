import { __ } from '@veltrane/i18n';
import { settings } from '@veltrane/icons';
import { useState } from 'react';
import { flushSync } from 'react-dom';
import { parseQuantityAndUnitFromRawValue } from '../../css/css-units';
import { Button } from '../basics/button';
import { enterField } from '../fields/enter-field';
import { RangeControl, UnitControl } from '../fields/number-fields';
import { SelectControl } from '../fields/selects';
import { FlexBlock, HStack, VStack } from '../layout/box';

export interface FontSizePreset {
	name?: string;
	slug: string;
	size: string | number;
}

export interface FontSizePickerProps<Preset> {
	fontSizes?: readonly Preset[];
	value?: string | number;
	/** Called with the size, and with the preset if the user picked one. */
	onChange: (size: string | number | undefined, preset?: Preset) => void;
	disableCustomFontSizes?: boolean;
	withSlider?: boolean;
}

/**
 * The hidden option for a size that isn't a preset. If "Default" were shown for such a size, the user
 * couldn't select it.
 */
const OTHER = ':other';

/** A control for the size of a text: a preset, or any length. */
export function FontSizePicker<Preset extends FontSizePreset>({
	fontSizes = [],
	value,
	onChange,
	disableCustomFontSizes,
	withSlider,
}: FontSizePickerProps<Preset>) {
	const preset = fontSizes.find(({ size }) => size === value);
	const [choseCustom, setChoseCustom] = useState<boolean>();
	const isCustom =
		!disableCustomFontSizes &&
		(fontSizes.length === 0 || (choseCustom ?? Boolean(value && !preset)));
	const [quantity, unit = 'px'] = parseQuantityAndUnitFromRawValue(value);
	function setCustom(size: string | undefined): void {
		// The text field stays, even if the typed size happens to be that of a preset.
		setChoseCustom(true);
		// Nobody could see a text of size 0, to which the down arrow leads in an empty field.
		onChange(size && parseFloat(size) ? size : undefined);
	}
	function pick(slug: string): void {
		const picked = fontSizes.find((each) => each.slug === slug);
		onChange(picked?.size, picked);
	}
	const options = [
		{ value: '', label: __('Default') },
		...fontSizes.map(({ slug, name }) => ({ value: slug, label: name ?? slug })),
		{ value: OTHER, label: __('Custom'), disabled: true, hidden: true },
	];
	return (
		<VStack className="components-font-size-picker">
			<HStack align="flex-end">
				<FlexBlock>
					{isCustom ? (
						<UnitControl label={__('Font size')} min={0} value={value} onChange={setCustom} />
					) : (
						<SelectControl
							label={__('Font size')}
							options={options}
							value={preset?.slug ?? (value ? OTHER : '')}
							onChange={pick}
						/>
					)}
				</FlexBlock>
				{!disableCustomFontSizes && fontSizes.length > 0 && (
					<Button
						icon={settings}
						isPressed={isCustom}
						label={isCustom ? __('Use size preset') : __('Set custom size')}
						onClick={({ currentTarget }) => {
							flushSync(() => setChoseCustom(!isCustom));
							enterField(currentTarget.parentElement!.querySelector('input'));
						}}
					/>
				)}
			</HStack>
			{isCustom && withSlider && (
				<RangeControl
					label={__('Custom Size')}
					hideLabelFromVision
					withInputField={false}
					max={unit === 'px' ? 100 : 10}
					step={unit === 'px' ? 1 : 0.1}
					value={quantity}
					onChange={(size) => setCustom(`${size}${unit}`)}
				/>
			)}
		</VStack>
	);
}
