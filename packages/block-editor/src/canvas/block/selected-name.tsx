import { getBlockType } from '@veltrane/blocks';
import { afterAllSheets } from '@veltrane/components';
import { useScreenReaderState } from '@veltrane/compose';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { getNextInput } from '@veltrane/host/marquet';
import { __, sprintf } from '@veltrane/i18n';
import { type ReactNode, useEffect, useRef } from 'react';
import { AccessibilityInfo, StyleSheet, View } from 'react-native';
import { store } from '../../store';
import { announceSelectedBlock } from '../../toolbar/announce-change';

/**
 * Names the selected block for a screen reader, which finds in there only what can be edited, and in some blocks
 * nothing. Its focus comes here unless a text has the keyboard, and it hears where the block is moved to.
 */
export function SelectedName({ clientId, name }: { clientId: string; name: string }): ReactNode {
	const isScreenReaderOn = useScreenReaderState();
	return isScreenReaderOn && <Name clientId={clientId} name={name} />;
}

function Name({ clientId, name }: { clientId: string; name: string }): ReactNode {
	const registry = useRegistry();
	const element = useRef<View>(null);
	const row = useSelect((select) => select(store).getBlockIndex(clientId) + 1, [clientId]);
	const label = sprintf(__('%1$s Block. Row %2$d'), getBlockType(name)?.title ?? '', row);

	useEffect(() => {
		afterAllSheets(() => {
			if (element.current && !getNextInput()) {
				AccessibilityInfo.sendAccessibilityEvent(element.current, 'focus');
			}
		});
	}, []);
	const lastLabel = useRef(label);
	useEffect(() => {
		if (label !== lastLabel.current) {
			lastLabel.current = label;
			announceSelectedBlock(registry);
		}
	}, [label, registry]);

	return (
		<View
			ref={element}
			accessible
			accessibilityLabel={label}
			aria-selected
			pointerEvents="none"
			style={StyleSheet.absoluteFill}
		/>
	);
}
