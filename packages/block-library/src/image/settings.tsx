import {
	type BlockEditorSettings,
	BlockStyles,
	InspectorControls,
	IsInPage,
} from '@veltrane/block-editor';
import {
	BottomSheetSelectControl,
	FooterMessageControl,
	PanelBody,
	TextControl,
} from '@veltrane/components';
import { useColors } from '@veltrane/components/style';
import { useRegistry } from '@veltrane/data/react';
import { type SiteId, setFeaturedImage } from '@veltrane/host';
import { __ } from '@veltrane/i18n';
import { fullscreen } from '@veltrane/icons';
import { type ReactNode, useContext } from 'react';
import { AltTextControl } from '../media/alt-text-control';
import { getSizeOptions } from '../media/sizes';
import { ImageLinkSettings } from './link-settings';
import { type ImageRecord, getImageSizeAttributes } from './size';
import type { ImageAttributes } from './schema';

interface ImageSettingsProps extends Pick<BlockEditorSettings, 'imageDefaultSize' | 'imageSizes'> {
	attributes: ImageAttributes;
	clientId: string;
	idOnSite: SiteId | undefined;
	image: ImageRecord | null;
	isFeatured: boolean;
	isInGallery: boolean;
	setAttributes: (attributes: Partial<ImageAttributes>) => void;
}

/** The id by which the host is told that the post has no featured image. */
const MEDIA_ID_NO_FEATURED_IMAGE_SET = 0;

export function ImageSettings({
	attributes,
	clientId,
	idOnSite,
	image,
	imageDefaultSize,
	imageSizes,
	isFeatured,
	isInGallery,
	setAttributes,
}: ImageSettingsProps): ReactNode {
	const { alt, sizeSlug, url } = attributes;
	// The featured image can be set only through a host app.
	const isInPage = useContext(IsInPage);
	const sizes = getSizeOptions([image ?? undefined], Array.isArray(imageSizes) ? imageSizes : []);
	const size = [sizeSlug ?? imageDefaultSize, 'full'].find((slug) =>
		sizes.some(({ value }) => value === slug),
	);
	return (
		<InspectorControls>
			<PanelBody title={__('Settings')} />
			<PanelBody>
				<BlockStyles clientId={clientId} url={url} />
			</PanelBody>
			<PanelBody>
				{size && (
					<BottomSheetSelectControl
						icon={fullscreen}
						label={__('Size')}
						options={sizes}
						value={size}
						onChange={(slug) => setAttributes(getImageSizeAttributes(image, slug))}
					/>
				)}
				<AltTextControl value={alt} onChange={(text) => setAttributes({ alt: text })} />
			</PanelBody>
			<ImageLinkSettings
				attributes={attributes}
				clientId={clientId}
				image={image}
				isInGallery={isInGallery}
				setAttributes={setAttributes}
			/>
			{!isInPage && (
				<PanelBody title={__('Featured Image')}>
					{idOnSite && <FeaturedImageControl id={idOnSite} isFeatured={isFeatured} />}
					<FooterMessageControl
						label={__('Changes to featured image will not be affected by the undo/redo buttons.')}
					/>
				</PanelBody>
			)}
		</InspectorControls>
	);
}

function FeaturedImageControl({ id, isFeatured }: { id: SiteId; isFeatured: boolean }): ReactNode {
	const registry = useRegistry();
	const colors = useColors();
	return (
		<TextControl
			label={isFeatured ? __('Remove as Featured Image') : __('Set as Featured Image')}
			labelStyle={{ color: isFeatured ? colors.danger : colors.accent }}
			leftAlign
			onPress={() => {
				setFeaturedImage(isFeatured ? MEDIA_ID_NO_FEATURED_IMAGE_SET : id);
				registry.dispatch('core/edit-post')?.closeGeneralSidebar();
			}}
		/>
	);
}
