import { type BlockAttributeValues, parse, serialize } from '@veltrane/blocks';
import type { Registry } from '@veltrane/data';
import { addAction, doAction, hasAction, removeAction } from '@veltrane/hooks';
import type { MediaUploadPayload, Subscription } from '@veltrane/host';
import { store } from '../../store';
import { deriveAttributes } from '../../store/derive-attributes';
import { beginDebts, completeUpload, getEndChanges, getUnfinished, owe, payDebts } from './debts';
import { takeOn, watchUploads } from './ledger';
import { filesIn, getFileChanges, isFile } from './local-files';
import { applyEnds } from './local-files-in-html';
import { fileOf, getOwnAddress, openNextPost, uploads } from './phone-files';
import { type PhoneFile, isEnd, isLoose, isSuccess } from './upload';
import { WantedFiles } from './wanted-files';

/**
 * The milliseconds between a change and the search for files in the post, so that no keystroke waits for the
 * search.
 */
const DELAY = 200;

/**
 * The name of an action that exists while the post is edited as HTML. Meanwhile, changes have to be made in
 * this HTML, from which the blocks are created anew afterwards.
 */
const AMEND = 'native.amend-html';
export const isText = () => hasAction(AMEND);

/**
 * The name of the action through which the package `components` changes blocks, as it can't import this
 * package.
 */
const CHANGE = ['native.change-blocks', 'uploads'] as const;

/**
 * The latest follower of each registry. The next call of `followUploads` removes this follower, because a
 * host may show the next post before it removes the last one.
 */
const latest = new WeakMap<Registry, Subscription>();

/**
 * Follows the uploads of the open post, including those of blocks that aren't rendered. Blocks get the site's
 * id and address for their files, and the uploads of files that leave the post are cancelled. Removing the
 * follower cancels all unfinished uploads. `settle` updates the blocks at once, and `settleSoon` does so
 * after a moment. If the post `isShared`, the files of other users are left to their editors.
 */
export function followUploads(
	registry: Registry,
	hasRedo: () => boolean,
	isShared = false,
): Subscription & { settle: () => void; settleSoon: () => void } {
	latest.get(registry)?.remove();
	openNextPost(isShared);
	const { getBlock, getBlockParents, getBlocks } = registry.select(store);
	const files = new WantedFiles(hasRedo);
	/** The files that the post contained at the last search and that had no id from the host. */
	let nameless: ReturnType<typeof filesIn> = [];
	let timer: ReturnType<typeof setTimeout> | undefined;

	/**
	 * Updates the files in a damaged block. Such a block is saved as the HTML from which it was read,
	 * together with its inner blocks, so the changes are made in this HTML.
	 */
	const settleDamaged = (clientId: string) => {
		const damaged = [...getBlockParents(clientId), clientId].find((id) => !getBlock(id)!.isValid);
		const [read] = damaged ? parse(applyEnds(serialize([getBlock(damaged)!]))) : [];
		if (read) deriveAttributes(registry, damaged!, {}, { isNews: true, textOf: read });
	};
	const settleBlocks = (onEnd: (end: MediaUploadPayload) => void) => {
		const inPost = new Set<PhoneFile>();
		const holders = filesIn(getBlocks());
		const gone = nameless.filter(({ clientId }) => !getBlock(clientId));
		nameless = holders.filter(({ id }) => !id);
		for (const held of holders) {
			const { clientId, id } = held;
			const block = getBlock(clientId)!;
			const file = fileOf(held, gone);
			const { upload } = file;
			const derive = (changes: BlockAttributeValues, isNews = true) =>
				deriveAttributes(registry, clientId, changes, { isNews });
			if ('end' in upload) {
				onEnd(upload.end);
				settleDamaged(clientId);
				derive(getEndChanges(block, held, upload.end));
				continue;
			}
			if (upload.id !== id && (upload.id || !isShared)) {
				// The host now uses another id for the file, or uses this id for another file. The second
				// case alone doesn't mark the post as changed, as the user may only have opened it.
				const url = upload.id ? getOwnAddress(file) : held.url;
				const changes = getFileChanges(block.attributes, isFile(held), { id: upload.id, url });
				derive(changes, Boolean(upload.id));
			}
			if (isLoose(upload)) takeOn(file);
			else inPost.add(file);
		}
		files.update(inPost);
	};
	const settle = () => {
		clearTimeout(timer);
		timer = undefined;
		const ended = new Set<MediaUploadPayload>();
		const note = (end: MediaUploadPayload) => void ended.add(end);
		registry.batch(() => {
			if (isText()) {
				doAction(AMEND, (html: string) => applyEnds(html, note));
			} else {
				settleBlocks(note);
			}
			[...ended].filter(isSuccess).forEach((end) => completeUpload(registry, end));
			payDebts(isText(), ended);
		});
	};
	const settleSoon = () => {
		timer ??= setTimeout(settle, DELAY);
	};
	const stops = [
		registry.subscribe(settleSoon, store),
		watchUploads((report) => {
			if (!report) return settleSoon();
			const file = uploads.get(report.mediaId);
			const isRunning = !isText() && file?.upload.shown === 'uploading';
			// If the upload belongs to a file that wasn't found in the post yet, the post is searched at
			// once, as the block may be removed a moment later.
			if (isEnd(report) || (isRunning && timer !== undefined && !files.has(file))) {
				settle();
			}
			if (file && (isRunning || isEnd(report))) {
				files.hear(file);
			}
		}),
		() => removeAction(...CHANGE),
		() => files.clear(),
		() => beginDebts(),
	];
	const follower = {
		settle,
		settleSoon,
		remove() {
			stops.splice(0).forEach((stop) => stop());
			clearTimeout(timer);
		},
	};
	beginDebts(settleSoon);
	getUnfinished().forEach((end) => completeUpload(registry, end));
	const changeBlocks = (change: () => void) => {
		// The change may result from an answer that only arrives after the next post was opened. It's ignored
		// then.
		if (stops.length === 0) return;
		const pay = () => {
			// Ends the undo step of the previous change. Otherwise, `change` would become part of that step
			// if both change the same attribute of the same block.
			void registry.dispatch(store).__unstableMarkLastChangeAsPersistent();
			change();
		};
		owe({ when: 'in blocks', pay });
		payDebts(isText());
	};
	addAction(...CHANGE, (take: (change: typeof changeBlocks) => void) => take(changeBlocks));
	latest.set(registry, follower);
	settleSoon();
	return follower;
}
