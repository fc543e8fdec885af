import Clipboard from '@react-native-clipboard/clipboard';
import { Icon } from '@veltrane/components';
import {
	TOUCH_TARGET,
	createStyles,
	fontSize,
	radius,
	spacing,
	useColors,
} from '@veltrane/components/style';
import { select } from '@veltrane/data';
import { __ } from '@veltrane/i18n';
import { warning } from '@veltrane/icons';
import type { ReactNode } from 'react';
import { Pressable, ScrollView, Text, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { store as editorStore } from '../store';

const useStyles = createStyles((colors) => ({
	screen: { flex: 1, backgroundColor: colors.background },
	content: { flexGrow: 1, justifyContent: 'center', padding: spacing.huge },
	column: { alignItems: 'center', alignSelf: 'center', maxWidth: 400, gap: spacing.large },
	badge: { borderRadius: radius.pill, padding: spacing.large, backgroundColor: colors.well },
	title: { color: colors.heading, fontSize: 20, fontWeight: '600', textAlign: 'center' },
	message: { color: colors.secondaryText, fontSize: fontSize.heading, textAlign: 'center' },
	buttons: { alignSelf: 'stretch', gap: spacing.medium, marginTop: spacing.small },
	button: {
		minHeight: TOUCH_TARGET,
		justifyContent: 'center',
		alignItems: 'center',
		borderRadius: radius.medium,
		borderWidth: 1,
		borderColor: colors.accent,
		paddingHorizontal: spacing.large,
	},
	primary: { backgroundColor: colors.accent },
	label: { color: colors.accent, fontSize: fontSize.heading, fontWeight: '500' },
	primaryLabel: { color: colors.background },
}));

interface CopyButtonProps {
	label: string;
	accessibilityLabel: string;
	hint: string;
	isPrimary?: boolean;
	getText: () => string;
}

function CopyButton({ label, accessibilityLabel, hint, isPrimary, getText }: CopyButtonProps) {
	const styles = useStyles();
	return (
		<Pressable
			accessibilityRole="button"
			accessibilityLabel={accessibilityLabel}
			accessibilityHint={hint}
			// Copies to the phone's clipboard and not to the editor's own, as the user may have to restart
			// the app.
			onPress={() => Clipboard.setString(getText())}
			style={({ pressed }) => [
				styles.button,
				isPrimary && styles.primary,
				pressed && { opacity: 0.5 },
			]}
		>
			<Text style={[styles.label, isPrimary && styles.primaryLabel]}>{label}</Text>
		</Pressable>
	);
}

/**
 * Returns the post's content, or an empty text if that fails as well. An error here would hide the error
 * screen.
 */
function getPostText(): string {
	try {
		return select(editorStore).getEditedPostContent();
	} catch {
		return '';
	}
}

const getDetails = (error: unknown): string => (error instanceof Error && error.stack) || '';

export function ErrorScreen({ error }: { error: unknown }): ReactNode {
	const styles = useStyles();
	const colors = useColors();
	return (
		<SafeAreaView style={styles.screen}>
			<ScrollView contentContainerStyle={styles.content}>
				<View style={styles.column}>
					<View style={styles.badge}>
						<Icon icon={warning} size={32} fill={colors.text} />
					</View>
					<Text style={styles.title} accessibilityRole="header">
						{__('The editor has encountered an unexpected error')}
					</Text>
					<Text style={styles.message}>
						{__(
							'You can copy your post text in case your content is impacted. Copy error details to debug and share with support.',
						)}
					</Text>
					<View style={styles.buttons}>
						<CopyButton
							label={__('Copy post text')}
							accessibilityLabel={__('Button to copy post text')}
							hint={__('Tap here to copy post text')}
							isPrimary
							getText={getPostText}
						/>
						<CopyButton
							label={__('Copy error details')}
							accessibilityLabel={__('Button to copy error details')}
							hint={__('Tap here to copy error details')}
							getText={() => getDetails(error)}
						/>
					</View>
				</View>
			</ScrollView>
		</SafeAreaView>
	);
}
