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

/** How long after a change the post is looked at: no key stroke waits for that. */
const DELAY = 200;

/** There as long as the post is a text, which becomes other blocks when it goes. */
const AMEND = 'native.amend-html';
export const isText = () => hasAction(AMEND);

/** By this the kit of controls, which knows no blocks, has them changed. */
const CHANGE = ['native.change-blocks', 'uploads'] as const;

/** A host may show the next post before it takes the last one away. */
const latest = new WeakMap<Registry, Subscription>();

/**
 * Follows the uploads of the open post, whether their blocks are drawn or not: gives each block the site's id
 * and address for its file, and cancels what leaves the post or is unfinished when the follower is removed.
 * `settle` does at once what is still to be done, `settleSoon` in a moment. In a post that `isShared`, the files of
 * others are left to them.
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
	/** What the post held last without a name of the host's. */
	let nameless: ReturnType<typeof filesIn> = [];
	let timer: ReturnType<typeof setTimeout> | undefined;

	/** A damaged block is saved as the text that it was read from, with all that stands in it. */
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
				// The host calls it otherwise by now, or another one so: that alone changes no post that is only opened.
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
			// An upload that isn't known yet is looked for now: its block may be gone in a moment.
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
		// The answer to a question of this post may come when the next one is open.
		if (stops.length === 0) return;
		const pay = () => {
			// Whatever was chosen before is a step of its own, be it in the same block.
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
