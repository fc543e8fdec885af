import {
	type Block,
	createBlock,
	getBlockContent,
	getBlockType,
	getDefaultBlockName,
	getGroupingBlockName,
	getUnregisteredTypeHandlerName,
	hasBlockSupport,
	isUnmodifiedDefaultBlock,
	pasteHandler,
	switchToBlockType,
} from '@veltrane/blocks';
import type { Registry } from '@veltrane/data';
import { __, sprintf } from '@veltrane/i18n';
import { store as noticesStore } from '@veltrane/notices';
import type { RootClientId } from '../state/types';
import type { Selectors } from './thunk';

/** What blocks become where they are to stand, and those of which nothing can stand there. */
interface Fitting {
	fitting: Block[];
	refused: Block[];
	/** How many stand there after each of the blocks: one may have become several, or none. */
	counts: number[];
}

/** What a block that only holds others together leaves when it goes. */
function dissolve({ name, attributes, innerBlocks, isValid }: Block): readonly Block[] {
	if (!isValid) return [];
	const ungroup = getBlockType(name)?.transforms?.ungroup;
	if (ungroup) return ungroup(attributes, innerBlocks);
	return name === getGroupingBlockName() ? innerBlocks : [];
}

/** The block's words as a kind of text, without what only its own kind can show. */
function toText(block: Block, name: string): readonly Block[] {
	// Nobody can tell how much of an unknown kind of block its words are.
	if (block.name === getUnregisteredTypeHandlerName()) return [];
	const converted = switchToBlockType(block, name);
	if (converted?.every((text) => text.name === name)) return converted;
	const defaultName = getDefaultBlockName();
	if (!defaultName) return [];
	const content = pasteHandler({ HTML: getBlockContent(block), mode: 'INLINE' });
	if (!content) return [];
	const text = createBlock(defaultName, { content });
	return name === defaultName ? [text] : (switchToBlockType(text, name) ?? []);
}

/**
 * Makes blocks fit into a container, in the place of those that are `replaced`. One that may not stand there
 * gets the parent that it needs, gives way to what it holds, or becomes text. One that takes the place of
 * its like is no newcomer: it may stand wherever that does.
 */
export function fitBlocks(
	select: Selectors,
	blocks: readonly Block[],
	container: RootClientId,
	replaced: readonly string[] = [],
): Fitting {
	const fitting: Block[] = [];
	const refused: Block[] = [];
	const parents = new Set<Block>();
	// Fewer blocks than there were would take others away, which isn't for newcomers to do.
	const places =
		replaced.length <= blocks.length
			? select.getBlocksByClientId(replaced).map((block) => block?.name)
			: [];
	const canInsert = (name: string | null | undefined): name is string =>
		Boolean(name) && select.canInsertBlockType(name!, container);
	const textName = [getDefaultBlockName(), ...places].find(canInsert);

	const stays = (clientId: string) =>
		![clientId, ...select.getBlockParents(clientId)].some((id) => replaced.includes(id));
	const isOneTooMany = (name: string) =>
		!hasBlockSupport(name, 'multiple', true) &&
		(fitting.some((other) => other.name === name) || select.getBlocksByName(name).some(stays));

	function takesPlace(name: string): boolean {
		const place = places.indexOf(name);
		return place !== -1 && places.splice(place, 1).length > 0;
	}

	function add(block: Block): void {
		const previous = fitting.at(-1);
		if (previous?.name === block.name && parents.has(previous) && parents.has(block)) {
			previous.innerBlocks.push(...block.innerBlocks);
		} else {
			fitting.push(block);
		}
	}

	function fit(block: Block): void {
		const { name } = block;
		if ((canInsert(name) && !isOneTooMany(name)) || takesPlace(name)) {
			add(block);
			return;
		}
		const parentName = getBlockType(name)?.parent?.find(canInsert);
		if (parentName) {
			const parent = createBlock(parentName, {}, [block]);
			parents.add(parent);
			add(parent);
			return;
		}
		const parts = dissolve(block);
		const texts = parts.length === 0 && textName ? toText(block, textName) : [];
		parts.forEach(fit);
		texts.forEach(add);
		if (parts.length + texts.length === 0) refused.push(block);
	}

	const counts = blocks.map((block) => {
		fit(block);
		return fitting.length;
	});
	return { fitting, refused, counts };
}

/** Says which blocks were left out. */
export function tellRefused(registry: Registry, refused: readonly Block[]): void {
	const missed = refused.filter((block) => !isUnmodifiedDefaultBlock(block));
	if (missed.length > 0) {
		const titles = missed.map(({ name }) => getBlockType(name)?.title ?? name);
		registry.dispatch(noticesStore).createErrorNotice(
			/* translators: %s: names of kinds of blocks. */
			sprintf(__('Not possible here: %s'), [...new Set(titles)].join(', ')),
		);
	}
}
