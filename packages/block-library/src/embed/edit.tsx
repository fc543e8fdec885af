import { type BlockEditProps, IsInPage, store as blockEditorStore } from '@veltrane/block-editor';
import { useEvent } from '@veltrane/compose';
import { store as coreStore } from '@veltrane/core-data';
import { useRegistry } from '@veltrane/data/react';
import { _x } from '@veltrane/i18n';
import { type ReactNode, useContext, useState } from 'react';
import { getClassNames, removeAspectRatioClasses } from './aspect-ratio';
import { embedContentIcon } from './icons';
import { type EmbedAttributes, metadata } from './index';
import { fallback } from './link';
import { getMergedAttributesWithPreview } from './preview-record';
import { EmbedPreviewView } from './preview/preview-view';
import { EmbedLoadingBox, EmbedPrompt } from './preview/prompt';
import { VT_EMBED_TYPE, getEmbedInfoByProvider } from './providers';
import { EmbedSettingsPanels, EmbedUrlSettings } from './settings';
import { useFollowPreview, usePreview } from './use-preview';

/** The providers whose content is known to look right on a phone. */
const PREVIEWED_PROVIDERS = ['youtube', 'twitter', 'instagram', 'vimeo'];

export function EmbedDeviceEdit(props: BlockEditProps<EmbedAttributes>): ReactNode {
	const { attributes, clientId, isSelected, onFocus, onReplace, setAttributes } = props;
	const { allowResponsive, className, providerNameSlug = '', responsive, url = '' } = attributes;
	const registry = useRegistry();
	const provider = getEmbedInfoByProvider(providerNameSlug);
	const title = provider?.title ?? _x('Embed', 'block title');
	// The name is written to the post, so it isn't translated.
	const name = provider?.title ?? metadata.title;
	const icon = provider?.icon ?? embedContentIcon;

	const isInPage = useContext(IsInPage);
	// The user counts as entering an address until the sheet is "gone", which is after its closing animation.
	const [sheet, setSheet] = useState<'open' | 'closing' | 'gone'>(() => {
		const { wasBlockJustInserted } = registry.select(blockEditorStore);
		// At a desk, people type "/youtube", Enter and the address.
		const isNew =
			wasBlockJustInserted(clientId, 'inserter_menu') ||
			(isInPage && wasBlockJustInserted(clientId));
		return isSelected && !url && isNew ? 'open' : 'gone';
	});
	const status = usePreview(url);
	const { preview, fetching, cannotEmbed } = status;
	useFollowPreview(props, status, { name, isEnteringURL: sheet !== 'gone' });

	const editURL = useEvent((next: string) => {
		if (next !== url) {
			setAttributes({ url: next, className: removeAspectRatioClasses(className) || undefined });
		}
		setSheet('gone');
	});
	const toggleResponsive = useEvent(() =>
		setAttributes({
			allowResponsive: !allowResponsive,
			className:
				getClassNames(preview?.html, className, responsive && !allowResponsive) || undefined,
		}),
	);

	const merged = getMergedAttributesWithPreview(attributes, preview, name, responsive);
	const isFromPlatform = merged.type === VT_EMBED_TYPE;
	const linkLabel = isFromPlatform ? 'Veltrane' : title;

	function renderContent(): ReactNode {
		if (fetching) {
			return <EmbedLoadingBox />;
		}
		if (!preview || cannotEmbed) {
			return (
				<EmbedPrompt
					{...{ icon, isSelected, cannotEmbed }}
					label={title}
					onPress={() => {
						onFocus();
						setSheet('open');
					}}
					fallback={onReplace && (() => fallback(url, onReplace, attributes.caption))}
					tryAgain={() =>
						registry.dispatch(coreStore).invalidateResolution('getEmbedPreview', [url])
					}
					openEmbedLinkSettings={() => setSheet('open')}
				/>
			);
		}
		return (
			<>
				{isSelected && (
					<EmbedSettingsPanels
						{...{ allowResponsive, toggleResponsive, url, linkLabel }}
						blockSupportsResponsive={responsive}
						onEditURL={editURL}
					/>
				)}
				<EmbedPreviewView
					{...{ clientId, icon, isSelected, onFocus, preview, url }}
					align={attributes.align}
					className={merged.className}
					insertBlocksAfter={props.insertBlocksAfter}
					label={title}
					previewable={attributes.previewable}
					isProviderPreviewable={
						PREVIEWED_PROVIDERS.includes(providerNameSlug) ||
						(isFromPlatform && providerNameSlug !== 'pinterest')
					}
					type={merged.type}
					isDefaultEmbedInfo={!provider}
				/>
			</>
		);
	}

	return (
		<>
			{renderContent()}
			{sheet !== 'gone' && (
				<EmbedUrlSettings
					autoFocus
					withBottomSheet
					value={url}
					label={linkLabel}
					isVisible={sheet === 'open'}
					onClose={() => setSheet((now) => (now === 'open' ? 'closing' : now))}
					onSubmit={editURL}
				/>
			)}
		</>
	);
}
