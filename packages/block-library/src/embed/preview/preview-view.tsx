import { BlockCaption, IsInPage, store as blockEditorStore } from '@veltrane/block-editor';
import type { Block } from '@veltrane/blocks';
import { SandBox, useIsNearScreen } from '@veltrane/components';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { __, sprintf } from '@veltrane/i18n';
import { clsx } from 'clsx';
import { type ReactNode, memo, useContext } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { getPlaceOnSide } from '../../media/side';
import { type EmbedPreview, getPhotoHtml } from '../preview-record';
import { VT_EMBED_TYPE, findMoreSuitableBlock } from '../providers';
import { VtEmbedFramePreview } from './frame-preview';
import { getBaseAddress, getShortHost } from './page';
import { EmbedPreviewUnavailable, type EmbedPreviewUnavailableProps } from './unavailable';

interface ContentProps {
	preview: EmbedPreview;
	url: string;
	type?: string;
	align?: string;
	className?: string;
}

interface EmbedPreviewViewProps
	extends ContentProps, Omit<EmbedPreviewUnavailableProps, 'onPress'> {
	clientId: string;
	isProviderPreviewable: boolean;
	insertBlocksAfter?: (blocks: Block[]) => void;
	onFocus: () => void;
}

const getCaptionLabel = (caption: string): string =>
	caption === ''
		? __('Embed caption. Empty')
		: /* translators: accessibility text. %s: the caption. */
			sprintf(__('Embed caption. %s'), caption);

const getSide = (align?: string) =>
	align === 'left' || align === 'right' ? getPlaceOnSide(align) : undefined;

/**
 * The content of an embed and its caption. The caption is rendered on its own, so that typing into it doesn't
 * render the content.
 */
export const EmbedPreviewView = memo(function EmbedPreviewView(
	props: EmbedPreviewViewProps,
): ReactNode {
	const { align, clientId, isSelected, onFocus } = props;
	// A page in a browser is wider than an embed at a side, and the caption belongs to the embed.
	const side = useContext(IsInPage) && getSide(align);
	const registry = useRegistry();
	const isCaptionSelected = useSelect(
		(select) =>
			isSelected && select(blockEditorStore).getSelectionStart().attributeKey === 'caption',
		[isSelected],
	);
	const leaveCaption = () => {
		onFocus();
		if (isCaptionSelected) {
			registry.dispatch(blockEditorStore).resetSelection({ clientId }, { clientId });
		}
	};
	return (
		<View
			collapsable={false}
			accessible={!isSelected}
			style={side && [styles.beside, { width: '100%', alignSelf: side }]}
		>
			{props.isProviderPreviewable && props.previewable ? (
				<Pressable accessible={false} onPress={leaveCaption}>
					<WebContent {...props} />
				</Pressable>
			) : (
				<EmbedPreviewUnavailable {...props} onPress={leaveCaption} />
			)}
			<BlockCaption
				accessible
				accessibilityLabelCreator={getCaptionLabel}
				clientId={clientId}
				insertBlocksAfter={props.insertBlocksAfter}
				isSelected={isCaptionSelected}
				onFocus={onFocus}
			/>
		</View>
	);
});

/** The provider's page. It doesn't react to touches. */
function WebContent({ preview, url, type, align, className }: ContentProps): ReactNode {
	const [isNear, place] = useIsNearScreen();
	const lang = useSelect((select) => select(blockEditorStore).getSettings().locale, []);
	const Page = type === VT_EMBED_TYPE ? VtEmbedFramePreview : SandBox;
	const side = getSide(align);
	return (
		<View {...place} pointerEvents="none" style={side && { alignItems: side }}>
			<Page
				html={type === 'photo' ? getPhotoHtml(preview) : preview.html || ''}
				lang={lang}
				/* translators: %s: the host that content comes from. */
				title={sprintf(__('Embedded content from %s'), getShortHost(url))}
				type={clsx(type, className, 'vt-block-embed__wrapper')}
				providerUrl={getBaseAddress(
					url,
					preview.provider_url,
					findMoreSuitableBlock(url)?.patterns,
				)}
				url={url}
				containerStyle={side && styles.beside}
				isAsleep={!isNear}
			/>
		</View>
	);
}

const styles = StyleSheet.create({
	beside: { maxWidth: 360 },
});
