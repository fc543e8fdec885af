import { HorizontalRule } from '@veltrane/components';
import { createStyles } from '@veltrane/components/style';
import type { ReactNode } from 'react';

const useStyles = createStyles((colors) => ({
	text: {
		color: colors.secondaryText,
		textDecorationStyle: 'solid',
		textTransform: 'uppercase',
	},
}));

/** A line through the post that says what happens there. */
export function LabelledRule({ text }: { text: string }): ReactNode {
	return <HorizontalRule text={text} textStyle={useStyles().text} />;
}
