import {
	BlockControls,
	type BlockEditProps,
	store as blockEditorStore,
} from '@veltrane/block-editor';
import { Icon, LinkSettingsNavigation, ToolbarButton, ToolbarGroup } from '@veltrane/components';
import { useRegistry } from '@veltrane/data/react';
import { __, sprintf } from '@veltrane/i18n';
import { link } from '@veltrane/icons';
import { type ReactNode, useEffect, useState } from 'react';
import { Animated, Easing, Pressable, StyleSheet } from 'react-native';
import type { SocialLinkAttributes } from './index';
import { SERVICE_PREFIX } from './service-models';
import { getColorsBySite, getIconBySite, getNameBySite } from './services';

const DIMMED = 0.3;
const FADE = {
	toValue: 1,
	delay: 300,
	duration: 400,
	easing: Easing.circle,
	useNativeDriver: false,
};

/**
 * Returns the opacity of an icon. An icon without an address is dimmed at once, and fades in when it gets an
 * address.
 */
function useOpacity(isLinked: boolean): Animated.Value {
	const [opacity] = useState(() => new Animated.Value(isLinked ? 1 : DIMMED));
	const [wasDimmed, setWasDimmed] = useState(!isLinked);
	if (!isLinked && !wasDimmed) {
		setWasDimmed(true);
	}
	useEffect(() => {
		if (!isLinked) {
			opacity.setValue(DIMMED);
		} else if (wasDimmed) {
			Animated.timing(opacity, FADE).start();
		}
		return () => opacity.stopAnimation();
	}, [isLinked, opacity, wasDimmed]);
	return opacity;
}

export function SocialLinkEdit({
	attributes,
	clientId,
	isSelected,
	name,
	onFocus,
	setAttributes,
}: BlockEditProps<SocialLinkAttributes>): ReactNode {
	const { url, label, rel, service = name.slice(SERVICE_PREFIX.length) } = attributes;
	const title = getNameBySite(service);
	const { backgroundColor, color } = getColorsBySite(service);
	const { wasBlockJustInserted } = useRegistry().select(blockEditorStore);
	// An icon that a redo has brought back has no address yet, as the next step of the redo writes it.
	const [isSheetVisible, setIsSheetVisible] = useState(
		() => isSelected && !url && wasBlockJustInserted(clientId, 'inserter_menu'),
	);
	// Whether the user has emptied the address in the sheet. The block's attribute changes only when the
	// sheet closes.
	const [isEmptied, setIsEmptied] = useState(false);
	const opacity = useOpacity(Boolean(url) && !(isEmptied && isSheetVisible));
	const openSheet = () => {
		setIsEmptied(false);
		setIsSheetVisible(true);
	};

	return (
		<>
			{isSelected && (
				<>
					<BlockControls>
						<ToolbarGroup>
							<ToolbarButton
								/* translators: %s: a service, such as Facebook. */
								title={sprintf(__('Add link to %s'), title)}
								icon={link}
								isActive={Boolean(url)}
								onClick={openSheet}
							/>
						</ToolbarGroup>
					</BlockControls>
					<LinkSettingsNavigation
						{...{ url, label, rel }}
						withBottomSheet
						isVisible={isSheetVisible}
						onClose={() => setIsSheetVisible(false)}
						onEmptyURL={() => setIsEmptied(true)}
						setAttributes={setAttributes}
						options={{
							url: { label: __('URL'), placeholder: __('Add URL'), autoFocus: true },
							linkLabel: { label: __('Link label'), placeholder: __('None') },
							footer: { label: __('Briefly describe the link to help screen reader user') },
						}}
					/>
				</>
			)}
			<Pressable
				accessibilityRole="button"
				/* translators: %s: a service, such as Facebook. */
				accessibilityLabel={sprintf(__('%s social icon'), title)}
				accessibilityHint={sprintf(url ? __('%s has URL set') : __('%s has no URL set'), title)}
				onPress={isSelected ? openSheet : () => onFocus()}
			>
				<Animated.View style={[styles.circle, { backgroundColor, opacity }]}>
					<Icon icon={getIconBySite(service)()} fill={color} />
				</Animated.View>
			</Pressable>
		</>
	);
}

const styles = StyleSheet.create({
	circle: {
		width: 36,
		height: 36,
		borderRadius: 18,
		alignItems: 'center',
		justifyContent: 'center',
	},
});
