import { store as coreStore } from '@veltrane/core-data';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { store as reusableBlocksStore } from '@veltrane/reusable-blocks';
import type { ReactNode } from 'react';
import { flushSync } from 'react-dom';
import type { GestureResponderEvent } from 'react-native';
import { PatternEdit, type PatternProps } from '../block/edit';

/** Whoever may change a synced pattern clicks twice to write in it: once for the block, once for its text. */
export function BrowserPatternEdit(props: PatternProps): ReactNode {
	const { clientId, attributes } = props;
	const registry = useRegistry();
	const canEdit = useSelect(
		(select) =>
			select(coreStore).canUser('update', 'blocks', attributes.ref) &&
			!select(reusableBlocksStore).__experimentalIsEditingReusableBlock(clientId),
		[attributes.ref, clientId],
	);
	function edit({ nativeEvent }: GestureResponderEvent): void {
		const { __experimentalSetEditingReusableBlock: setEditing } =
			registry.dispatch(reusableBlocksStore);
		flushSync(() => void setEditing(clientId, true));
		const press: unknown = nativeEvent;
		if (!(press instanceof MouseEvent)) return;
		// Not every browser tells of it: then a third click has the caret there.
		const caret = document.caretPositionFromPoint?.(press.clientX, press.clientY);
		if (caret) getSelection()?.setPosition(caret.offsetNode, caret.offset);
	}
	const press = { accessibilityLabel: __('Edit pattern'), disabled: !canEdit, onPress: edit };
	return <PatternEdit {...props} press={press} />;
}
