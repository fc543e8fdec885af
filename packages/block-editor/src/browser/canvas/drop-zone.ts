import { type Block, isUnmodifiedDefaultBlock } from '@veltrane/blocks';
import type { Registry } from '@veltrane/data';
import { useRegistry } from '@veltrane/data/react';
import { decodeEntities } from '@veltrane/html';
import { type DragEvent as ViewDragEvent, useEffect } from 'react';
import {
	type Edge,
	getDistanceToNearestEdge,
	getEdgesOf,
	isEndEdge,
} from '../../canvas/block-draggable/nearest-edge';
import { onBlockDrop } from '../../canvas/block-draggable/on-block-drop';
import { createMediaBlock } from '../../media/media-blocks';
import { store } from '../../store';
import { type LibraryMedia, addFiles, tellOnlyInLibrary } from '../media/upload';
import { listen } from './content-hooks';

/** The dragged content: a block of the post, or new blocks. */
type Cargo = { clientId: string } | { blocks: Block[] };

/**
 * A position beside an edge of a block. Undefined means the top of the post, which is used for an empty post
 * and for files that are pasted into the title.
 */
type Place = { element: HTMLElement; clientId: string; edge: Edge; isAfter: boolean } | undefined;

/**
 * The attribute that holds the client id of a block: `data-block` for the blocks in the canvas, which follow
 * the orientation of their container, or `data-row` for the rows of a list, which are always one below the
 * other.
 */
type NamesBlock = 'data-block' | 'data-row';

const CARGO_TYPE = 'application/x-blocks';

/**
 * The content that the user is dragging. It is kept in a variable, as browsers don't let a page read the data
 * of a drag before the drop.
 */
let cargo: Cargo | undefined;

/** Returns the props of an element that the user can drag into a drop zone. */
export const carry = (getCargo: () => Cargo) => ({
	draggable: true,
	onDragStart({ dataTransfer }: ViewDragEvent) {
		cargo = getCargo();
		dataTransfer.setData(CARGO_TYPE, 'blocks');
	},
	onDragEnd: () => void (cargo = undefined),
});

function toBlock({ id, url, alt, title, mime_type = '' }: LibraryMedia): Block | undefined {
	const [type = 'file'] = /^(?:image|video|audio)\b/.exec(mime_type) ?? [];
	return createMediaBlock({ id, url, alt, title: title && decodeEntities(title), type });
}

/**
 * Whether the container accepts the dragged content. Files count as pictures, as their block types are only
 * known after the upload.
 */
function takes(registry: Registry, rootClientId: string): boolean {
	const blocks = registry.select(store);
	if (!cargo) return blocks.canInsertBlockType('core/image', rootClientId);
	if ('blocks' in cargo)
		return cargo.blocks.every(({ name }) => blocks.canInsertBlockType(name, rootClientId));
	const { clientId } = cargo;
	return (
		![rootClientId, ...blocks.getBlockParents(rootClientId)].includes(clientId) &&
		blocks.canInsertBlocks([clientId], rootClientId)
	);
}

/**
 * Returns the position beside the nearest edge of a block at which the cargo may be inserted. If several
 * edges are equally near, the innermost block is used.
 */
function findPlace(
	registry: Registry,
	zone: Element,
	attribute: NamesBlock,
	{ clientX: x, clientY: y }: DragEvent,
): Place {
	const { getBlockListSettings, getBlockRootClientId } = registry.select(store);
	let [place, least]: [Place, number] = [undefined, Infinity];
	for (const element of zone.querySelectorAll<HTMLElement>(`[${attribute}]`)) {
		const clientId = element.getAttribute(attribute)!;
		// The container is null if the block belongs to another editor, such as that of a pattern.
		const root = getBlockRootClientId(clientId);
		if (root === null) continue;
		const orientation =
			attribute === 'data-block' ? getBlockListSettings(root)?.orientation : 'vertical';
		const box = element.getBoundingClientRect();
		const [distance, edge] = getDistanceToNearestEdge({ x, y }, box, getEdgesOf(orientation));
		// Below the last row of a container, the block comes into the container. The next row leads out of it.
		const isNextRow = attribute === 'data-row' && y < box.top && root !== place?.clientId;
		if (distance > least || (isNextRow && distance === least) || !takes(registry, root)) continue;
		const isAfter = isEndEdge(edge, getComputedStyle(element).direction === 'rtl');
		[place, least] = [{ element, clientId, edge, isAfter }, distance];
	}
	return place;
}

/**
 * Returns the container and the index to which the place refers now, or undefined if the block of the place
 * was removed.
 */
function getTarget(registry: Registry, place: Place) {
	const { getBlockIndex, getBlockRootClientId } = registry.select(store);
	const targetRootClientId = place ? getBlockRootClientId(place.clientId) : '';
	if (targetRootClientId === null) return undefined;
	const targetBlockIndex = place ? getBlockIndex(place.clientId) + Number(place.isAfter) : 0;
	return { targetRootClientId, targetBlockIndex };
}

