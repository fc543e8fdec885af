import {
	BaseControl,
	RangeControl,
	SelectControl,
	Spinner,
	ToggleControl,
	__experimentalHStack as HStack,
} from '@veltrane/components/browser';
import { __ } from '@veltrane/i18n';
import { MAX_COLUMNS, getLinkLabels } from '../../gallery/frame';
import { type NestedSettingsProps, useImageSettings } from '../../gallery/nested/settings';
import { NESTED_LINKS, defaultColumnsNumber, nameLink, readColumns } from '../../gallery/pictures';
import { LINK_DESTINATION_NONE } from '../../image/link';
import { Settings, controlsOf } from '../settings';

/** The settings of a gallery. `isLoading` is true until the site has sent the records of the pictures. */
export function GallerySettings({
	block,
	count,
	records,
	isLoading,
}: NestedSettingsProps & { isLoading: boolean }) {
	const { columns, linkTarget, linkTo, sizeSlug } = block.attributes;
	const { sizes, setSize, setLink, setNewTab } = useImageSettings(block, records);
	const { toggle } = controlsOf(block);
	const links = getLinkLabels(NESTED_LINKS);
	return (
		<Settings>
			{count > 1 && (
				<RangeControl
					required
					label={__('Columns')}
					min={1}
					max={Math.min(MAX_COLUMNS, count)}
					value={readColumns(columns) ?? defaultColumnsNumber(count)}
					onChange={(value) => value && block.setAttributes({ columns: Math.round(value) })}
				/>
			)}
			{sizes.length > 0 && (
				<SelectControl
					label={__('Resolution')}
					help={__('Select the size of the source images.')}
					value={sizeSlug}
					options={sizes}
					onChange={setSize}
				/>
			)}
			{isLoading && (
				<BaseControl label={__('Resolution')}>
					<HStack justify="flex-start">
						<Spinner />
						{__('Loading options…')}
					</HStack>
				</BaseControl>
			)}
			<SelectControl
				label={__('Link to')}
				value={nameLink(linkTo, NESTED_LINKS)}
				options={Object.entries(links).map(([value, label]) => ({ value, label }))}
				onChange={(kind) => setLink(kind, links[kind]!)}
			/>
			{toggle('imageCrop', __('Crop images to fit'))}
			{toggle('randomOrder', __('Randomize order'))}
			{linkTo && linkTo !== LINK_DESTINATION_NONE && (
				<ToggleControl
					label={__('Open images in new tab')}
					checked={linkTarget === '_blank'}
					onChange={setNewTab}
				/>
			)}
		</Settings>
	);
}
