import { help } from '@veltrane/icons';
import type { ReactNode } from 'react';
import { Text, View } from 'react-native';

import { Icon, type IconSource } from '../basics/icon';
import { TextControl } from '../controls/text-fields/text-control';
import { createStyles, fontSize, spacing } from '../style';
import { BottomSheet, type BottomSheetProps } from './bottom-sheet';
import type { PanelAction } from './panel-actions';

type SheetProps = Pick<
	BottomSheetProps,
	'accessibilityLabel' | 'isVisible' | 'onClose' | 'onDismiss' | 'onModalHide' | 'testID'
>;

interface ExplanationProps {
	icon?: IconSource;
	title: string;
	description?: string;
	actions: readonly PanelAction[];
}

/** A sheet that explains why something can't be done, and offers actions that can. */
export function ExplanationSheet({
	icon,
	title,
	description,
	actions,
	...sheet
}: ExplanationProps & SheetProps): ReactNode {
	return (
		<BottomSheet accessibilityLabel={title} {...sheet} hideHeader>
			<Explanation {...{ icon, title, description, actions }} />
		</BottomSheet>
	);
}

/**
 * This is a component of its own so that its styles use the colours of the sheet, and not those of the block
 * that opens the sheet.
 */
function Explanation({ icon = help, title, description, actions }: ExplanationProps): ReactNode {
	const styles = useStyles();
	return (
		<>
			<View style={styles.explanation}>
				<Icon icon={icon} size={36} style={styles.icon} />
				<Text role="heading" style={styles.title}>
					{title}
				</Text>
				{description ? <Text style={styles.description}>{description}</Text> : null}
			</View>
			{actions.map(({ label, onPress }) => (
				<TextControl
					key={label}
					label={label}
					separatorType="topFullWidth"
					labelStyle={styles.action}
					onPress={onPress}
				/>
			))}
		</>
	);
}

const useStyles = createStyles((colors) => ({
	explanation: { alignItems: 'center', gap: spacing.small, padding: spacing.large },
	icon: { color: colors.icon },
	title: { fontSize: 20, fontWeight: '600', textAlign: 'center', color: colors.text },
	description: { fontSize: fontSize.heading, textAlign: 'center', color: colors.secondaryText },
	action: { color: colors.accent },
}));
