import { BlockIcon, PlaceholderAction } from '@veltrane/block-editor';
import type { BlockVariation } from '@veltrane/blocks';
import { ExplanationSheet, Icon } from '@veltrane/components';
import { spacing } from '@veltrane/components/style';
import { useSelect } from '@veltrane/data/react';
import { requestPreview } from '@veltrane/host';
import { __, sprintf } from '@veltrane/i18n';
import { help } from '@veltrane/icons';
import { type ReactNode, useRef, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { useBoxStyles } from './box-styles';

export interface EmbedPreviewUnavailableProps {
	label: string;
	icon: BlockVariation['icon'];
	isSelected: boolean;
	/** Whether the host's preview of the post shows the content. */
	previewable: boolean;
	/** Whether the provider is unknown to the editor. */
	isDefaultEmbedInfo: boolean;
	onPress: () => void;
}

const getTexts = (isPage: boolean) =>
	isPage
		? {
				hint: __('Double tap to preview page.'),
				action: __('Preview page'),
				/* translators: %s: a provider of embeds, such as YouTube. */
				description: __(
					'We’re working hard on adding support for %s previews. In the meantime, you can preview the embedded content on the page.',
				),
			}
		: {
				hint: __('Double tap to preview post.'),
				action: __('Preview post'),
				/* translators: %s: a provider of embeds, such as YouTube. */
				description: __(
					'We’re working hard on adding support for %s previews. In the meantime, you can preview the embedded content on the post.',
				),
			};

/** The placeholder for content that the editor can't show. It opens the host's preview of the post. */
export function EmbedPreviewUnavailable({
	label,
	icon,
	isSelected,
	previewable,
	isDefaultEmbedInfo,
	onPress,
}: EmbedPreviewUnavailableProps): ReactNode {
	const box = useBoxStyles();
	const [isSheetVisible, setIsSheetVisible] = useState(false);
	// The preview is requested when the sheet has closed, because a host can't show it over a sheet.
	const wantsPreview = useRef(false);
	const isPage = useSelect(
		(select) => select('core/editor')?.getEditedPostAttribute('type') === 'page',
		[],
	);
	if (!previewable) {
		return (
			<View style={box.box}>
				<BlockIcon icon={icon} fill={box.icon.color} />
				<Text style={box.label}>{__('No preview available')}</Text>
			</View>
		);
	}

	const texts = getTexts(isPage);
	const close = () => setIsSheetVisible(false);
	const button = {
		accessibilityRole: 'button',
		onPress() {
			onPress();
			setIsSheetVisible(true);
		},
	} as const;
	return (
		<>
			<View pointerEvents={isSelected ? 'auto' : 'none'}>
				<Pressable {...button} accessibilityHint={texts.hint} style={box.box}>
					<BlockIcon icon={icon} fill={box.icon.color} />
					<Text style={box.label}>{label}</Text>
					<Text style={box.description}>
						{
							/* translators: %s: a provider of embeds, such as YouTube. */
							sprintf(__('%s previews not yet available'), label)
						}
					</Text>
					<PlaceholderAction>{texts.action.toUpperCase()}</PlaceholderAction>
				</Pressable>
				<Pressable
					{...button}
					accessibilityLabel={__('Help button')}
					accessibilityHint={__('Tap here to show help')}
					style={styles.help}
				>
					<Icon icon={help} size={16} fill={box.icon.color} />
				</Pressable>
			</View>
			<ExplanationSheet
				accessibilityLabel={__('Help')}
				isVisible={isSheetVisible}
				onClose={close}
				onDismiss={() => {
					if (wantsPreview.current) {
						requestPreview();
					}
					wantsPreview.current = false;
				}}
				testID="embed-no-preview-modal"
				title={
					isDefaultEmbedInfo
						? __('Embed block previews are coming soon')
						: /* translators: %s: a provider of embeds, such as YouTube. */
							sprintf(__('%s embed block previews are coming soon'), label)
				}
				description={sprintf(texts.description, label)}
				actions={[
					{
						label: texts.action,
						onPress() {
							wantsPreview.current = true;
							close();
						},
					},
					{ label: __('Dismiss'), onPress: close },
				]}
			/>
		</>
	);
}

const styles = StyleSheet.create({
	help: { position: 'absolute', top: 0, end: 0, padding: spacing.medium },
});
