import { BottomSheet, BottomSheetContext } from '@veltrane/components';
import { spacing } from '@veltrane/components/style';
import { type ReactNode, useContext } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

interface HelpScreenProps {
	heading: string;
	/** The way out, at the start of the bar. */
	button: ReactNode;
	children: ReactNode;
}

/** A bar, and below it content that scrolls clear of the phone's lower edge. */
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
				{/* Takes the touches that nothing else wants: they would drag the sheet instead of the text. */}
				<View onStartShouldSetResponder={() => true}>{children}</View>
			</ScrollView>
		</View>
	);
}

const styles = StyleSheet.create({ screen: { flex: 1 } });
