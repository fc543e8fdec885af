import { useNavigation } from '@react-navigation/native';
import type { StackNavigationProp } from '@react-navigation/stack';
import { BottomSheet, Chevron, PanelBody } from '@veltrane/components';
import { TOUCH_TARGET, createStyles, fontSize, spacing } from '@veltrane/components/style';
import { useSelect } from '@veltrane/data/react';
import { requestContactCustomerSupport, requestGotoCustomerSupportOptions } from '@veltrane/host';
import { __ } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import { Platform, Pressable, Text } from 'react-native';
import { store as editorStore } from '../store';
import { HelpScreen } from './help-screen';
import type { HelpTopic } from './topics';

const useStyles = createStyles((colors) => ({
	sectionTitle: {
		color: colors.heading,
		fontSize: fontSize.heading,
		fontWeight: '600',
		marginTop: spacing.huge,
		marginBottom: spacing.medium,
	},
	button: {
		minHeight: TOUCH_TARGET,
		justifyContent: 'center',
		borderWidth: 1,
		borderColor: colors.outline,
		borderRadius: 4,
		padding: spacing.small,
		marginBottom: spacing.medium,
	},
	iosButton: { borderRadius: 8, padding: spacing.large },
	pressed: { backgroundColor: colors.fill },
	buttonTitle: {
		color: colors.text,
		fontSize: fontSize.heading,
		fontWeight: '600',
		textAlign: 'center',
	},
}));

const HelpSectionTitle = ({ children }: { children: string }) => (
	<Text accessibilityRole="header" style={useStyles().sectionTitle}>
		{children}
	</Text>
);

function HelpTopicRow({ topic, isLastItem }: { topic: HelpTopic; isLastItem: boolean }) {
	const navigation = useNavigation<StackNavigationProp<Record<string, undefined>>>();
	return (
		<BottomSheet.Cell
			label={topic.label}
			icon={topic.icon}
			leftAlign
			separatorType={isLastItem ? 'none' : 'leftMargin'}
			accessibilityLabel={topic.label}
			accessibilityRole="button"
			onPress={() => navigation.navigate(topic.slug)}
		>
			<Chevron />
		</BottomSheet.Cell>
	);
}

function HelpGetSupportButton({ title, onPress }: { title: string; onPress: () => void }) {
	const styles = useStyles();
	return (
		<Pressable
			accessibilityRole="button"
			onPress={onPress}
			style={({ pressed }) => [
				styles.button,
				Platform.OS === 'ios' && styles.iosButton,
				pressed && styles.pressed,
			]}
		>
			<Text style={styles.buttonTitle}>{title}</Text>
		</Pressable>
	);
}

interface TopicListProps {
	topics: readonly HelpTopic[];
	showSupport: boolean;
	close: () => void;
}

/** The first screen of the help, with the list of topics and the buttons for the host's support. */
export function TopicList({ topics, showSupport, close }: TopicListProps): ReactNode {
	const isPage = useSelect(
		(select) => select(editorStore).getEditedPostAttribute('type') === 'page',
		[],
	);
	return (
		<HelpScreen
			heading={isPage ? __('How to edit your page') : __('How to edit your post')}
			button={<BottomSheet.NavBar.DismissButton onPress={close} iosText={__('Close')} />}
		>
			<PanelBody>
				<HelpSectionTitle>{__('The basics')}</HelpSectionTitle>
				{topics.map((topic) => (
					<HelpTopicRow key={topic.slug} topic={topic} isLastItem={topic === topics.at(-1)} />
				))}
				{showSupport && (
					<>
						<HelpSectionTitle>{__('Get support')}</HelpSectionTitle>
						<HelpGetSupportButton
							title={__('Contact support')}
							onPress={requestContactCustomerSupport}
						/>
						<HelpGetSupportButton
							title={__('More support options')}
							onPress={requestGotoCustomerSupportOptions}
						/>
					</>
				)}
			</PanelBody>
		</HelpScreen>
	);
}
