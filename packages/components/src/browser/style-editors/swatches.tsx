import { __, sprintf } from '@veltrane/i18n';
import { loadsFile } from '@veltrane/url';
import { clsx } from 'clsx';
import { Button } from '../basics/button';
import { Heading } from '../basics/text';
import { VStack } from '../layout/box';
import { ListBox, ListBoxItem } from '../layout/list-box';

/** A circle in a colour or gradient. Without a colour, the circle is crossed out. */
export const ColorIndicator = ({
	colorValue,
	className,
}: {
	colorValue?: string | null;
	className?: string;
}) => (
	<span
		className={clsx('component-color-indicator', className)}
		// Someone else may have chosen the colour, so a value that would load a file, such as `url(…)`, is
		// ignored.
		style={{ background: colorValue && !loadsFile(colorValue) ? colorValue : undefined }}
	/>
);

export interface SwatchGroup {
	name?: string;
	swatches: readonly { name?: string; paint: string }[];
}

export interface SwatchesProps {
	value?: string | null;
	/**
	 * Called with the chosen colour, or with undefined when the user presses the selected swatch again or
	 * clears the choice.
	 */
	onChange: (value: string | undefined) => void;
	clearable?: boolean;
	headingLevel?: number;
}

/** Groups of preset colours or gradients. A swatch is selected if its `paint` is the value. */
export const Swatches = ({
	groups,
	label,
	value,
	onChange,
	clearable = true,
	headingLevel = 3,
}: SwatchesProps & { groups: readonly SwatchGroup[]; label: string }) => (
	<>
		{groups.map(({ name, swatches }, group) => {
			const chosen = swatches.findIndex(({ paint }) => paint === value);
			return (
				swatches.length > 0 && (
					<VStack key={group}>
						{name && (
							<Heading level={headingLevel} className="components-base-control__label">
								{name}
							</Heading>
						)}
						<ListBox
							aria-label={name ?? label}
							layout="grid"
							value={chosen < 0 ? undefined : String(chosen)}
							onSelect={(id) =>
								onChange(Number(id) === chosen ? undefined : swatches[Number(id)]?.paint)
							}
						>
							{swatches.map((swatch, index) => (
								<ListBoxItem
									key={index}
									id={String(index)}
									label={
										swatch.name ??
										/* translators: %s: a colour, such as "#f00". */ sprintf(
											__('Color code: %s'),
											swatch.paint,
										)
									}
									className="components-swatch"
									style={{ background: swatch.paint }}
								/>
							))}
						</ListBox>
					</VStack>
				)
			);
		})}
		{clearable && (
			<Button
				variant="tertiary"
				size="compact"
				className="components-swatches__clear"
				aria-disabled={!value}
				onClick={() => onChange(undefined)}
			>
				{__('Clear')}
			</Button>
		)}
	</>
);

/**
 * Converts presets to groups of swatches. The presets may be grouped, each group having them under `key`, or
 * ungrouped.
 */
export function toGroups<Preset extends { name?: string }, Key extends string>(
	entries: readonly (Preset | ({ name?: string } & Record<Key, readonly Preset[]>))[],
	key: Key,
	paint: (preset: Preset) => string,
): SwatchGroup[] {
	const toSwatches = (presets: readonly Preset[]) =>
		presets.map((preset) => ({ name: preset.name, paint: paint(preset) }));
	return entries.some((entry) => key in entry)
		? entries.map((group) => ({
				name: group.name,
				swatches: toSwatches((group as Record<Key, readonly Preset[]>)[key]),
			}))
		: [{ swatches: toSwatches(entries as readonly Preset[]) }];
}
