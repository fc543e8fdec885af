/*
 * Shows `Button` in labelled rows, from plain and pressed to disabled, with a text, and with a
 * long press. Handlers write what happened into a log line under the rows, so a tap or a hold can
 * be seen to have arrived.
 */
import { Button, SlotFillProvider, Tooltip } from '@veltrane/components';
import { createStyles } from '@veltrane/components/style';
import {
	chevronUp,
	close,
	formatBold,
	headingLevel2,
	link,
	plusCircleFilled,
} from '@veltrane/icons';
import { useState } from 'react';
import { ScrollView, Text, View } from 'react-native';

/** Buttons in each of their states. */
export default function Buttons() {
	const styles = useStyles();
	// Belongs to the Link button alone, which flips it on a tap. The other pressed buttons have
	// `isPressed` fixed.
	const [pressed, setPressed] = useState(true);
	// Holds the last message, not a list. The arrow writes "One up" for a tap and "To the top" for
	// a long press, which tells the two handlers apart.
	const [log, setLog] = useState('Tap a button, or hold the arrow.');
	return (
		<SlotFillProvider>
			<Tooltip.Slot>
				<ScrollView contentContainerStyle={styles.page}>
					<Row label="At rest, switched on, disabled, both">
						<Button icon={formatBold} label="Bold" onClick={() => setLog('Bold')} />
						<Button
							icon={link}
							label="Link"
							isPressed={pressed}
							onClick={() => setPressed(!pressed)}
						/>
						<Button icon={close} label="Close" disabled />
						<Button icon={formatBold} label="Bold" disabled isPressed />
					</Row>
					<Row label="With a subscript, a text, a colour">
						<Button icon={headingLevel2} data-subscript="2" label="Level" />
						<Button icon={headingLevel2} data-subscript="2" label="Level" isPressed />
						<Button fixedRatio={false} onClick={() => setLog('Done')}>
							<Text style={styles.text}>Done</Text>
						</Button>
						<Button icon={plusCircleFilled} isActiveStyle={{ backgroundColor: '#5198d933' }} />
					</Row>
					<Row label="Held, and explained at first">
						<Button
							icon={chevronUp}
							label="Hold to move to the top"
							showTooltip
							tooltipPosition="top right"
							onClick={() => setLog('One up')}
							onLongPress={() => setLog('To the top')}
						/>
					</Row>
					<Text style={styles.label}>{log}</Text>
				</ScrollView>
			</Tooltip.Slot>
		</SlotFillProvider>
	);
}

/**
 * Calls `useStyles` itself, so the caller passes no styles down.
 */
function Row({ label, children }: { label: string; children: React.ReactNode }) {
	const styles = useStyles();
	return (
		<View>
			<Text style={styles.label}>{label}</Text>
			<View style={styles.row}>{children}</View>
		</View>
	);
}

/**
 * Declared below the components that use it, which works because they call it while rendering,
 * after the whole module has run.
 */
const useStyles = createStyles((colors) => ({
	page: { padding: 16, gap: 24 },
	label: { color: colors.secondaryText, marginBottom: 8 },
	row: { flexDirection: 'row', alignSelf: 'flex-start' },
	text: { color: colors.accent, fontSize: 16, paddingHorizontal: 12 },
}));
