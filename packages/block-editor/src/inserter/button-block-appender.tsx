import { Button, Icon } from '@veltrane/components';
import { createStyles, radius, spacing } from '@veltrane/components/style';
import { _x } from '@veltrane/i18n';
import { plusCircleFilled } from '@veltrane/icons';
import type { ReactNode } from 'react';
import { withClientId } from '../edit-context';
import { useBlockDisplayInformation } from '../toolbar/block-title';
import { Inserter } from './inserter';

export interface ButtonBlockAppenderProps {
	/** The container that the button is in. */
	clientId?: string;
	showSeparator?: boolean;
	/** Draws the button without a box, on top of the block's content. */
	isFloating?: boolean;
	/** Called instead of opening the inserter menu; it adds a block itself. */
	onAddBlock?: () => void;
}

/** A button that adds a block to the end of the container that it is in. */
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
					// The container's title sets the label apart from that of the toolbar's button, which is
					// also "Add block".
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
