import { createStyles, fontSize, HAIRLINE, spacing, TOUCH_TARGET } from '../../style';

/** The styles that the rows of sheets share. */
export const useCellStyles = createStyles((colors) => ({
	row: {
		flexDirection: 'row',
		alignItems: 'center',
		justifyContent: 'space-between',
		minHeight: 48,
	},
	texts: { flexDirection: 'row', alignItems: 'center' },
	/**
	 * Only for rows with a label or a value: in a row that has just an icon, the row's children take the
	 * remaining width.
	 */
	filling: { flexGrow: 1, flexShrink: 1 },
	/** Moves the value below the label if they don't fit side by side. */
	wrapping: { flexWrap: 'wrap', flexBasis: 0 },
	group: { flexDirection: 'row', alignItems: 'center', flexShrink: 1 },
	growing: { flexGrow: 1 },
	trailing: { marginStart: spacing.small, columnGap: spacing.small },
	icon: { flexShrink: 0, color: colors.icon },

	labels: { flexShrink: 1, marginEnd: spacing.medium, paddingVertical: spacing.tiny },
	label: { fontSize: fontSize.body, color: colors.text },
	centered: { textAlign: 'center' },
	subLabel: { fontSize: fontSize.note, color: colors.secondaryText },
	/** A note below other rows. */
	footerMessageCell: { fontSize: fontSize.note, color: colors.secondaryText },
	help: { paddingBottom: spacing.medium, fontSize: 13, color: colors.secondaryText },
	action: { fontSize: fontSize.body, color: colors.accent },

	valueArea: { flexGrow: 1, flexShrink: 1, flexBasis: 0, alignItems: 'flex-end' },
	value: { fontSize: fontSize.body, textAlign: 'right', color: colors.text },
	/** Keeps a value that has moved below its label off the line below the row. */
	valueText: { marginVertical: spacing.tiny },
	field: { alignSelf: 'stretch', minHeight: TOUCH_TARGET, padding: 0 },
	placeholder: { color: colors.secondaryText },

	selected: { color: colors.accent },
	disabled: { opacity: 0.38 },
	separator: { height: HAIRLINE, backgroundColor: colors.separator },
	colorCircle: { width: 32, height: 32, marginEnd: 0 },
}));
