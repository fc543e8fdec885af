import { speak } from '@veltrane/a11y';
import { __experimentalGetAccessibleBlockLabel as getAccessibleBlockLabel } from '@veltrane/blocks';
import { afterAllSheets, afterClosingSheets } from '@veltrane/components';
import type { Registry } from '@veltrane/data';
import { getReceiver } from '@veltrane/host/marquet';
import type { RefObject } from 'react';
import { AccessibilityInfo, type View } from 'react-native';
import { store } from '../store';
import { getBlockKind } from './block-title/block-kind';

/** The name of the block that was selected last, which the screen reader is to focus as soon as possible. */
let goal: RefObject<View | null> | undefined;

/**
 * Moves the screen reader's focus to the name of a newly selected block, unless a text field has the keyboard
 * by then.
 */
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

/**
 * Has the screen reader say what the selected block is, and its position. Several calls before it speaks lead
 * to one announcement.
 */
export function announceSelectedBlock(registry: Registry): void {
	if (isAnnounced) {
		return;
	}
	isAnnounced = true;
	afterClosingSheets(() => {
		isAnnounced = false;
		// Nothing is announced if the screen reader is about to focus the block's name, which it then reads
		// anyway.
		if (goal && !getReceiver()) {
			return;
		}
		const selected = registry.select(store).getSelectedBlockClientId();
		if (selected) {
			announceBlock(registry, selected);
		}
	});
}

/**
 * Has the screen reader say what a block is, and its position. For blocks that appear without being selected,
 * which only sighted users would notice.
 */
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
