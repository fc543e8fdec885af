import type { Block } from '@veltrane/blocks';
import type { Registry } from '@veltrane/data';
import { _n, sprintf } from '@veltrane/i18n';
import { store as noticesStore } from '@veltrane/notices';
import { store } from '../store';
import { isBlankBlock } from '../store/blank-block';

/** Puts the caret behind the words of the selected block, unless it has a caret already. */
export function writeBehindSelected(registry: Registry): void {
	const selected = registry.select(store).getSelectedBlockClientId();
	if (selected) void registry.dispatch(store).selectBlock(selected, -1);
}

/**
 * Runs a change of the post's blocks. If any block has changed, shows the message as a notice, and one writes on behind
 * the words of the block that the change has selected.
 */
export function announceChange(registry: Registry, change: () => void, message: string): void {
	const { getBlocks } = registry.select(store);
	const before = getBlocks();
	change();
	if (getBlocks() !== before) {
		writeBehindSelected(registry);
		registry.dispatch(noticesStore).createSuccessNotice(message);
	}
}

/**
 * Shows a notice if columns that had content were removed: the sheet in which the user changed the number of
 * columns may have hidden them.
 */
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
