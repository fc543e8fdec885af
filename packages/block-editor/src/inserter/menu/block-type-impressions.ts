import type { Registry, Select } from '@veltrane/data';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { type BlockTypeImpressions, setBlockTypeImpressions } from '@veltrane/host';
import { useMemo } from 'react';
import { store } from '../../store';

const NONE: BlockTypeImpressions = {};

/** How often the block menu has yet to close until a block type no longer counts as new, by the type's name. */
const getImpressions = (select: Select): BlockTypeImpressions =>
	select(store).getSettings().impressions ?? NONE;

/** Tells the host too, which keeps the counts from one post to the next. */
function setImpressions(registry: Registry, impressions: BlockTypeImpressions): void {
	registry.dispatch(store).updateSettings({ impressions });
	setBlockTypeImpressions(impressions);
}

/** Takes note that the block menu has closed, which brings new block types closer to being old. */
export function ageBlockTypes(registry: Registry): void {
	const counts = Object.entries(getImpressions(registry.select));
	if (counts.some(([, count]) => count > 0)) {
		const rest = counts.map(([name, count]) => [name, Math.max(count - 1, 0)]);
		setImpressions(registry, Object.fromEntries(rest));
	}
}

/** Marks the items of new block types, and makes a type old as soon as somebody chooses it. */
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
