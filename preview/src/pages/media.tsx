import { Image, SlotFillProvider } from '@veltrane/components';
import { createStyles, spacing } from '@veltrane/components/style';
import type { ReactNode } from 'react';
import { ScrollView, Text, View } from 'react-native';

import { builtInMedia } from '../host/site/media';

const [harbour, , pines] = builtInMedia.map(({ url }) => url);

/** A picture in all its states. */
export default function Media() {
	const styles = useStyles();
	return (
		<SlotFillProvider>
			<ScrollView contentContainerStyle={styles.page}>
				<Row title="Plain, and selected">
					<Image url={harbour} alt="A sailing boat at sunset" />
					<Image url={harbour} isSelected openMediaOptions={() => {}} />
				</Row>
				<Row title="Cropped around the left edge, the middle and the right edge">
					{[0, 0.5, 1].map((x) => (
						<View key={x} style={styles.cropped}>
							<Image url={pines} focalPoint={{ x, y: 0.5 }} />
						</View>
					))}
				</Row>
				<Row title="Without a connection, and failed">
					<Image url={harbour} isUploadPaused retryMessage="Waiting for connection" />
					<Image url={harbour} isSelected isUploadFailed retryMessage="Failed to insert media." />
				</Row>
				<Row title="Before its size is known">
					<Image height={120} />
				</Row>
			</ScrollView>
		</SlotFillProvider>
	);
}

function Row({ title, children }: { title: string; children: ReactNode }) {
	const styles = useStyles();
	return (
		<View>
			<Text style={styles.title}>{title}</Text>
			<View style={styles.row}>{children}</View>
		</View>
	);
}

const useStyles = createStyles((colors) => ({
	page: { padding: spacing.large, gap: spacing.large, maxWidth: 580 },
	title: { color: colors.secondaryText, marginBottom: spacing.small },
	row: { flexDirection: 'row', gap: spacing.medium },
	cropped: { flex: 1, height: 140 },
}));
