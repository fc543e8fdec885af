import { createBlock } from '@veltrane/blocks';
import { useDispatch, useSelect } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import { StyleSheet, TouchableWithoutFeedback, View } from 'react-native';
import { store } from '../../store';
import type { BlockListProps } from './types';

const styles = StyleSheet.create({
	appender: { justifyContent: 'center' },
	touchArea: { height: 80 },
});

/** The space below the last block. A tap there adds a paragraph. */
export function BlockListFooter({
	isEmpty = false,
	withFooter = true,
	renderFooterAppender,
}: Pick<BlockListProps, 'withFooter' | 'renderFooterAppender'> & { isEmpty?: boolean }): ReactNode {
	const isReadOnly = useSelect((select) => Boolean(select(store).getSettings().readOnly), []);
	const { getBlockCount } = useSelect(store);
	const { insertBlock } = useDispatch(store);
	if (isReadOnly || !withFooter) {
		return <View style={styles.appender}>{renderFooterAppender?.()}</View>;
	}
	const label = __('Add paragraph block');
	return (
		<TouchableWithoutFeedback
			// In an empty post, the appender has the same label, so the footer is hidden from screen readers.
			accessible={!isEmpty}
			accessibilityRole="button"
			accessibilityLabel={label}
			testID={label}
			onPress={() => insertBlock(createBlock('core/paragraph'), getBlockCount())}
		>
			<View style={styles.touchArea} />
		</TouchableWithoutFeedback>
	);
}
