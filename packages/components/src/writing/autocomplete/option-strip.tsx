import { BackgroundScheme, usePreferredColorSchemeStyle } from '@veltrane/compose';
import { __, isRTL, sprintf } from '@veltrane/i18n';
import { useContext, useEffect, useRef, useState } from 'react';
import type { ComponentType } from 'react';
import { ScrollView, StyleSheet, Text, TouchableOpacity } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { scheduleOnRN } from 'react-native-worklets';

import { Icon } from '../../basics/icon';
import type { IconSource } from '../../basics/icon';
import { scrollRow } from '../../basics/scroll-row';
import { createSlotFill } from '../../composition/slot-fill';
import { createStyles, TOUCH_TARGET } from '../../style';
import type { Completer, OptionListProps } from './types';
import { createLoadedOptions } from './use-loaded-options';

export const { Fill: __unstableAutocompletionItemsFill, Slot: __unstableAutocompletionItemsSlot } =
	createSlotFill('__unstableAutocompletionItemsSlot');

/** The fields of an option's value that the strip shows. */
interface Drawn {
	title?: string;
	icon?: IconSource | { src?: IconSource };
}

const getIcon = ({ icon }: Drawn): IconSource =>
	icon && typeof icon === 'object' && 'src' in icon ? icon.src : (icon as IconSource);

/**
 * Creates a component that shows the options of a completer as a strip, in the slot that the editor's layout
 * has for it.
 */
export function getAutoCompleterUI(completer: Completer): ComponentType<OptionListProps> {
	const useOptions = completer.useItems ?? createLoadedOptions(completer);

	function OptionStrip(props: OptionListProps) {
		const { filterValue, selectedIndex, onChangeOptions, onSelect, value, reset } = props;
		const styles = useStyles();
		const background = usePreferredColorSchemeStyle(backgrounds.light, backgrounds.dark);
		const [options, isLoading] = useOptions(filterValue);
		const [isShown, setIsShown] = useState(false);
		const scrollView = useRef<ScrollView>(null);
		const progress = useSharedValue(0);
		const hasText = value.text !== '';

		useEffect(() => {
			onChangeOptions(options, isLoading);
			scrollRow(scrollView.current, 'start', false);
		}, [onChangeOptions, options, isLoading, value.text]);

		useEffect(() => {
			if (!isShown) {
				setIsShown(hasText);
				return;
			}
			const hide = () => {
				setIsShown(false);
				reset();
			};
			progress.value = hasText
				? withTiming(1, { duration: 200 })
				: withTiming(0, { duration: 100 }, (isFinished) => {
						if (isFinished) {
							scheduleOnRN(hide);
						}
					});
		}, [hasText, isShown, progress, reset]);

		const slide = useAnimatedStyle(() => ({
			transform: [{ translateY: TOUCH_TARGET * (1 - progress.value) }],
		}));

		// The strip reaches the sides of the screen. Only its options keep away from a notch there.
		const { left = 0, right = 0 } = useContext(SafeAreaInsetsContext) ?? {};
		const [paddingStart, paddingEnd] = isRTL() ? [right, left] : [left, right];
		const sides = { paddingStart, paddingEnd };

		const enabled = options.filter(({ isDisabled }) => !isDisabled);
		if (!isShown || enabled.length === 0) {
			return null;
		}
		return (
			<__unstableAutocompletionItemsFill>
				<Animated.View style={styles.container}>
					<Animated.View style={[styles.content, background, sides, slide]}>
						<ScrollView
							ref={scrollView}
							testID="autocompleter"
							accessibilityLabel={__('Slash inserter results')}
							horizontal
							keyboardShouldPersistTaps="always"
							showsHorizontalScrollIndicator={false}
							contentContainerStyle={styles.options}
						>
							{enabled.map((option, index) => {
								const drawn = option.value as Drawn;
								const isSelected = index === selectedIndex;
								return (
									<TouchableOpacity
										key={option.key}
										activeOpacity={0.5}
										accessibilityRole="button"
										accessibilityLabel={sprintf(
											/* translators: %s: the block's name */
											__('%s block'),
											drawn.title ?? '',
										)}
										style={[styles.option, isSelected && styles.selected]}
										onPress={() => onSelect(option)}
									>
										<Icon icon={getIcon(drawn)} size={24} fill={styles.title.color} />
										<Text style={[styles.title, isSelected && styles.selectedTitle]}>
											{drawn.title}
										</Text>
									</TouchableOpacity>
								);
							})}
						</ScrollView>
					</Animated.View>
				</Animated.View>
			</__unstableAutocompletionItemsFill>
		);
	}

	// The strip is part of the toolbar, so it has the colours of the toolbar and not those of the post.
	return (props) => (
		<BackgroundScheme value={undefined}>
			<OptionStrip {...props} />
		</BackgroundScheme>
	);
}

const backgrounds = StyleSheet.create({
	light: { backgroundColor: '#f6f7f7' },
	dark: { backgroundColor: '#2e2e2e' },
});

const useStyles = createStyles((colors) => ({
	container: { width: '100%', height: TOUCH_TARGET, overflow: 'hidden' },
	content: { height: TOUCH_TARGET },
	options: { minWidth: '100%', alignItems: 'center' },
	option: {
		flexDirection: 'row',
		alignItems: 'center',
		height: TOUCH_TARGET,
		paddingHorizontal: 12,
		gap: 8,
		borderRadius: TOUCH_TARGET / 2,
	},
	selected: { backgroundColor: colors.fill },
	title: { color: colors.text, fontSize: 14 },
	selectedTitle: { textDecorationLine: 'underline' },
}));