function unload(registry: Registry, load: Cargo, place: Place): void {
	const { getBlockRootClientId } = registry.select(store);
	const target = getTarget(registry, place);
	if (!target) return;
	if ('blocks' in load) {
		onBlockDrop(registry, { type: 'inserter', blocks: load.blocks, ...target });
		return;
	}
	const { clientId } = load;
	const srcRootClientId = getBlockRootClientId(clientId) ?? '';
	onBlockDrop(registry, { type: 'block', srcClientIds: [clientId], srcRootClientId, ...target });
	registry.dispatch(store).selectBlock(clientId);
}

/** Uploads files to the site, and then inserts blocks for them at the place. */
function placeFiles(registry: Registry, files: readonly File[], place: Place): void {
	const { getBlock, getSelectionStart } = registry.select(store);
	const { insertBlocks, replaceBlocks } = registry.dispatch(store);
	const caret = getSelectionStart();
	addFiles(registry, files, undefined, (media) => {
		const blocks = media.flatMap((item) => toBlock(item) ?? []);
		if (blocks.length === 0) return;
		const target = getTarget(registry, place);
		if (!target) return tellOnlyInLibrary(registry);
		// If the user has moved the caret during the upload, the new blocks aren't selected.
		const isWaiting = getSelectionStart() === caret;
		const hasCaret = isWaiting && place?.clientId === caret.clientId;
		if (place && hasCaret && isUnmodifiedDefaultBlock(getBlock(place.clientId)!)) {
			replaceBlocks(place.clientId, blocks);
		} else {
			const { targetBlockIndex, targetRootClientId } = target;
			insertBlocks(blocks, targetBlockIndex, targetRootClientId, isWaiting, null);
		}
	});
}

/** Returns the position after the innermost block around the element whose container accepts files. */
function findPlaceBehind(registry: Registry, within: Element | null): Place {
	const element = within?.closest<HTMLElement>('[data-block]');
	if (!element) return undefined;
	const clientId = element.dataset.block!;
	const root = registry.select(store).getBlockRootClientId(clientId);
	return root !== null && takes(registry, root)
		? { element, clientId, edge: 'bottom', isAfter: true }
		: findPlaceBehind(registry, element.parentElement);
}

function keepPage(event: Event): void {
	const { dataTransfer, defaultPrevented, target } = event as DragEvent;
	const isField = target instanceof HTMLInputElement && target.type === 'file';
	if (defaultPrevented || isField || !dataTransfer?.types.includes('Files')) return;
	event.preventDefault();
	dataTransfer.dropEffect = 'none';
}

/**
 * Keeps the post open when a file is dropped where nothing accepts files. The browser would otherwise show
 * the file in place of the page.
 */
export function useKeptPage(): void {
	useEffect(() => listen(document.documentElement, { dragover: keepPage, drop: keepPage }), []);
}

/**
 * Lets the user drop blocks and files between those elements of the zone that have the attribute, and paste
 * files into the zone's texts. Dropped text is left to the text field that it is dropped on.
 */
export function useDropZone(zone: HTMLElement | null | undefined, attribute: NamesBlock): void {
	const registry = useRegistry();
	useEffect(() => {
		if (!zone) return undefined;
		let marked: Place;
		function mark(place?: Place): void {
			marked?.element.removeAttribute('data-drop');
			place?.element.setAttribute('data-drop', place.edge);
			marked = place;
		}
		const withPlace = (act: (place: Place, data: DataTransfer) => unknown) => (event: Event) => {
			const drag = event as DragEvent;
			const data = drag.dataTransfer!;
			// If the default is prevented, a block's own drop zone has already handled the event.
			if (drag.defaultPrevented) return mark();
			if (!data.types.includes(CARGO_TYPE)) cargo = undefined;
			if (!cargo && !data.types.includes('Files')) return;
			// The default is prevented even if the file can't be inserted here, as the browser would leave
			// the post to show the file.
			drag.preventDefault();
			const place = findPlace(registry, zone, attribute, drag);
			if (place || (registry.select(store).getBlockCount() === 0 && takes(registry, '')))
				act(place, data);
			else data.dropEffect = 'none';
		};
		function drop(place: Place, { files }: DataTransfer): void {
			mark();
			if (cargo) unload(registry, cargo, place);
			else placeFiles(registry, [...files], place);
		}
		// Runs before the text's own listener, which would leave the upload of the files to the host, as on a
		// phone.
		function paste(event: ClipboardEvent): void {
			const { files } = event.clipboardData!;
			if (files.length === 0 || event.clipboardData!.getData('text/html')) return;
			const place = findPlaceBehind(registry, event.target as Element);
			// Files that are pasted into the title have no place. They are inserted at the top of the post if
			// it accepts them.
			if (!place && !takes(registry, '')) return;
			event.preventDefault();
			event.stopPropagation();
			placeFiles(registry, [...files], place);
		}
		const stopListening = listen(zone, {
			dragover: withPlace(mark),
			drop: withPlace(drop),
			dragleave: () => mark(),
		});
		zone.addEventListener('paste', paste, { capture: true });
		return () => {
			stopListening();
			zone.removeEventListener('paste', paste, { capture: true });
		};
	}, [registry, zone, attribute]);
}
