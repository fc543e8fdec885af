import { __, sprintf } from '@veltrane/i18n';
import { loadsFile } from '@veltrane/url';
import { clsx } from 'clsx';
import { Button } from '../basics/button';
import { Heading } from '../basics/text';
import { VStack } from '../layout/box';
import { ListBox, ListBoxItem } from '../layout/list-box';

/** A circle of a colour or a gradient; struck through without one. */
export const ColorIndicator = ({
	colorValue,
	className,
}: {
	colorValue?: string | null;
	className?: string;
}) => (
	<span
		className={clsx('component-color-indicator', className)}
		// Others may have written it: no colour is a file.
		style={{ background: colorValue && !loadsFile(colorValue) ? colorValue : undefined }}
	/>
);

export interface SwatchGroup {
	name?: string;
	swatches: readonly { name?: string; paint: string }[];
}

export interface SwatchesProps {
	value?: string | null;
	/** Gets nothing when the chosen one is pressed again, or cleared. */
	onChange: (value: string | undefined) => void;
	clearable?: boolean;
	headingLevel?: number;
}

/** Presets in groups, each known by what it paints. */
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

/** Presets as they are given, in groups under a key or loose, as groups. */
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
