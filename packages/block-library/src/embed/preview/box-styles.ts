import { createStyles, fontSize, spacing } from '@veltrane/components/style';

/** The looks of what stands in the place of an embed's content. */
export const useBoxStyles = createStyles((colors) => ({
	box: {
		minHeight: 142,
		alignItems: 'center',
		justifyContent: 'center',
		gap: spacing.small,
		paddingHorizontal: 40,
		paddingVertical: spacing.medium,
		borderRadius: 2,
		// Always there, so that selecting the block moves nothing.
		borderWidth: 2,
		borderColor: 'transparent',
		backgroundColor: colors.well,
	},
	selected: { borderColor: colors.accent },
	loading: { paddingVertical: 40, borderRadius: 2, backgroundColor: colors.well },
	header: { flexDirection: 'row', alignItems: 'center', gap: spacing.small },
	icon: { color: colors.icon },
	label: { flexShrink: 1, textAlign: 'center', fontSize: fontSize.heading, color: colors.text },
	description: { textAlign: 'center', fontSize: 13, color: colors.secondaryText },
	error: { color: '#d94f4f' },
	action: {
		textAlign: 'center',
		fontSize: fontSize.small,
		fontWeight: '500',
		color: colors.accent,
	},
	button: {
		marginTop: spacing.tiny,
		paddingHorizontal: spacing.large,
		paddingVertical: 10,
		borderRadius: 3,
		backgroundColor: colors.text,
	},
	buttonText: { fontSize: fontSize.small, fontWeight: '500', color: colors.background },
}));
