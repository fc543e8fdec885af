import { Button, Icon } from '@veltrane/components';
import { createStyles, radius, spacing } from '@veltrane/components/style';
import { _x } from '@veltrane/i18n';
import { plusCircleFilled } from '@veltrane/icons';
import type { ReactNode } from 'react';
import { withClientId } from '../edit-context';
import { useBlockDisplayInformation } from '../toolbar/block-title';
import { Inserter } from './inserter';

export interface ButtonBlockAppenderProps {
	/** The container, which is the block that the button stands in. */
	clientId?: string;
	showSeparator?: boolean;
	/** Draws the button over the block's content, without a box. */
	isFloating?: boolean;
	/** Adds a block by itself, in place of the menu. */
	onAddBlock?: () => void;
}

/** Adds a block to the end of the container that it stands in. */
export const ButtonBlockAppender = withClientId(function ButtonBlockAppender({
	clientId,
	showSeparator,
	isFloating = false,
	onAddBlock,
}: ButtonBlockAppenderProps): ReactNode {
	const styles = useStyles();
	const container = useBlockDisplayInformation(clientId)?.title;
	const label = _x('Add block', 'Generic label for block inserter button');
	return (
		<Inserter
			rootClientId={clientId}
			isAppender
			showSeparator={showSeparator}
			renderToggle={({ onToggle, disabled }) => (
				<Button
					// The toolbar has a button of that name for the post.
					label={container ? `${label}, ${container}` : label}
					testID="appender-button"
					fixedRatio={false}
					disabled={disabled}
					onClick={onAddBlock ?? onToggle}
					customContainerStyles={isFloating ? styles.floating : styles.box}
				>
					<Icon icon={plusCircleFilled} size={24} style={styles.icon} />
				</Button>
			)}
		/>
	);
});

const useStyles = createStyles((colors) => ({
	box: {
		marginHorizontal: spacing.small,
		marginVertical: spacing.tiny,
		borderRadius: radius.small,
		borderWidth: 1,
		borderColor: colors.outline,
		backgroundColor: colors.fill,
	},
	floating: { flexGrow: 0, alignSelf: 'center' },
	icon: { color: colors.text },
}));
