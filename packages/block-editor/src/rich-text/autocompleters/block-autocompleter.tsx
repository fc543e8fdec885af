import type { Completer } from '@veltrane/components';
import { useSelect } from '@veltrane/data/react';
import { useMemo } from 'react';
import { BlockIcon } from '../../toolbar/block-controls';
import { createItemBlocks, searchBlockItems, useInserterBlockItems } from '../../inserter';
import { store } from '../../store';
import { orderBy } from '../../store/selectors/order-by';
import type { InserterItem } from '../../store/selectors/inserter';

const MOST_OPTIONS = 9;

const isBlank = (text: string) => text.trim() === '';

/** Puts the blocks that the container prefers (`priority`) first. All others keep their order. */
export function orderInserterBlockItems<Item extends { id: string }>(
	items: readonly Item[],
	priority: readonly string[] | undefined,
): readonly Item[] {
	if (!priority) {
		return items;
	}
	const placeOf = ({ id }: Item) => {
		const place = priority.indexOf(id);
		return place < 0 ? priority.length : place;
	};
	return orderBy(items, placeOf);
}

function useBlockOptions(filterValue: string) {
	const { blockName, rootClientId, priority } = useSelect((select) => {
		const { getSelectedBlockClientId, getBlockName, getBlockRootClientId, getBlockListSettings } =
			select(store);
		const clientId = getSelectedBlockClientId();
		const container = clientId && getBlockRootClientId(clientId);
		return {
			blockName: clientId && getBlockName(clientId),
			rootClientId: container,
			priority: container ? getBlockListSettings(container)?.prioritizedInserterBlocks : undefined,
		};
	}, []);
	const { items, categories, collections } = useInserterBlockItems(rootClientId);
	return useMemo(() => {
		const found = isBlank(filterValue)
			? orderInserterBlockItems(orderBy(items, 'frecency', 'desc'), priority)
			: searchBlockItems(items, categories, collections, filterValue);
		const options = found
			.filter(({ name }) => name !== blockName)
			.slice(0, MOST_OPTIONS)
			.map((item) => ({
				key: `block-${item.id}`,
				value: item,
				label: (
					<>
						<BlockIcon icon={item.icon} showColors />
						{item.title}
					</>
				),
				isDisabled: item.isDisabled,
			}));
		return [options] as const;
	}, [filterValue, blockName, items, categories, collections, priority]);
}

/** Turns a text that holds nothing but "/" and the name of a block into that block. */
export const blockAutocompleter: Completer<InserterItem> = {
	name: 'blocks',
	className: 'block-editor-autocompleters__block',
	triggerPrefix: '/',
	useItems: useBlockOptions,
	allowContext: (before, after) => isBlank(before) && isBlank(after),
	getOptionCompletion: (item) => ({ action: 'replace', value: createItemBlocks(item) }),
};
