import { type Block, type BlockAttributeValues, flattenBlocks } from '@veltrane/blocks';
import type { Registry } from '@veltrane/data';
import { doAction } from '@veltrane/hooks';
import type { MediaId, MediaUploadPayload, Subscription } from '@veltrane/host';
import { store } from '../../store';
import { deriveAttributes } from '../../store/derive-attributes';
import { createImporter } from './imports';
import { isKnownFile, watchKnownFiles } from './known-files';
import {
	getUploadState,
	isCancelled,
	isEnd,
	isNamesake,
	isSuccess,
	meetFile,
	openNextPost,
	runErrands,
	watchUploads,
} from './ledger';
import { applyAnswersAgain, forgetAnswers } from './late-answers';
import {
	filesIn,
	getEndChanges,
	getFileChanges,
	getUploadSettings,
	holdsUploaded,
	isFile,
} from './local-files';
import { applyEnds } from './local-files-in-html';
import { WantedFiles } from './wanted-files';

/** How long after a change the post is looked at: no key stroke waits for that. */
const DELAY = 200;

const findHolders = (blocks: readonly Block[], end: MediaUploadPayload): string[] =>
	flattenBlocks(blocks)
		.filter(({ attributes }) => holdsUploaded(attributes, end))
		.map(({ clientId }) => clientId);

/** Whether the host would never say anything of this file under the name that the post has for it. */
const isLost = (id: MediaId, url: string): boolean =>
	isNamesake(id, url) || (isCancelled(id) && isKnownFile(url));

/** Does all that had to wait until the file was on the site and these blocks had its address. */
function complete(registry: Registry, end: MediaUploadPayload, clientIds: readonly string[]): void {
	if (isSuccess(end)) {
		for (const clientId of clientIds) {
			const name = registry.select(store).getBlockName(clientId)!;
			void getUploadSettings(name).completeUpload?.(registry, clientId, end.mediaServerId);
		}
		runErrands(end, registry, clientIds);
	}
}

/** A host may show the next post before it takes the last one away. */
const latest = new WeakMap<Registry, Subscription>();

/**
 * Follows the uploads of the open post, whether their blocks are drawn or not: gives each block the site's id
 * and address for its file, and cancels what leaves the post or is unfinished when the follower is removed.
 * `settle` does at once what is still to be done. While `isText`, the post is a text and no blocks.
 */
export function followUploads(
	registry: Registry,
	isText: () => boolean,
	hasRedo: () => boolean,
): Subscription & { settle: () => void } {
	const { getBlock, getBlocks } = registry.select(store);
	const files = new WantedFiles(hasRedo);
	/** Uploads that ended while the post was a text, which becomes other blocks afterwards. */
	const endedInText = new Set<MediaUploadPayload>();
	let replacedBlocks: readonly Block[] | undefined;
	let timer: ReturnType<typeof setTimeout> | undefined;

	const settleText = () => {
		const blocks = getBlocks();
		const ended = new Set<MediaUploadPayload>();
		doAction('native.amend-html', (html: string) => applyEnds(html, (end) => ended.add(end)));
		for (const end of ended) {
			replacedBlocks = blocks;
			endedInText.add(end);
			complete(registry, end, []);
		}
	};
	const settleBlocks = () => {
		if (endedInText.size > 0 && getBlocks() === replacedBlocks) {
			return;
		}
		importFiles();
		const inPost = new Set<MediaId>();
		const done = new Set<MediaId>();
		const ended = new Map<MediaUploadPayload, string[]>();
		for (const end of endedInText) {
			ended.set(end, findHolders(getBlocks(), end));
			done.add(end.mediaId);
		}
		endedInText.clear();
		registry.batch(() => {
			for (const { clientId, ...file } of filesIn(getBlocks())) {
				const { id, url } = file;
				const block = getBlock(clientId)!;
				const derive = (changes: BlockAttributeValues) =>
					deriveAttributes(registry, clientId, changes, { isNews: true });
				const end = meetFile(id, url);
				if (end) {
					done.add(id);
					ended.set(end, [...(ended.get(end) ?? []), clientId]);
					derive(getEndChanges(block, file, end));
				} else if (isLost(id, url)) {
					// Without its id it is taken on like any other that the host doesn't know.
					derive(getFileChanges(block.attributes, isFile(file), { url }));
				} else {
					inPost.add(id);
				}
			}
		});
		registry.batch(applyAnswersAgain);
		ended.forEach((clientIds, end) => complete(registry, end, clientIds));
		files.update(inPost, done);
	};
	const settle = () => {
		clearTimeout(timer);
		timer = undefined;
		if (isText()) {
			settleText();
		} else {
			settleBlocks();
		}
	};
	const settleSoon = () => {
		timer ??= setTimeout(settle, DELAY);
	};
	const importFiles = createImporter(registry, (id) => {
		if (stops.length > 0) {
			files.doubt(id);
			settleSoon();
		}
	});

	const stops = [
		registry.subscribe(settleSoon, store),
		watchKnownFiles(settleSoon),
		watchUploads((report) => {
			const { mediaId } = report;
			const isRunning = !isText() && getUploadState(mediaId) === 'uploading';
			// An upload that isn't known yet is looked for now: its block may be gone in a moment.
			if (isEnd(report) || (isRunning && timer !== undefined && !files.has(mediaId))) {
				settle();
			}
			if (isRunning || isEnd(report)) {
				files.hear(mediaId);
			}
		}),
	];
	const follower = {
		settle,
		remove() {
			stops.splice(0).forEach((stop) => stop());
			clearTimeout(timer);
			files.clear();
		},
	};
	latest.get(registry)?.remove();
	openNextPost();
	forgetAnswers();
	latest.set(registry, follower);
	settleSoon();
	return follower;
}
