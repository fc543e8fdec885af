/*
 * Offers preset gradients together with an editor for the stops, type and angle of a custom one.
 * The gradient string in `value` is the only state: `CustomGradient` parses it on each render, and
 * each edit serializes a changed copy of the tree and sends it to `onChange`. Swatches get the
 * same `value` and `onChange`, so a picked preset also becomes the editor's starting point.
 */
import { __, sprintf } from '@veltrane/i18n';
import { closeSmall, plus } from '@veltrane/icons';
import {
	DEFAULT_LINEAR_GRADIENT_ANGLE,
	type GradientTree,
	getGradientAstWithDefault,
	gradients as TYPES,
	serializeGradient,
} from '../../color/gradient/gradient-text';
import { Button } from '../basics/button';
import { NumberControl, RangeControl } from '../fields/number-fields';
import { SelectControl } from '../fields/selects';
import { FlexBlock, HStack, VStack } from '../layout/box';
import { CustomColor } from './color-palette';
import { Swatches, type SwatchesProps, toGroups } from './swatches';

export interface PaletteGradient {
	name?: string;
	slug?: string;
	gradient: string;
}

/**
 * Returns the colour and the position of a gradient's stop. A stop without a position is spaced evenly among
 * the others.
 */
function readStop(stop: string, index: number, { length }: readonly string[]) {
	// "#f00 25%" splits into "#f00" and "25". If the pattern doesn't match, the whole text is the
	// colour and the index decides the place: the second of three stops gets 50. `|| 1` avoids
	// dividing zero by zero for a single stop. A place of "0" is kept, as a non-empty string is
	// truthy.
	const [, color = stop, place] = /^(.*?)\s+(-?[\d.]+)%$/.exec(stop) ?? [];
	return { color, place: place ? Number(place) : Math.round((100 * index) / (length - 1 || 1)) };
}

function CustomGradient({ value, onChange }: SwatchesProps) {
	const { gradientAST: tree } = getGradientAstWithDefault(value ?? undefined);
	const stops = tree.colorStops.map(readStop);
	// Comparing only the end also accepts a type with a prefix before the radial name.
	const isRadial = tree.type.endsWith(TYPES.radial);
	const change = (part: Partial<GradientTree>) => onChange(serializeGradient({ ...tree, ...part }));
	// Writes a position for every stop, so stops that had none get their computed place fixed by
	// the first edit of any stop.
	const setStops = (changed: typeof stops) =>
		change({ colorStops: changed.map(({ color, place }) => `${color} ${place}%`) });
	// Keeps a stop between its neighbours, so that dragging can't reorder the stops. With stops at
	// 0, 40 and 100, moving the first to 60 leaves it at 40.
	const between = (index: number, place: number) =>
		Math.min(stops[index + 1]?.place ?? 100, Math.max(stops[index - 1]?.place ?? 0, place));
	// Inserts a copy of the last stop halfway between the last two, so the end of the gradient
	// stays in place. Stops at 0 and 100 gain one at 50, and the next call adds one at 75.
	function addStop(): void {
		const last = stops.at(-1)!;
		setStops(
			stops.toSpliced(-1, 0, {
				...last,
				place: Math.round((last.place + (stops.at(-2)?.place ?? 0)) / 2),
			}),
		);
	}
	return (
		<>
			<div className="components-gradient-bar" style={{ background: serializeGradient(tree) }} />
			{stops.map((stop, index) => (
				<HStack key={index}>
					<CustomColor
						label={
							/* translators: %d: the number of a gradient's colour. */ sprintf(
								__('Color %d'),
								index + 1,
							)
						}
						value={stop.color}
						enableAlpha
						onChange={(color) => setStops(stops.with(index, { ...stop, color }))}
					/>
					<FlexBlock>
						<RangeControl
							label={
								/* translators: %d: the number of a gradient's colour. */ sprintf(
									__('Position of color %d'),
									index + 1,
								)
							}
							hideLabelFromVision
							withInputField={false}
							value={stop.place}
							onChange={(place = 0) =>
								setStops(stops.with(index, { ...stop, place: between(index, place) }))
							}
						/>
					</FlexBlock>
					<Button
						size="small"
						icon={closeSmall}
						label={__('Remove Control Point')}
						aria-disabled={stops.length <= 2}
						onClick={() => setStops(stops.toSpliced(index, 1))}
					/>
				</HStack>
			))}
			<HStack align="flex-end">
				<SelectControl<string>
					label={__('Type')}
					value={isRadial ? TYPES.radial : TYPES.linear}
					options={[
						{ value: TYPES.linear, label: __('Linear') },
						{ value: TYPES.radial, label: __('Radial') },
					]}
					onChange={(type) => change({ type })}
				/>
				{!isRadial && (
					<NumberControl
						label={__('Angle')}
						min={0}
						max={360}
						value={tree.orientation?.value ?? DEFAULT_LINEAR_GRADIENT_ANGLE}
						onChange={(angle = 0) =>
							change({ orientation: { type: 'angular', value: String(angle) } })
						}
					/>
				)}
				<Button icon={plus} label={__('Add Control Point')} onClick={addStop} />
			</HStack>
		</>
	);
}

export interface GradientPickerProps extends SwatchesProps {
	gradients?: readonly (
		| PaletteGradient
		| { name?: string; gradients: readonly PaletteGradient[] }
	)[];
	/**
	 * Hides the editor, which leaves only the presets to choose from.
	 */
	disableCustomGradients?: boolean;
}

/** A choice of preset gradients, with an editor for any other gradient. */
export const GradientPicker = ({
	gradients = [],
	disableCustomGradients,
	...props
}: GradientPickerProps) => (
	<VStack spacing={3} className="components-gradient-picker">
		{!disableCustomGradients && <CustomGradient {...props} />}
		<Swatches
			{...props}
			label={__('Gradients')}
			groups={toGroups<PaletteGradient, 'gradients'>(
				gradients,
				'gradients',
				({ gradient }) => gradient,
			)}
		/>
	</VStack>
);
