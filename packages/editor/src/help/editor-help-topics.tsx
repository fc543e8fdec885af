import { useNavigation } from '@react-navigation/native';
import { TransitionPresets } from '@react-navigation/stack';
import { BottomSheet } from '@veltrane/components';
import { __ } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { HelpScreen } from './help-screen';
import { TopicList } from './topic-list';
import { type HelpTopic, getHelpTopics } from './topics';

export interface EditorHelpTopicsProps {
	isVisible: boolean;
	/**
	 * Called when the user swipes the sheet away, or presses the phone's back button on the list of topics.
	 * The caller has to close the sheet.
	 */
	onClose: () => void;
	/** Called when the user presses the close button of the list of topics. */
	close: () => void;
	/** Whether the host offers support, to which the help then has buttons. */
	showSupport: boolean;
}

/** Topics open and close with the same transition as the phone's own screens. */
const TOPIC_OPTIONS = { gestureEnabled: false, ...TransitionPresets.DefaultTransition };

function HelpDetailNavigationScreen({
	topic: { label, view: View },
}: {
	topic: HelpTopic;
}): ReactNode {
	const navigation = useNavigation();
	const button = <BottomSheet.NavBar.BackButton onPress={() => navigation.goBack()} />;
	return (
		<HelpScreen heading={label} button={button}>
			<View />
		</HelpScreen>
	);
}

/** The sheet that explains how a post is edited. */
export function EditorHelpTopics({
	isVisible,
	onClose,
	close,
	showSupport,
}: EditorHelpTopicsProps): ReactNode {
	const topics = getHelpTopics();
	return (
		<BottomSheet
			accessibilityLabel={__('Help')}
			isVisible={isVisible}
			onClose={onClose}
			hideHeader
			hasNavigation
			isFullScreen
			contentStyle={styles.content}
		>
			<BottomSheet.NavigationContainer main animate style={styles.stack}>
				<BottomSheet.NavigationScreen name="help-topics" isScrollable fullScreen>
					<TopicList topics={topics} showSupport={showSupport} close={close} />
				</BottomSheet.NavigationScreen>
				{topics.map((topic) => (
					<BottomSheet.NavigationScreen
						key={topic.slug}
						name={topic.slug}
						options={TOPIC_OPTIONS}
						isScrollable
						fullScreen
					>
						<HelpDetailNavigationScreen topic={topic} />
					</BottomSheet.NavigationScreen>
				))}
			</BottomSheet.NavigationContainer>
		</BottomSheet>
	);
}

const styles = StyleSheet.create({
	content: { paddingHorizontal: 0, paddingTop: 0 },
	stack: { overflow: 'hidden' },
});
