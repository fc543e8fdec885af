import type { Registry, Select } from '@veltrane/data';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { type BlockTypeImpressions, setBlockTypeImpressions } from '@veltrane/host';
import { useMemo } from 'react';
import { store } from '../../store';

const NONE: BlockTypeImpressions = {};

/**
 * Returns for each new block type how often the block menu has to close until the type no longer counts as
 * new.
 */
const getImpressions = (select: Select): BlockTypeImpressions =>
	select(store).getSettings().impressions ?? NONE;

/** Stores the counts, and sends them to the host, which keeps them for the next post. */
function setImpressions(registry: Registry, impressions: BlockTypeImpressions): void {
	registry.dispatch(store).updateSettings({ impressions });
	setBlockTypeImpressions(impressions);
}

/** Lowers the counts of all new block types. Must be called when the block menu has closed. */
export function ageBlockTypes(registry: Registry): void {
	const counts = Object.entries(getImpressions(registry.select));
	if (counts.some(([, count]) => count > 0)) {
		const rest = counts.map(([name, count]) => [name, Math.max(count - 1, 0)]);
		setImpressions(registry, Object.fromEntries(rest));
	}
}

/**
 * Marks the items of new block types with `isNew`. `trackBlockTypeSelected` must be called when the user
 * picks an item: its type then no longer counts as new.
 */
export function useBlockTypeImpressions<Item extends { name: string }>(items: readonly Item[]) {
	const registry = useRegistry();
	const impressions = useSelect(getImpressions, []);
	const shown = useMemo(
		() =>
			items.map((item): Item & { isNew?: boolean } =>
				impressions[item.name]! > 0 ? { ...item, isNew: true } : item,
			),
		[items, impressions],
	);
	return {
		items: shown,
		trackBlockTypeSelected({ name }: Item): void {
			const current = getImpressions(registry.select);
			if (current[name]! > 0) {
				setImpressions(registry, { ...current, [name]: 0 });
			}
		},
	};
}
