import {
	FocalPointPicker,
	__experimentalHStack as HStack,
	ToggleControl,
	__experimentalToggleGroupControl as ToggleGroupControl,
	__experimentalToggleGroupControlOption as ToggleGroupControlOption,
	__experimentalToolsPanelItem as ToolsPanelItem,
	__experimentalUnitControl as UnitControl,
	__experimentalVStack as VStack,
} from '@veltrane/components/browser';
import { __, _x } from '@veltrane/i18n';
import type { StyleTree } from '../../../styles/config/types';
import { withoutValues } from '../style-values';
import type { BackgroundItemProps } from './background-image-item';
import {
	backgroundPositionToCoords,
	coordsToBackgroundPosition,
	getSizing,
	hasBackgroundSizeValue,
	withSize,
} from './background-values';

const resetAllFilter = (attributes: StyleTree) =>
	withoutValues(attributes, 'style.background.backgroundRepeat', 'style.background.backgroundSize');

const UNSIZED = {
	backgroundPosition: undefined,
	backgroundRepeat: undefined,
	backgroundSize: undefined,
};

function getHelp(fit = 'cover'): string {
	if (fit === 'cover') return __('Image covers the space evenly.');
	if (fit === 'contain') return __('Image is contained without distortion.');
	return __('Image has a fixed width.');
}

/** The controls for the position, the size and the repetition of a background image. */
export function BackgroundSizeControlItem({
	own,
	inherited,
	image,
	onChange,
	defaultSize,
	...item
}: BackgroundItemProps & { defaultSize?: string }) {
	const sizing = getSizing(own, inherited, defaultSize);
	const { size, position, fit, isRepeated } = sizing;
	const setSize = (next: string) => onChange(withSize(own, sizing, next));
	return (
		<ToolsPanelItem
			{...item}
			className="single-column block-editor-global-styles-background-panel__item"
			label={__('Size')}
			hasValue={() => hasBackgroundSizeValue({ background: own })}
			onDeselect={() => onChange({ ...own, ...UNSIZED })}
			resetAllFilter={resetAllFilter}
		>
			<VStack spacing={4}>
				<FocalPointPicker
					label={__('Position')}
					url={image.url}
					value={backgroundPositionToCoords(position)}
					onChange={(point) =>
						onChange({ ...own, backgroundPosition: coordsToBackgroundPosition(point) })
					}
				/>
				<ToggleGroupControl
					label={__('Size')}
					isBlock
					help={getHelp(fit)}
					value={fit}
					onChange={setSize}
				>
					<ToggleGroupControlOption
						value="cover"
						label={_x('Cover', 'Size of a background image')}
					/>
					<ToggleGroupControlOption value="contain" label={__('Contain')} />
					<ToggleGroupControlOption value="auto" label={__('Tile')} />
				</ToggleGroupControl>
				{fit !== 'cover' && (
					<HStack justify="flex-start" spacing={2}>
						{fit && fit !== 'contain' && (
							<UnitControl
								aria-label={__('Background image width')}
								className="block-editor-global-styles-background-panel__width"
								placeholder={__('Auto')}
								min={0}
								value={size}
								onChange={setSize}
							/>
						)}
						<ToggleControl
							label={__('Repeat')}
							checked={isRepeated}
							onChange={(isOn) =>
								onChange({ ...own, backgroundRepeat: isOn ? 'repeat' : 'no-repeat' })
							}
						/>
					</HStack>
				)}
			</VStack>
		</ToolsPanelItem>
	);
}
