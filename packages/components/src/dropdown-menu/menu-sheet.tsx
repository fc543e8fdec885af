import { check } from '@veltrane/icons';
import type { ReactNode } from 'react';
import { Modal, Pressable, Text, View } from 'react-native';

import { Icon } from '../icon';
import { createStyles, fontSize, radius, spacing, TOUCH_TARGET } from '../style';
import type { MenuControl } from './controls';

interface MenuSheetProps {
	title?: string;
	entries: readonly MenuControl[];
	/** Shown above the entries. */
	children?: ReactNode;
	onClose: () => void;
	/** Called with the entry that was pressed. */
	onPick: (entry: MenuControl) => void;
}

/** The entries of a menu, risen from the bottom edge. */
export function MenuSheet({ title, entries, children, onClose, onPick }: MenuSheetProps) {
	const styles = useStyles();
	return (
		<Modal transparent animationType="slide" onRequestClose={onClose}>
			<Pressable style={styles.backdrop} onPress={onClose} testID="menu-backdrop" />
			<View style={styles.sheet}>
				{children}
				{title && <Text style={styles.title}>{title}</Text>}
				{entries.map((entry, index) => (
					<Pressable
						key={index}
						role="button"
						aria-selected={Boolean(entry.isActive)}
						style={styles.entry}
						onPress={() => onPick(entry)}
					>
						<Icon icon={entry.icon} />
						<Text style={styles.label}>{entry.title}</Text>
						{entry.isActive && <Icon icon={check} style={styles.check} />}
					</Pressable>
				))}
			</View>
		</Modal>
	);
}

const useStyles = createStyles((colors) => ({
	backdrop: { flexGrow: 1 },
	sheet: {
		alignSelf: 'center',
		width: '100%',
		maxWidth: 512,
		paddingHorizontal: spacing.large,
		paddingBottom: spacing.huge,
		borderTopLeftRadius: radius.medium,
		borderTopRightRadius: radius.medium,
		backgroundColor: colors.surface,
		boxShadow: '0 0 16px #0003',
	},
	title: {
		paddingTop: spacing.huge,
		paddingBottom: spacing.small,
		fontSize: fontSize.small,
		fontWeight: '500',
		color: colors.secondaryText,
	},
	entry: {
		flexDirection: 'row',
		alignItems: 'center',
		gap: spacing.medium,
		minHeight: TOUCH_TARGET,
	},
	label: { flexGrow: 1, flexShrink: 1, fontSize: fontSize.body, color: colors.text },
	check: { color: colors.accent },
}));
