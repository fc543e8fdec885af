import { type BlockEditProps, useSettings } from '@veltrane/block-editor';
import { __experimentalUseCustomUnits as useCustomUnits } from '@veltrane/components';
import {
	SelectControl,
	__experimentalHStack as HStack,
	__experimentalParseQuantityAndUnitFromRawValue as parseLength,
	__experimentalUnitControl as UnitControl,
} from '@veltrane/components/browser';
import { type EntityRecord, store as coreStore } from '@veltrane/core-data';
import { useSelect } from '@veltrane/data/react';
import { decodeEntities } from '@veltrane/html';
import { __ } from '@veltrane/i18n';
import type { TagCloudAttributes } from '../../tag-cloud';
import { Settings, controlsOf } from '../settings';
import { Preview } from './preview';

const SIZES = ['smallestFontSize', 'largestFontSize'] as const;

export function TagCloudEdit(props: BlockEditProps<TagCloudAttributes>) {
	const { attributes, setAttributes } = props;
	const { toggle, range } = controlsOf(props);
	const [availableUnits = ['%', 'px', 'em', 'rem']] = useSettings('spacing.units') as [
		string[] | undefined,
	];
	const units = useCustomUnits({ availableUnits });
	const taxonomies: readonly EntityRecord[] =
		useSelect((select) => select(coreStore).getTaxonomies({ per_page: -1 }), []) ?? [];
	const options = [
		{ value: '', label: __('- Select -'), disabled: true },
		...taxonomies
			.filter(({ show_cloud }) => show_cloud)
			.map(({ slug, name }) => ({ value: slug, label: decodeEntities(name) })),
	];
	/**
	 * Changes one of the two font sizes. The other one gets the same unit, because the site can't scale
	 * between different units.
	 */
	function setSize(changed: (typeof SIZES)[number], value: string): void {
		const [quantity, unit = ''] = parseLength(value);
		if (quantity === undefined) return;
		setAttributes(
			Object.fromEntries(
				SIZES.map((key) => [
					key,
					key === changed ? value : `${parseLength(attributes[key])[0]}${unit}`,
				]),
			),
		);
	}
	const labels = { smallestFontSize: __('Smallest size'), largestFontSize: __('Largest size') };
	return (
		<>
			<Settings>
				<SelectControl
					label={__('Taxonomy')}
					options={options}
					value={attributes.taxonomy}
					onChange={(taxonomy) => setAttributes({ taxonomy })}
				/>
				{toggle('showTagCounts', __('Show post counts'))}
				{range('numberOfTags', __('Number of tags'), 1, 100)}
				<HStack>
					{SIZES.map((key) => (
						<UnitControl
							key={key}
							className="components-flex-block"
							label={labels[key]}
							min={0.1}
							max={100}
							step={0.1}
							units={units}
							value={attributes[key]}
							onChange={(value) => setSize(key, value)}
						/>
					))}
				</HStack>
			</Settings>
			<Preview block="core/tag-cloud" attributes={attributes} skipBlockSupportAttributes />
		</>
	);
}
