import { speak } from '@veltrane/a11y';
import { __experimentalGetAccessibleBlockLabel as getAccessibleBlockLabel } from '@veltrane/blocks';
import { afterAllSheets, afterClosingSheets } from '@veltrane/components';
import type { Registry } from '@veltrane/data';
import { getReceiver } from '@veltrane/host/marquet';
import type { RefObject } from 'react';
import { AccessibilityInfo, type View } from 'react-native';
import { store } from '../store';
import { getBlockKind } from './block-title/block-kind';

/** Where a screen reader is to go as soon as it can: to the name of the block that was selected last. */
let goal: RefObject<View | null> | undefined;

/** Leads a screen reader to the name of a block that was just selected, unless a text has the keyboard then. */
export function leadToName(name: RefObject<View | null>): void {
	const isWaiting = goal !== undefined;
	goal = name;
	if (isWaiting) {
		return;
	}
	afterAllSheets(() => {
		const view = goal?.current;
		goal = undefined;
		if (view && !getReceiver()) {
			AccessibilityInfo.sendAccessibilityEvent(view, 'focus');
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
		if (goal && !getReceiver()) {
			return;
		}
		const selected = registry.select(store).getSelectedBlockClientId();
		if (selected) {
			announceBlock(registry, selected);
		}
	});
}

/** Has a screen reader say what a block is, and where. Only eyes would notice one that comes without being selected. */
export function announceBlock(registry: Registry, clientId: string): void {
	const { getBlock, getBlockIndex } = registry.select(store);
	const kind = getBlockKind(registry.select, clientId);
	if (kind) {
		const type = { ...kind.type, title: kind.variation?.title ?? kind.type.title };
		const row = getBlockIndex(clientId) + 1;
		const { innerBlocks } = getBlock(clientId)!;
		speak(getAccessibleBlockLabel(type, kind.attributes, row, 'vertical', innerBlocks));
	}
}
