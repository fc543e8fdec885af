import {
	type BlockCallbacks,
	type Dispatch,
	type Selectors,
	createBlockActions,
	handleEnter,
	handlePaste,
	listBlockActions,
	onBlockDrop,
	recoverBlock,
	selectLastText,
	unlock,
} from '@veltrane/block-editor/testing';
import { store } from '@veltrane/block-editor/store';
import {
	indentListItem,
	leaveLevel,
	mergeListItem,
	outdentListItem,
	replaceItem,
	splitItem,
	withColumnCount,
} from '@veltrane/block-library/testing';
import {
	type Block,
	createBlock,
	createBlocksFromInnerBlocksTemplate,
	getBlockType,
	serialize,
	switchToBlockType,
} from '@veltrane/blocks';
import type { Random } from '@veltrane/blocks/testing';
import { getClipboard } from '@veltrane/components/plain';
import type { Registry } from '@veltrane/data';
import { create, insert, toHTMLString } from '@veltrane/rich-text';
import type { NextWord } from './full-block';
import { pickClip } from './samples';

/** An action of the user, with the HTML that it is expected to remove or add. */
export interface Deed {
	note: string;
	/** HTML whose words may be missing from the post afterwards. */
	removed?: string;
	/** HTML whose words must be in the post afterwards. */
	added?: string;
	/** Whether words may occur twice afterwards. */
	repeats?: boolean;
}

type Do = (random: Random) => Deed | undefined;

const LINES = ['core/paragraph', 'core/heading', 'core/list-item'];
/**
 * Attributes that `changeSetting` leaves alone: hiding the download button also removes its text, as
 * announced, and no panel offers the tag name.
 */
const OTHER_SETTINGS = ['showDownloadButton', 'tagName'];
const withoutTags = (html: string) => html.replace(/<!--[^]*?-->|<[^>]*>/g, ' ');

