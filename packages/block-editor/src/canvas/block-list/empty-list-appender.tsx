import { useSelect } from '@veltrane/data/react';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { ContainerAppender } from '../appender';
import { store } from '../../store';
import type { BlockListProps } from './types';
import { useEditorWrapperStyles } from './wrapper-styles';

const styles = StyleSheet.create({ container: { marginVertical: 8, width: '100%' } });

/** The appender of a list without blocks. */
export function EmptyListAppender({
	rootClientId,
	orientation,
	renderAppender,
	renderFooterAppender,
}: Pick<
	BlockListProps,
	'rootClientId' | 'orientation' | 'renderAppender' | 'renderFooterAppender'
>): ReactNode {
	const showSeparator = useSelect(
		(select) => {
			const { isBlockInsertionPointVisible, getBlockInsertionPoint, getBlockOrder } = select(store);
			if (orientation === 'horizontal' || !isBlockInsertionPointVisible()) {
				return false;
			}
			const point = getBlockInsertionPoint();
			return (
				(point.rootClientId || '') === (rootClientId || '') &&
				!getBlockOrder(rootClientId)[point.index ?? 0]
			);
		},
		[orientation, rootClientId],
	);
	const [wrapperStyles] = useEditorWrapperStyles({ align: renderAppender ? 'full' : undefined });
	if (renderFooterAppender || renderAppender === false) {
		return null;
	}
	return (
		<View style={[styles.container, wrapperStyles]}>
			<ContainerAppender
				rootClientId={rootClientId}
				renderAppender={renderAppender}
				showSeparator={showSeparator}
			/>
		</View>
	);
}
