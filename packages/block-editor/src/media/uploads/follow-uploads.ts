import type { Block } from '@veltrane/blocks';
import { type Registry, withWeakMapCache } from '@veltrane/data';
import { doAction, hasAction } from '@veltrane/hooks';
import {
	type MediaId,
	type MediaUploadPayload,
	type Subscription,
	mediaUploadSync,
	requestImageUploadCancel,
} from '@veltrane/host';
import { store } from '../../store';
import { deriveAttributes } from '../../store/derive-attributes';
import { createImporter } from './imports';
import {
	getUploadState,
	isAwaited,
	isEnd,
	meetFile,
	noteDropped,
	runErrands,
	watchUploads,
} from './ledger';
import { type LocalFile, getEndChanges, getFurtherChanges, getLocalFiles } from './local-files';
import { giveAddresses } from './local-files-in-html';

interface HeldFile extends LocalFile {
	clientId: string;
}

/** How long after a change the post is looked at: no key stroke waits for that. */
const DELAY = 200;

/** Looks into a block again only when it has changed. */
const filesIn = withWeakMapCache(
	({ attributes, clientId, innerBlocks }: Block): readonly HeldFile[] => {
		const own = getLocalFiles(attributes).map((file) => ({ ...file, clientId }));
		return [...own, ...innerBlocks.flatMap(filesIn)];
	},
);

function finish(registry: Registry, clientId: string, end: MediaUploadPayload): void {
	const { attributes, name } = registry.select(store).getBlock(clientId)!;
	const changes = getEndChanges(attributes, end);
	const further = getFurtherChanges(name, { ...attributes, ...changes }, end);
	deriveAttributes(registry, clientId, { ...changes, ...further }, { isNews: true });
}

function cancel(mediaId: MediaId): void {
	const state = getUploadState(mediaId);
	noteDropped(mediaId);
	if (state === 'idle') {
		return;
	}
	const action = 'blocks.onRemoveBlockCheckUpload';
	if (state === 'uploading' && hasAction(action)) {
		doAction(action, mediaId);
	}
	requestImageUploadCancel(mediaId);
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
): Subscription & { settle: () => void } {
	let held = new Set<MediaId>();
	/** Left the post before the host had said a word of them, as do files that wait for their turn. */
	const unwanted = new Set<MediaId>();
	let timer: ReturnType<typeof setTimeout> | undefined;

	const settle = () => {
		clearTimeout(timer);
		timer = undefined;
		if (isText()) {
			doAction('native.amend-html', giveAddresses);
			return;
		}
		importFiles();
		const former = held;
		const ended = new Set<MediaId>();
		held = new Set();
		registry.batch(() => {
			for (const { clientId, id, url } of registry.select(store).getBlocks().flatMap(filesIn)) {
				const end = meetFile(id, url);
				if (end) {
					finish(registry, clientId, end);
					ended.add(id);
				} else {
					held.add(id);
					unwanted.delete(id);
				}
			}
		});
		ended.forEach(runErrands);
		for (const id of [...former].filter((one) => !held.has(one) && !ended.has(one))) {
			if (isAwaited(id)) {
				unwanted.add(id);
			}
			cancel(id);
		}
		// Uploads may have begun before the post was opened.
		if ([...held].some((id) => !former.has(id) && getUploadState(id) !== 'uploading')) {
			mediaUploadSync();
		}
	};
	const settleSoon = () => {
		timer ??= setTimeout(settle, DELAY);
	};
	const importFiles = createImporter(registry, (id) => {
		if (stops.length > 0) {
			unwanted.add(id);
			settleSoon();
		}
	});

	const stops = [
		registry.subscribe(settleSoon, store),
		watchUploads((report) => {
			const { mediaId } = report;
			const isRunning = !isText() && getUploadState(mediaId) === 'uploading';
			// An upload that isn't known yet is looked for now: its block may be gone in a moment.
			if (isEnd(report) || (isRunning && timer !== undefined && !held.has(mediaId))) {
				settle();
			}
			if ((isRunning || isEnd(report)) && unwanted.delete(mediaId)) {
				cancel(mediaId);
			}
		}),
	];
	const follower = {
		settle,
		remove() {
			stops.splice(0).forEach((stop) => stop());
			clearTimeout(timer);
			held.forEach(cancel);
			held.clear();
		},
	};
	latest.get(registry)?.remove();
	latest.set(registry, follower);
	settleSoon();
	return follower;
}