/** Returns the actions that a user can apply to the blocks of a post, each with its relative frequency. */
export function createWriter(
	registry: Registry,
	word: NextWord,
): readonly (readonly [share: number, Do])[] {
	const select = unlock<Selectors>(registry.select(store));
	const dispatch = unlock<Dispatch>(registry.dispatch(store));
	const parentOf = (clientId: string) => select.getBlockRootClientId(clientId) ?? '';
	const htmlOf = (clientId: string) => serialize([select.getBlock(clientId)!]);

	/**
	 * Returns the blocks that the user can reach. The content of a damaged block is out of reach, as it is
	 * shown as a card.
	 */
	const reachable = (): string[] =>
		select
			.getClientIdsWithDescendants()
			.filter((clientId) => select.getBlockParents(clientId).every(select.isBlockValid));
	const sound = () => reachable().filter(select.isBlockValid);
	const named = (...names: string[]) =>
		sound().filter((clientId) => names.includes(select.getBlockName(clientId)!));

	/** Returns the callbacks that the block's view passes to its rich text. */
	function callbacksOf(clientId: string): BlockCallbacks {
		if (!select.canRemoveBlock(clientId, parentOf(clientId))) return {};
		const { onMerge, onReplace } = createBlockActions(registry, clientId);
		const name = select.getBlockName(clientId)!;
		if (name === 'core/list-item') {
			return {
				onEnter() {
					const isEmpty = !String(select.getBlockAttributes(clientId)!.content ?? '');
					if (isEmpty) leaveLevel(registry, clientId);
					return isEmpty;
				},
				onMerge: (isForward) => mergeListItem(registry, clientId, isForward, onMerge),
				onSplit: (...part) => splitItem(registry, clientId, ...part),
				onReplace: (...blocks) => replaceItem(registry, clientId, onReplace, ...blocks),
			};
		}
		const onSplit = (content: string, keepsIdentity: boolean): Block => {
			const part = createBlock(name, { ...select.getBlockAttributes(clientId), content });
			return keepsIdentity ? { ...part, clientId } : part;
		};
		return LINES.includes(name) ? { onMerge, onReplace, onSplit } : { onMerge };
	}

	/** Picks a text at random and puts the caret at the edge of one of its words. */
	function pickText(random: Random, isLine = false) {
		const texts = sound().flatMap((clientId) => {
			const { attributes, merge } = getBlockType(select.getBlockName(clientId)!)!;
			const isSaved = !/^<!--[^\n]*\/-->$/.test(htmlOf(clientId));
			const keys = Object.keys(attributes).filter((key) => attributes[key]!.type === 'rich-text');
			// Buttons are left out, because joining two of them loses the address of one.
			const isJoinable = merge && select.getBlockName(clientId) !== 'core/button';
			return isSaved && (isJoinable || !isLine) ? keys.map((key) => [clientId, key] as const) : [];
		});
		if (texts.length === 0) return undefined;
		const [clientId, key] = random.pick(texts);
		const name = select.getBlockName(clientId)!;
		const { __unstablePreserveWhiteSpace: preserveWhiteSpace } =
			getBlockType(name)!.attributes[key]!;
		const html = String(select.getBlockAttributes(clientId)![key] ?? '');
		const text = create({ html, preserveWhiteSpace });
		const edges = Array.from(text.text.matchAll(/\s|$/g), ({ index }) => index);
		const at = random.pick([0, ...edges]);
		void dispatch.selectionChange(clientId, key, at, at);
		return {
			clientId,
			key,
			name,
			value: { ...text, start: at, end: at },
			onChange: (value: ReturnType<typeof create>) =>
				dispatch.updateBlockAttributes(clientId, {
					[key]: toHTMLString({ value, preserveWhiteSpace }),
				}),
		};
	}

	const type: Do = (random) => {
		const text = pickText(random);
		const added = word();
		text?.onChange(insert(text.value, ` ${added} `));
		return text && { note: `type into ${text.name}`, added };
	};

	const paste: Do = (random) => {
		const text = pickText(random);
		if (!text) return undefined;
		const { clientId, name, value, onChange } = text;
		const html = pickClip(random, word);
		const callbacks = callbacksOf(clientId);
		const canSplit = callbacks.onSplit && select.canInsertBlockType(name, parentOf(clientId));
		registry.batch(() => {
			handlePaste(
				{ value, onChange, html, plainText: withoutTags(html), files: [], activeFormats: [] },
				{
					...(canSplit && callbacks),
					__unstablePastePlainText: /preformatted|verse|code/.test(name),
					withoutInteractiveFormatting: /button|file/.test(name),
				},
			);
			if (select.getSelectedBlockClientId() !== clientId) selectLastText(registry);
		});
		// The words of `title` attributes aren't expected in the post, because pasted inline text loses these
		// attributes. If the text can't be split into blocks, only the visible words are expected.
		const blocks = html.replaceAll(/ title="[^"]*"/g, '');
		return { note: `paste into ${name}: ${html}`, added: canSplit ? blocks : withoutTags(html) };
	};

	const enter: Do = (random) => {
		const text = pickText(random);
		if (!text) return undefined;
		const { clientId, name, value, onChange } = text;
		const event = { value, onChange, shiftKey: random.chance(0.1) };
		registry.batch(() => handleEnter(event, callbacksOf(clientId), () => {}));
		return { note: `Enter at ${value.start} of ${name}` };
	};

	/**
	 * Presses Backspace at the start of a text, or Delete at its end. Half of the time the text is emptied
	 * first, so that the block itself may be removed.
	 */
	const deleteAcross: Do = (random) => {
		const text = pickText(random, true);
		if (!text) return undefined;
		const { clientId, key, name, value } = text;
		const isForward = random.chance(0.5);
		const isEmptied = random.chance(0.5);
		const removed = isEmptied ? String(select.getBlockAttributes(clientId)![key]) : '';
		if (isEmptied) dispatch.updateBlockAttributes(clientId, { [key]: '' });
		const at = isForward && !isEmptied ? value.text.length : 0;
		void dispatch.selectionChange(clientId, key, at, at);
		callbacksOf(clientId).onMerge?.(isForward);
		return {
			note: `${isForward ? 'Delete' : 'Backspace'} ${isEmptied ? 'all ' : ''}of ${name}`,
			removed,
		};
	};

	const chooseAction: Do = (random) => {
		const clientId = random.pick(reachable());
		const options = listBlockActions(registry, clientId, {
			onDelete: () => dispatch.removeBlock(clientId),
			onTransform: () => {},
			wrapBlockMover: true,
		}).filter(({ disabled }) => !disabled);
		if (options.length === 0) return undefined;
		const { label, onSelect, value } = random.pick(options);
		const [html, clip] = [htmlOf(clientId), String(getClipboard() ?? '')];
		dispatch.selectBlock(clientId);
		onSelect();
		return {
			note: `${label}: ${select.getBlockName(clientId) ?? html}`,
			removed: /^(cut|delete)/.test(value) ? html : '',
			added: value.startsWith('paste') ? clip : '',
			repeats: /^(paste|duplicate)/.test(value),
		};
	};

	const transform: Do = (random) => {
		const first = random.pick(reachable());
		const container = parentOf(first);
		const place = select.getBlockIndex(first);
		const count = random.pick([1, 1, 2, 3]);
		const chosen = select.getBlockOrder(container).slice(place, place + count);
		const blocks = chosen.map((clientId) => select.getBlock(clientId)!);
		const targets = select.getTemplateLock(container)
			? []
			: select.getBlockTransformItems(blocks, container);
		if (targets.length === 0) return undefined;
		const { id } = random.pick(targets);
		dispatch.selectBlock(first);
		if (count === 1) dispatch.transformBlock(first, id);
		else dispatch.replaceBlocks(chosen, switchToBlockType(blocks, id) ?? blocks);
		return { note: `${blocks.map(({ name }) => name).join(' and ')} to ${id}` };
	};

	const drag: Do = (random) => {
		const clientId = random.pick(reachable());
		const containers = reachable().filter((one) => select.getBlockListSettings(one));
		const target = random.pick(['', ...containers]);
		onBlockDrop(registry, {
			type: 'block',
			srcClientIds: [clientId],
			srcRootClientId: parentOf(clientId),
			targetRootClientId: target,
			targetBlockIndex: random.below(select.getBlockCount(target) + 1),
		});
		return {
			note: `drag ${select.getBlockName(clientId)} to ${select.getBlockName(target) ?? 'post'}`,
		};
	};

	const insertBlock: Do = (random) => {
		const container = random.pick(['', ...sound()]);
		const items = select.getInserterItems(container);
		if (items.length === 0) return undefined;
		const { initialAttributes, innerBlocks, name } = random.pick(items);
		const inner = createBlocksFromInnerBlocksTemplate(innerBlocks);
		const place = random.below(select.getBlockCount(container) + 1);
		dispatch.insertBlock(createBlock(name, initialAttributes, inner), place, container);
		return { note: `insert ${name}` };
	};

	const recover: Do = (random) => {
		const damaged = reachable().filter((clientId) => !select.isBlockValid(clientId));
		if (damaged.length === 0) return undefined;
		const clientId = random.pick(damaged);
		const block = select.getBlock(clientId)!;
		dispatch.replaceBlocks(clientId, recoverBlock(block), 0);
		return { note: `recover ${block.name}` };
	};

	const moveLine: Do = (random) => {
		const lines = named('core/list-item');
		if (lines.length === 0) return undefined;
		const clientId = random.pick(lines);
		dispatch.selectBlock(clientId);
		const isIn = random.chance(0.5);
		if (isIn) indentListItem(registry, clientId);
		else outdentListItem(registry, [clientId]);
		return { note: isIn ? 'indent' : 'outdent' };
	};

	/** Changes a switch or picks an option in the block's settings panel. */
	const changeSetting: Do = (random) => {
		const blocks = sound();
		if (blocks.length === 0) return undefined;
		const clientId = random.pick(blocks);
		const name = select.getBlockName(clientId)!;
		const current = select.getBlockAttributes(clientId)!;
		const changes = Object.entries(getBlockType(name)!.attributes).flatMap(([key, schema]) => {
			const choices = schema.type === 'boolean' ? [!current[key]] : (schema.enum ?? []);
			return schema.source || OTHER_SETTINGS.includes(key)
				? []
				: choices.map((choice) => ({ [key]: choice }));
		});
		if (changes.length === 0) return undefined;
		const change = random.pick(changes);
		dispatch.updateBlockAttributes(clientId, change);
		return { note: `set ${JSON.stringify(change)} of ${name}` };
	};

	const changeColumns: Do = (random) => {
		const rows = named('core/columns');
		if (rows.length === 0) return undefined;
		const clientId = random.pick(rows);
		const before = select.getBlocks(clientId);
		const after = withColumnCount(before, 1 + random.below(4));
		dispatch.replaceInnerBlocks(clientId, after);
		return { note: `${after.length} columns`, removed: serialize(before.slice(after.length)) };
	};

	return [
		[1, type],
		[3, paste],
		[3, enter],
		[6, deleteAcross],
		[8, chooseAction],
		[8, transform],
		[3, drag],
		[1, insertBlock],
		[2, recover],
		[3, moveLine],
		[1, changeColumns],
		[4, changeSetting],
	];
}
