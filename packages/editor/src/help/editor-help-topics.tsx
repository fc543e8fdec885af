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
	/** The sheet wants to be closed: it was swiped away, or the back button was pressed on the list. */
	onClose: () => void;
	/** The list's own button was pressed. */
	close: () => void;
	/** Whether the host has somebody to ask. */
	showSupport: boolean;
}

/** Topics come and go as the phone's own screens do. */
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
