import { BottomSheet, BottomSheetContext } from '@veltrane/components';
import { spacing } from '@veltrane/components/style';
import { type ReactNode, useContext } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

interface HelpScreenProps {
	heading: string;
	/** The button at the start of the bar, which closes the screen or leads back. */
	button: ReactNode;
	children: ReactNode;
}

/** A bar with scrolling content below it. The end of the content keeps clear of the phone's lower edge. */
export function HelpScreen({ heading, button, children }: HelpScreenProps): ReactNode {
	const { listProps, safeAreaBottomInset = 0 } = useContext(BottomSheetContext);
	return (
		<View style={styles.screen}>
			<BottomSheet.NavBar>
				{button}
				<BottomSheet.NavBar.Heading>{heading}</BottomSheet.NavBar.Heading>
			</BottomSheet.NavBar>
			<ScrollView
				{...listProps}
				style={styles.screen}
				contentContainerStyle={{ paddingBottom: Math.max(safeAreaBottomInset, spacing.large) }}
			>
				{/* Handles the touches that no other view handles. Otherwise they would drag the sheet instead
				   of scrolling the text. */}
				<View onStartShouldSetResponder={() => true}>{children}</View>
			</ScrollView>
		</View>
	);
}

const styles = StyleSheet.create({ screen: { flex: 1 } });
