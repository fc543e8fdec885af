/*
 * Shows the paywall block in the native editor as a labelled divider with a hint below it. The
 * component takes no props: layout comes from the static styles, and colours are picked at each
 * render to suit the device's scheme.
 */
import { HorizontalRule } from '@veltrane/components';
import { usePreferredColorScheme } from '@veltrane/compose';
import { __ } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

/**
 * The keys must match what usePreferredColorScheme returns. The last digits are opacity: 3f is 63
 * of 255, about 25%, and the short form's 9 means 99, or 60%.
 */
const TINTS = {
	light: { ground: '#0000000a', line: '#0000003f', text: '#000d', subtext: '#0009' },
	dark: { ground: '#ffffff1f', line: '#ffffff3f', text: '#fffd', subtext: '#fff9' },
};

export function PaywallEdit(): ReactNode {
	const tints = TINTS[usePreferredColorScheme()];
	return (
		<View style={[styles.paywall, { backgroundColor: tints.ground }]}>
			<HorizontalRule
				style={styles.rule}
				lineStyle={{ backgroundColor: tints.line, height: 1 }}
				text={__('Subscriber-only content below', 'zephra')}
				textStyle={[styles.text, styles.capitals, { color: tints.text }]}
			/>
			<Text style={[styles.text, { color: tints.subtext }]}>
				{__('Access this Paywall block on your web browser for advanced settings.', 'zephra')}
			</Text>
		</View>
	);
}

const styles = StyleSheet.create({
	paywall: { borderRadius: 10, padding: 16 },
	rule: { marginBottom: 4 },
	text: { fontSize: 13, lineHeight: 18, letterSpacing: -0.078, textAlign: 'center' },
	capitals: { textTransform: 'uppercase' },
});
