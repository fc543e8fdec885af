import { createStyles, fontSize, radius, spacing } from '@veltrane/components/style';

/** The styles of the boxes that are shown instead of an embed's content. */
export const useBoxStyles = createStyles((colors) => ({
	box: {
		minHeight: 142,
		alignItems: 'center',
		justifyContent: 'center',
		paddingHorizontal: 40,
		paddingVertical: spacing.medium,
		borderRadius: radius.small,
		backgroundColor: colors.well,
	},
	loading: { paddingVertical: 40, borderRadius: radius.small, backgroundColor: colors.well },
	icon: { color: colors.icon },
	label: {
		marginTop: spacing.small,
		textAlign: 'center',
		fontSize: fontSize.heading,
		color: colors.text,
	},
	description: {
		marginTop: spacing.small,
		textAlign: 'center',
		fontSize: 13,
		color: colors.secondaryText,
	},
	error: { color: colors.danger },
	pressed: { opacity: 0.5 },
}));
