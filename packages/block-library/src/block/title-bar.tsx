import { useGlobalStyles } from '@veltrane/block-editor';
import { Icon } from '@veltrane/components';
import { HAIRLINE, createStyles, fontSize, radius, spacing } from '@veltrane/components/style';
import { useEntityProp } from '@veltrane/core-data/react';
import { decodeEntities } from '@veltrane/html';
import { __, _x } from '@veltrane/i18n';
import { help, lock } from '@veltrane/icons';
import type { ReactNode } from 'react';
import { Text, View } from 'react-native';

interface TitleBarProps {
	id: number;
	isLocked?: boolean;
	hasHelp?: boolean;
	/** Whether the bar lies above the pattern and takes up no room there. */
	isAbove?: boolean;
}

/** A bar with the title of a pattern. */
export function TitleBar({ id, isLocked, hasHelp, isAbove }: TitleBarProps): ReactNode {
	const styles = useStyles();
	const [title] = useEntityProp('postType', 'vt_block', 'title', id);
	const color = useGlobalStyles().baseColors?.color?.text;
	const ink = color && !isAbove ? { color } : styles.ink;
	return (
		<View style={[styles.bar, isAbove ? styles.above : styles.inside]}>
			{isLocked && <Icon icon={lock} size={16} aria-label={__('Lock icon')} style={ink} />}
			<Text numberOfLines={1} style={[styles.title, ink]}>
				{decodeEntities(title || _x('Pattern', 'block title'))}
			</Text>
			{hasHelp && <Icon icon={help} size={20} aria-label={__('Help icon')} style={ink} />}
		</View>
	);
}

const useStyles = createStyles((colors) => ({
	bar: {
		flexDirection: 'row',
		alignItems: 'center',
		gap: spacing.small,
	},
	inside: {
		paddingBottom: spacing.small,
		marginBottom: spacing.small,
		borderBottomWidth: HAIRLINE,
		borderColor: colors.outline,
	},
	above: {
		position: 'absolute',
		bottom: '100%',
		// The bar may reach into the line above, which can still be clicked.
		pointerEvents: 'none',
		maxWidth: '100%',
		// The frame of the block begins a little above the block.
		marginBottom: spacing.tiny,
		paddingHorizontal: spacing.small,
		borderTopLeftRadius: radius.small,
		borderTopRightRadius: radius.small,
		backgroundColor: colors.background,
	},
	title: { flex: 1, fontSize: fontSize.small, fontWeight: 'bold' },
	ink: { color: colors.text },
}));
