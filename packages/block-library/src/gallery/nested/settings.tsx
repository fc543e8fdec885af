import { InspectorControls, store as blockEditorStore } from '@veltrane/block-editor';
import { mediumOf } from '@veltrane/block-editor/uploads';
import { PanelBody, SelectControl, ToggleControl } from '@veltrane/components';
import { useRegistry } from '@veltrane/data/react';
import { __, sprintf } from '@veltrane/i18n';
import { store as noticesStore } from '@veltrane/notices';
import type { ReactNode } from 'react';
import { completeLink } from '../../image/complete';
import type { ImageAttributes } from '../../image/schema';
import { LINK_DESTINATION_NONE, getUpdatedLinkTargetSettings } from '../../image/link';
import { getImageSizeAttributes } from '../../image/size';
import type { Records } from '../../media/records';
import { type MediaRecord, getSizeOptions } from '../../media/sizes';
import { ColumnsControl, type GalleryEditProps, LinkControl } from '../frame';
import { NESTED_LINKS, getHrefAndDestination } from '../pictures';
import type { GalleryAttributes } from '../schema';

export interface NestedSettingsProps {
	block: GalleryEditProps;
	count: number;
	records: Records;
}

type ImageChange = (
	image: ImageAttributes,
	record: MediaRecord | undefined,
	clientId: string,
) => Partial<ImageAttributes>;

/** Returns the available sizes, and the functions that change a setting for all pictures of a gallery. */
export function useImageSettings({ clientId }: GalleryEditProps, records: Records) {
	const registry = useRegistry();
	const sizes = getSizeOptions(
		[...records.values()],
		registry.select(blockEditorStore).getSettings().imageSizes,
	);

	/** Changes the gallery and all its pictures in one step, and shows a message about it. */
	const setForAll = (
		own: Partial<GalleryAttributes>,
		change: ImageChange,
		id: string,
		message: string,
	) => {
		const changes = { [clientId]: own } as Record<string, object>;
		for (const inner of registry.select(blockEditorStore).getBlocks(clientId)) {
			const image = inner.attributes as ImageAttributes;
			changes[inner.clientId] = change(image, records.get(mediumOf(image).onSite), inner.clientId);
		}
		registry.dispatch(blockEditorStore).updateBlockAttributes(Object.keys(changes), changes, true);
		registry
			.dispatch(noticesStore)
			.createSuccessNotice(message, { id: `gallery-attributes-${id}`, type: 'snackbar' });
	};
	const setSize = (slug: string) =>
		setForAll(
			{ sizeSlug: slug },
			(_, record) => getImageSizeAttributes(record, slug),
			'sizeSlug',
			/* translators: %s: the name of a size. */
			sprintf(
				__('All gallery image sizes updated to: %s'),
				sizes.find(({ value }) => value === slug)!.label,
			),
		);
	const setLink = (kind: string, label: string) =>
		setForAll(
			{ linkTo: kind },
			(image, record, imageId) => {
				const { onSite } = mediumOf(image);
				if (onSite && !record) {
					void completeLink(registry, imageId, onSite, image.url);
				}
				return getHrefAndDestination(record ?? { url: image.url }, kind);
			},
			'linkTo',
			/* translators: %s: what pictures lead to, such as "Media File". */
			sprintf(__('All gallery image links updated to: %s'), label),
		);
	const setNewTab = (isOn: boolean) =>
		setForAll(
			{ linkTarget: isOn ? '_blank' : undefined },
			(image) => getUpdatedLinkTargetSettings(isOn, image),
			'openInNewTab',
			isOn
				? __('All gallery images updated to open in new tab')
				: __('All gallery images updated to not open in new tab'),
		);
	return { sizes, setSize, setLink, setNewTab };
}

export function NestedSettings({ block, count, records }: NestedSettingsProps): ReactNode {
	const { attributes, setAttributes } = block;
	const { imageCrop, linkTarget, linkTo, randomOrder, sizeSlug } = attributes;
	const { sizes, setSize, setLink, setNewTab } = useImageSettings(block, records);
	return (
		<InspectorControls>
			<PanelBody title={__('Settings')}>
				<ColumnsControl block={block} count={count} />
				{sizes.length > 0 && (
					<SelectControl
						label={__('Resolution')}
						help={__('Select the size of the source images.')}
						value={sizeSlug}
						options={sizes}
						hideCancelButton
						onChange={setSize}
					/>
				)}
				<LinkControl value={linkTo} names={NESTED_LINKS} onChange={setLink} />
				<ToggleControl
					label={__('Crop images to fit')}
					checked={imageCrop}
					onChange={(isOn) => setAttributes({ imageCrop: isOn })}
				/>
				<ToggleControl
					label={__('Randomize order')}
					checked={randomOrder}
					onChange={(isOn) => setAttributes({ randomOrder: isOn })}
				/>
				{linkTo && linkTo !== LINK_DESTINATION_NONE && (
					<ToggleControl
						label={__('Open images in new tab')}
						checked={linkTarget === '_blank'}
						onChange={setNewTab}
					/>
				)}
			</PanelBody>
		</InspectorControls>
	);
}
