/*
 * Shows `Image` in its states and two ways to choose a focal point. In `CroppedPicture` the point
 * is owned by the component, handed to a full-screen panel through route parameters, and comes
 * back through a callback that crops the picture anew. `VideoPoint` keeps its point beside a
 * picker that is directly on the page.
 */
import { useNavigation } from '@react-navigation/native';
import type { ParamListBase } from '@react-navigation/native';
import type { StackNavigationProp } from '@react-navigation/stack';
import {
	BottomSheet,
	FocalPointPicker,
	FocalPointSettingsPanel,
	Image,
	IMAGE_DEFAULT_FOCAL_POINT,
	PanelBody,
	SlotFillProvider,
} from '@veltrane/components';
import type { FocalPoint, FocalPointSettings } from '@veltrane/components';
import { createStyles, spacing } from '@veltrane/components/style';
import { useState } from 'react';
import type { ReactNode } from 'react';
import { ScrollView, Text, View } from 'react-native';

import { builtInMedia } from '../host/site/media';

/**
 * Takes the first entry whose title matches exactly. The title must exist, or reading `url` of
 * undefined throws: for the two constants below as the module loads, for "Waves" while
 * `VideoPoint` renders.
 */
const addressOf = (name: string) => builtInMedia.find(({ title }) => title === name)!.url;
const harbour = addressOf('Harbour');
const pines = addressOf('Pines');

/** Pictures in all their states, and the control for the focal point. */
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
				<Row title="Cropped around a chosen point">
					<CroppedPicture />
				</Row>
				<VideoPoint />
			</ScrollView>
		</SlotFillProvider>
	);
}

/**
 * The children lie side by side. Those with the `cropped` style share the width equally, so three
 * crops get a third each, less the gaps.
 */
function Row({ title, children }: { title: string; children: ReactNode }) {
	const styles = useStyles();
	return (
		<View>
			<Text style={styles.title}>{title}</Text>
			<View style={styles.row}>{children}</View>
		</View>
	);
}

/** A cropped picture, and a sheet in which its focal point can be chosen. */
function CroppedPicture() {
	const styles = useStyles();
	// Read by the picture and passed into the sheet, so a point chosen there moves the crop behind
	// it. Closing the sheet doesn't reset it.
	const [focalPoint, setFocalPoint] = useState(IMAGE_DEFAULT_FOCAL_POINT);
	const [isOpen, setIsOpen] = useState(false);
	// The sheet has two screens: "Settings" with the cell that leads on, and "FocalPoint", which
	// fills the screen. The panel on the second gets no props here; its data travels with the
	// navigation.
	const { NavigationContainer, NavigationScreen } = BottomSheet;
	const close = () => setIsOpen(false);
	return (
		<>
			<View style={styles.cropped}>
				<Image url={pines} focalPoint={focalPoint} />
			</View>
			<BottomSheet.Button
				text="Settings"
				color={styles.title.color}
				onPress={() => setIsOpen(true)}
			/>
			<BottomSheet
				hideHeader
				hasNavigation
				isVisible={isOpen}
				onClose={close}
				contentStyle={styles.sheet}
			>
				<NavigationContainer main animate>
					<NavigationScreen name="Settings">
						<OpenFocalPoint
							url={pines}
							focalPoint={focalPoint}
							onFocalPointChange={setFocalPoint}
						/>
					</NavigationScreen>
					<NavigationScreen name="FocalPoint" fullScreen>
						<FocalPointSettingsPanel />
					</NavigationScreen>
				</NavigationContainer>
			</BottomSheet>
		</>
	);
}

/**
 * Separate from `CroppedPicture` because `useNavigation` needs a navigator above it, and that one
 * is rendered inside the sheet. Its props are passed on whole as the route parameters: the
 * address, the current point and the callback.
 */
function OpenFocalPoint(settings: FocalPointSettings) {
	const navigation = useNavigation<StackNavigationProp<ParamListBase>>();
	return (
		<PanelBody>
			<BottomSheet.Cell
				leftAlign
				label="Edit focal point"
				onPress={() => navigation.navigate('FocalPoint', settings)}
			/>
		</PanelBody>
	);
}

function VideoPoint() {
	// A change may hold one coordinate or both, so it is laid over the current point: `{ x: 0.6 }`
	// on the starting value gives `{ x: 0.6, y: 0.5 }`.
	const [focalPoint, setFocalPoint] = useState<FocalPoint>({ x: 0.25, y: 0.5 });
	return (
		<FocalPointPicker
			url={addressOf('Waves')}
			focalPoint={focalPoint}
			onChange={(change) => setFocalPoint({ ...focalPoint, ...change })}
			shouldEnableBottomSheetScroll={() => {}}
		/>
	);
}

/**
 * `cropped` has a fixed height and a flexible width, so the shape of the crop depends on the room
 * in its row.
 */
const useStyles = createStyles((colors) => ({
	page: { padding: spacing.large, gap: spacing.large, maxWidth: 580 },
	title: { color: colors.secondaryText, marginBottom: spacing.small },
	row: { flexDirection: 'row', gap: spacing.medium },
	cropped: { flex: 1, height: 140 },
	sheet: { paddingHorizontal: 0 },
}));
