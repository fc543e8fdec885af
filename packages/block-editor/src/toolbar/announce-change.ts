import { speak } from '@veltrane/a11y';
import {
	type Block,
	__experimentalGetAccessibleBlockLabel as getAccessibleBlockLabel,
	getBlockType,
} from '@veltrane/blocks';
import { afterAllSheets, afterClosingSheets } from '@veltrane/components';
import type { Registry } from '@veltrane/data';
import { getReceiver } from '@veltrane/host/marquet';
import { _n, sprintf } from '@veltrane/i18n';
import { store as noticesStore } from '@veltrane/notices';
import type { RefObject } from 'react';
import { AccessibilityInfo, type View } from 'react-native';
import { store } from '../store';
import { isBlankBlock } from '../store/blank-block';

/** Runs a change of the post's blocks, and tells the user of it once something has changed. */
export function announceChange(registry: Registry, change: () => void, message: string): void {
	const { getBlocks } = registry.select(store);
	const before = getBlocks();
	change();
	if (getBlocks() !== before) {
		registry.dispatch(noticesStore).createSuccessNotice(message);
	}
}

/** Says that columns went with what stood in them: the sheet with their number may have covered it. */
export function announceLostColumns(
	registry: Registry,
	before: readonly Block[],
	after: readonly Block[],
): void {
	const kept = new Set(after.map(({ clientId }) => clientId));
	const { length } = before.filter(
		({ clientId, innerBlocks }) => !kept.has(clientId) && !innerBlocks.every(isBlankBlock),
	);
	if (length > 0) {
		const message = _n(
			'%d column removed with its content',
			'%d columns removed with their content',
			length,
		);
		registry.dispatch(noticesStore).createSuccessNotice(sprintf(message, length));
	}
}

let isLed = false;

/** Leads a screen reader to the name of a block that was just selected, unless a text has the keyboard then. */
export function leadToName(name: RefObject<View | null>): void {
	isLed = true;
	afterAllSheets(() => {
		isLed = false;
		if (name.current && !getReceiver()) {
			AccessibilityInfo.sendAccessibilityEvent(name.current, 'focus');
		}
	});
}

let isAnnounced = false;

/** Has a screen reader say what the selected block is by now, and where: once, whoever asks for it together. */
export function announceSelectedBlock(registry: Registry): void {
	if (isAnnounced) {
		return;
	}
	isAnnounced = true;
	afterClosingSheets(() => {
		isAnnounced = false;
		// It says the name of what it is led to.
		if (isLed && !getReceiver()) {
			return;
		}
		const { getBlockIndex, getSelectedBlock } = registry.select(store);
		const { attributes, clientId, innerBlocks, name } = getSelectedBlock() ?? {};
		const type = name && getBlockType(name);
		if (type) {
			const row = getBlockIndex(clientId!) + 1;
			speak(getAccessibleBlockLabel(type, attributes!, row, 'vertical', innerBlocks));
		}
	});
}
