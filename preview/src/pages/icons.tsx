/*
 * Draws the exports of the icon package in a wrapping grid, each at three sizes above its export
 * name, with a label colour for the light or dark scheme.
 */
import { usePreferredColorSchemeStyle } from '@veltrane/compose';
import * as icons from '@veltrane/icons';
import { StyleSheet, Text, View } from 'react-native';

/**
 * Takes out the component that draws; whatever else the package exports is treated as a picture.
 */
const { Icon, ...pictures } = icons;

/** All icons with their names, in the sizes that the editor uses. */
export default function Icons() {
	const label = usePreferredColorSchemeStyle(styles.label, styles.labelDark);
	return (
		<View style={styles.page}>
			{Object.entries(pictures).map(([name, picture]) => (
				<View key={name} style={styles.cell}>
					<View style={styles.sizes}>
						{[16, 24, 48].map((size) => (
							<Icon key={size} icon={picture} size={size} />
						))}
					</View>
					<Text style={label}>{name}</Text>
				</View>
			))}
		</View>
	);
}

/**
 * The height of `sizes` equals the largest icon, 48, and smaller ones are centred in it.
 */
const styles = StyleSheet.create({
	page: { flexDirection: 'row', flexWrap: 'wrap', padding: 8 },
	cell: { width: 136, paddingVertical: 10, alignItems: 'center', gap: 6 },
	sizes: { flexDirection: 'row', alignItems: 'center', gap: 8, height: 48 },
	label: { fontSize: 11, color: '#555' },
	labelDark: { color: '#bbb' },
});
