import { PlaceholderAction, PlaceholderTitle } from '@veltrane/block-editor';
import type { BlockVariation } from '@veltrane/blocks';
import { Icon, Picker, type PickerHandle } from '@veltrane/components';
import { __ } from '@veltrane/i18n';
import { noticeOutline } from '@veltrane/icons';
import { type ReactNode, useRef } from 'react';
import { ActivityIndicator, Pressable, Text, View } from 'react-native';
import { useBoxStyles } from './box-styles';

export const EmbedLoadingBox = (): ReactNode => (
	<View style={useBoxStyles().loading}>
		<ActivityIndicator />
	</View>
);

interface EmbedPromptProps {
	icon: BlockVariation['icon'];
	label: string;
	isSelected: boolean;
	cannotEmbed: boolean;
	onPress: () => void;
	/** Replaces the block by a link. Undefined if the block can't be replaced. */
	fallback?: () => void;
	tryAgain: () => void;
	openEmbedLinkSettings: () => void;
}

/** Asks for an address or, if the address can't be embedded, offers other actions. */
export function EmbedPrompt(props: EmbedPromptProps): ReactNode {
	const { icon, label, isSelected, cannotEmbed, onPress } = props;
	const styles = useBoxStyles();
	const picker = useRef<PickerHandle>(null);
	const options = [
		{ value: 'retryOption', label: __('Retry'), run: props.tryAgain },
		{ value: 'convertToLinkOption', label: __('Convert to link'), run: props.fallback },
		{ value: 'editLinkOption', label: __('Edit link'), run: props.openEmbedLinkSettings },
	].filter(({ run }) => run);

	const renderButton = (text: string, hint: string, press: () => void) => (
		<Pressable
			accessibilityRole="button"
			accessibilityHint={hint}
			hitSlop={22}
			onPress={() => press()}
			// The first tap must reach the block list, which selects the block.
			pointerEvents={isSelected ? 'auto' : 'none'}
			style={({ pressed }) => pressed && styles.pressed}
		>
			<PlaceholderAction>{text}</PlaceholderAction>
		</Pressable>
	);
	return (
		<View style={styles.box}>
			{cannotEmbed ? (
				<>
					<Icon icon={noticeOutline} fill={styles.error.color} />
					<Text style={[styles.description, styles.error]}>{__('Unable to embed media')}</Text>
					{renderButton(__('More options'), __('Double tap to view embed options.'), () =>
						picker.current?.presentPicker(),
					)}
					<Picker
						ref={picker}
						title={__('Embed options')}
						options={options}
						onChange={(chosen) => options.find(({ value }) => value === chosen)?.run?.()}
						hideCancelButton
						leftAlign
					/>
				</>
			) : (
				<>
					<PlaceholderTitle icon={icon}>{label}</PlaceholderTitle>
					{renderButton(__('Add link'), __('Double tap to add a link.'), onPress)}
				</>
			)}
		</View>
	);
}
