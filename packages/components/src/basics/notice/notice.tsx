import { BlurView } from '@react-native-community/blur';
import { speak } from '@veltrane/a11y';
import { useEvent } from '@veltrane/compose';
import type { Notice as NoticeRecord } from '@veltrane/notices';
import { useCallback, useEffect, useRef } from 'react';
import { Platform, Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';

import { afterClosingSheets } from '../../sheet/closing-sheets';
import { createStyles, motion, spacing, TOUCH_TARGET } from '../../style';

export interface NoticeProps
	extends
		Pick<NoticeRecord, 'id' | 'content' | 'status'>,
		Partial<Pick<NoticeRecord, 'spokenMessage'>> {
	/** Called when the notice has slid out. Without this function, the notice stays until it is tapped. */
	onNoticeHidden?: (id: string) => void;
}

/** Returns how long a notice stays after it has slid in, in milliseconds: long enough to read the text. */
const getStay = (text: string): number => Math.max(3000, text.length * 60);

/** A message at the top of the screen that disappears by itself or at a tap. */
export function Notice({
	id,
	content,
	status,
	spokenMessage = content,
	onNoticeHidden,
}: NoticeProps) {
	const styles = useStyles();
	const { width } = useWindowDimensions();
	const progress = useSharedValue(0);
	const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
	const tellHidden = useEvent(() => onNoticeHidden?.(id));

	const hide = useCallback(() => {
		clearTimeout(timer.current);
		progress.value = withTiming(0, motion.leave, (isFinished) => {
			if (isFinished) {
				scheduleOnRN(tellHidden);
			}
		});
	}, [progress, tellHidden]);

	const hideLater = useEvent(() => {
		if (onNoticeHidden) {
			timer.current = setTimeout(hide, getStay(content));
		}
	});

	useEffect(() => {
		progress.value = withTiming(1, motion.enter, (isFinished) => {
			if (isFinished) {
				scheduleOnRN(hideLater);
			}
		});
		return () => clearTimeout(timer.current);
	}, [hideLater, progress]);

	useEffect(() => {
		if (spokenMessage) {
			afterClosingSheets(() => speak(spokenMessage));
		}
	}, [spokenMessage]);

	const animation = useAnimatedStyle(() => ({
		// The notice becomes opaque early in the animation, because another notice's text may lie beneath it.
		opacity: Math.min(1, 4 * progress.value),
		transform: [{ translateY: -24 * (1 - progress.value) }],
	}));

	return (
		<Animated.View style={[styles.notice, { width }, animation]}>
			{Platform.OS === 'ios' ? (
				<BlurView style={StyleSheet.absoluteFill} blurType="prominent" blurAmount={10} />
			) : (
				<View style={[StyleSheet.absoluteFill, styles.background]} />
			)}
			<Pressable style={styles.content} onPress={hide}>
				<Text
					style={[
						styles.text,
						status === 'success' && styles.success,
						status === 'error' && styles.error,
					]}
				>
					{content}
				</Text>
			</Pressable>
		</Animated.View>
	);
}

const useStyles = createStyles((colors) => ({
	notice: { position: 'absolute', top: 0, overflow: 'hidden' },
	background: { backgroundColor: colors.notice },
	content: {
		minHeight: TOUCH_TARGET,
		justifyContent: 'center',
		paddingHorizontal: spacing.large,
		paddingVertical: spacing.medium,
	},
	text: { textAlign: 'center', color: colors.noticeText },
	success: { fontSize: 12 },
	error: { fontSize: 12, color: colors.danger },
}));
