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

/** A horizontal line with a text, such as the one for a page break. */
export function LabelledRule({ text }: { text: string }): ReactNode {
	return <HorizontalRule text={text} textStyle={useStyles().text} />;
}
