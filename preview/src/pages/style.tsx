import { createStyles, fontSize, radius, spacing, useColors } from '@veltrane/components/style';
import { Text, View } from 'react-native';

/** The colours and sizes of the components. */
export default function Style() {
	const styles = useStyles();
	return (
		<View style={styles.page}>
			<View style={styles.table}>
				{Object.entries(useColors()).map(([name, color]) => (
					<View key={name} style={styles.cell}>
						<View style={[styles.swatch, { backgroundColor: color }]} />
						<Text style={styles.label}>{name}</Text>
					</View>
				))}
			</View>
			{Object.entries(fontSize).map(([name, size]) => (
				<Text key={name} style={[styles.text, { fontSize: size }]}>
					{`${name} ${size}`}
				</Text>
			))}
			<View style={styles.table}>
				{Object.entries(spacing).map(([name, space]) => (
					<View key={name} style={styles.cell}>
						<View style={[styles.space, { width: space }]} />
						<Text style={styles.label}>{`${name} ${space}`}</Text>
					</View>
				))}
				{Object.entries(radius).map(([name, corner]) => (
					<View key={name} style={styles.cell}>
						<View style={[styles.corner, { borderRadius: corner }]} />
						<Text style={styles.label}>{`${name} ${corner}`}</Text>
					</View>
				))}
			</View>
		</View>
	);
}

const useStyles = createStyles((colors) => ({
	page: { padding: spacing.large, gap: spacing.medium, backgroundColor: colors.surface },
	table: { flexDirection: 'row', flexWrap: 'wrap' },
	cell: { width: 88, height: 84, alignItems: 'center', gap: 6 },
	swatch: {
		width: 44,
		height: 44,
		borderRadius: radius.medium,
		borderWidth: 1,
		borderColor: colors.separator,
	},
	space: { height: 24, backgroundColor: colors.accent },
	corner: { width: 44, height: 44, backgroundColor: colors.fill },
	text: { color: colors.text },
	label: { color: colors.secondaryText, fontSize: 11 },
}));
