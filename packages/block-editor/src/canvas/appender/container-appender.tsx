import { getDefaultBlockName } from '@veltrane/blocks';
import { useSelect } from '@veltrane/data/react';
import type { ComponentType, ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { store } from '../../store';
import { DefaultBlockAppender } from './default-block-appender';

export type RenderAppender = ComponentType<{ showSeparator?: boolean }> | false;

interface ContainerAppenderProps {
	rootClientId?: string;
	renderAppender?: RenderAppender;
	showSeparator?: boolean;
}

const styles = StyleSheet.create({
	container: {
		paddingHorizontal: 16,
		paddingTop: 12,
		paddingBottom: 0,
		borderColor: 'transparent',
	},
});

/**
 * Renders a container's appender: its own one, or the default appender where the container accepts text
 * blocks.
 */
export function ContainerAppender({
	rootClientId,
	renderAppender: OwnAppender,
	showSeparator,
}: ContainerAppenderProps): ReactNode {
	const { isLocked, canInsertText, lastBlockClientId } = useSelect(
		(select) => {
			const { getTemplateLock, canInsertBlockType, getBlockOrder } = select(store);
			return {
				isLocked: Boolean(getTemplateLock(rootClientId)),
				canInsertText: canInsertBlockType(getDefaultBlockName() ?? '', rootClientId),
				lastBlockClientId: getBlockOrder(rootClientId).at(-1),
			};
		},
		[rootClientId],
	);
	if (isLocked) {
		return null;
	}
	if (OwnAppender) {
		return <OwnAppender showSeparator={showSeparator} />;
	}
	return canInsertText ? (
		<DefaultBlockAppender
			rootClientId={rootClientId}
			lastBlockClientId={lastBlockClientId}
			containerStyle={styles.container}
			placeholder={lastBlockClientId ? '' : undefined}
			showSeparator={showSeparator}
		/>
	) : null;
}
