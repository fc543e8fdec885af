import { IsInPage, blockSettingsScreens, useDerivedAttributes } from '@veltrane/block-editor';
import { type LinkAttributes, LinkSettingsNavigation, PanelBody } from '@veltrane/components';
import { __, _x } from '@veltrane/i18n';
import { isOnPhone } from '@veltrane/url';
import { type ReactNode, useContext, useEffect } from 'react';
import {
	LINK_DESTINATION_ATTACHMENT,
	LINK_DESTINATION_CUSTOM,
	LINK_DESTINATION_MEDIA,
	LINK_DESTINATION_NONE,
} from './link';
import type { ImageRecord } from './size';
import type { ImageAttributes } from './schema';

interface ImageLinkSettingsProps {
	attributes: ImageAttributes;
	clientId: string;
	/**
	 * Whether a gallery contains the picture. If so, the picture takes its type of link from the gallery when
	 * the site has sent the picture's record.
	 */
	isInGallery: boolean;
	image: ImageRecord | null;
	setAttributes: (attributes: Partial<ImageAttributes>) => void;
}

function getDestination(href: string, url: string, image: ImageRecord | null): string {
	if (!href) return LINK_DESTINATION_NONE;
	if (href === url) return LINK_DESTINATION_MEDIA;
	return href === image?.link ? LINK_DESTINATION_ATTACHMENT : LINK_DESTINATION_CUSTOM;
}

function getLabel(linkDestination: string | undefined): string {
	switch (linkDestination) {
		case LINK_DESTINATION_MEDIA:
			return __('Media File');
		case LINK_DESTINATION_ATTACHMENT:
			return __('Attachment Page');
		case LINK_DESTINATION_CUSTOM:
			return __('Custom URL');
		default:
			return __('None');
	}
}

/** The settings for the link of a picture. */
export function ImageLinkSettings({
	attributes,
	clientId,
	image,
	isInGallery,
	setAttributes,
}: ImageLinkSettingsProps): ReactNode {
	const { href, linkDestination, linkTarget, rel, url } = attributes;
	const derive = useDerivedAttributes(clientId);
	// On the phone, these settings are shown only if the user has opened them. In a browser, the sidebar
	// shows them whenever the block is selected, which must not change the block.
	const isOpened = !useContext(IsInPage);
	useEffect(() => {
		// In these cases, the link's address is missing only until the site has sent the picture's record.
		const isAwaited = isInGallery || linkDestination === LINK_DESTINATION_ATTACHMENT;
		if (isOpened && href === undefined && !isAwaited) {
			derive({ href: '', linkDestination: LINK_DESTINATION_NONE });
		}
	}, [derive, href, isInGallery, isOpened, linkDestination]);

	const setLink = (link: LinkAttributes) => {
		const { url: address, label: _, ...others } = link;
		// The settings may still offer the picture's address on the phone, although the picture has been
		// uploaded since. The link then gets the picture's new address.
		const nextHref = isOnPhone(address) ? url : address;
		const isNew = nextHref !== undefined && nextHref !== (href ?? '');
		setAttributes({
			...others,
			...(isNew && {
				href: nextHref,
				linkDestination: getDestination(nextHref, url ?? '', image),
			}),
		});
	};

	return (
		<PanelBody title={__('Link Settings')}>
			<LinkSettingsNavigation
				url={href}
				ownURL={url}
				rel={rel}
				linkTarget={linkTarget}
				setAttributes={setLink}
				hasPicker
				options={{
					url: { valueMask: getLabel(linkDestination), autoFocus: false, autoFill: false },
					openInNewTab: { label: __('Open in new tab') },
					linkRel: {
						label: __('Link Rel'),
						placeholder: _x('None', 'Link rel attribute value placeholder'),
					},
				}}
				onLinkCellPressed={({ navigation }) =>
					navigation.navigate(blockSettingsScreens.imageLinkDestinations, {
						inputValue: href,
						linkDestination: linkDestination ?? LINK_DESTINATION_NONE,
						imageUrl: url,
						attachmentPageUrl: image?.link,
					})
				}
			/>
		</PanelBody>
	);
}
