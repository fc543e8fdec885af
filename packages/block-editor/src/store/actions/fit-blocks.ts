import {
	type Block,
	createBlock,
	getBlockType,
	getDefaultBlockName,
	getGroupingBlockName,
	getUnregisteredTypeHandlerName,
	hasBlockSupport,
	isUnmodifiedDefaultBlock,
	pasteHandler,
	serialize,
	switchToBlockType,
} from '@veltrane/blocks';
import type { Registry } from '@veltrane/data';
import { __, sprintf } from '@veltrane/i18n';
import { store as noticesStore } from '@veltrane/notices';
import type { RootClientId } from '../state/types';
import type { Selectors } from './thunk';

/** The blocks in the form that a container accepts, and the blocks that it can't accept in any form. */
interface Fitting {
	fitting: Block[];
	refused: Block[];
	/** For each original block, how many blocks it became. That is 0 for a refused one. */
	counts: number[];
}

/** Returns the blocks that remain when a grouping block is dissolved; none for other blocks. */
function dissolve({ name, attributes, innerBlocks, isValid }: Block): readonly Block[] {
	if (!isValid) return [];
	const ungroup = getBlockType(name)?.transforms?.ungroup;
	if (ungroup) return ungroup(attributes, innerBlocks);
	return name === getGroupingBlockName() ? innerBlocks : [];
}

/**
 * Converts a block to text blocks of the type `name`. Everything that only the block's own type can show is
 * lost.
 */
function toText(block: Block, name: string): readonly Block[] {
	// A block of an unknown type isn't converted, as text can't be told from other data in it.
	if (block.name === getUnregisteredTypeHandlerName()) return [];
	const converted = switchToBlockType(block, name);
	if (converted?.every((text) => text.name === name)) return converted;
	const defaultName = getDefaultBlockName();
	if (!defaultName) return [];
	const content = pasteHandler({ HTML: serialize(block), mode: 'INLINE' });
	if (!content) return [];
	const text = createBlock(defaultName, { content });
	return name === defaultName ? [text] : (switchToBlockType(text, name) ?? []);
}

/**
 * Converts blocks to what a container accepts, in place of the blocks `replaced`. A block that the container
 * refuses gets the parent that its type requires, is replaced by its inner blocks, or becomes text. A block
 * that replaces one of its own type is always accepted, as it adds no new type to the container.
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
	// A block that replaces one of its own type is always accepted only if there are at least as many new
	// blocks as replaced ones. Otherwise blocks would be removed, for which there are permissions of their
	// own.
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

/** Shows a notice that names the types of the refused blocks. */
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
