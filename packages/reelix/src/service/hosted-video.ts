import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { deriveAttributes } from '@veltrane/block-editor/uploads';
import type { BlockAttributeValues } from '@veltrane/blocks';
import { store as coreStore } from '@veltrane/core-data';
import type { Registry } from '@veltrane/data';
import { type Subscription, subscribePostSaveEvent } from '@veltrane/host';
import { __ } from '@veltrane/i18n';
import { store as noticesStore } from '@veltrane/notices';
import { createDebugLog } from '@veltrane/zephra/models';
import { getPreviewUrl } from '../address/player-url';
import { metadata } from '../block/metadata';
import { DOMAIN } from '../constants';
import { Comparison } from './comparison';
import {
	type Details,
	type Field,
	PREVIEW_FIELDS,
	SYNCED_FIELDS,
	type VideoData,
	type VideoItem,
	attributeOf,
	isPrivateAt,
	toVideoData,
} from './fields';
import {
	type ItemRequest,
	describeFailure,
	fetchOwnership,
	fetchVideoItem,
	updateReelixMeta,
} from './requests';
import { forgetUnsent, getUnsent, keepUnsent } from './unsent';

export interface VideoState {
	videoData: VideoData;
	isRequestingVideoData: boolean;
	/** Whether the video belongs to this site. Undefined until the site has answered. */
	isOwn?: boolean;
	/**
	 * The reason why the last changes didn't reach the service, or null. The user has been told of the
	 * failure.
	 */
	error: unknown;
}

/** The attributes of the video's blocks, by client id. */
type Blocks = ReadonlyMap<string, BlockAttributeValues>;

type ReadOptions = Pick<ItemRequest, 'isPrivate' | 'skipRatingControl'>;

/**
 * The largest number of requests for a video whose duration is still unknown. For a new video, the service
 * needs a while to find it out.
 */
const READS = 5;
const READ_DELAY = 1500;

const debugRead = createDebugLog('reelix:video:use-video-data');
const debugWrite = createDebugLog('reelix:video:use-sync-media');

/**
 * Synchronises the details of a video between its blocks in the open post and the service. The object
 * outlives the blocks' views, which are unmounted when they are scrolled away: the user's changes are still
 * sent after a save.
 */
export class HostedVideo {
	state: VideoState = { videoData: {}, isRequestingVideoData: false, error: null };
	readonly comparison: Comparison;
	private readonly listeners = new Set<() => void>();
	/**
	 * Settles when the last read or write has ended. Reads and writes run one after the other, so that none
	 * works with details that another is about to change.
	 */
	private turn: Promise<unknown> = Promise.resolve();

	constructor(
		private readonly registry: Registry,
		private readonly guid: string,
	) {
		this.comparison = new Comparison(getUnsent(guid));
	}

	readonly subscribe = (listener: () => void): (() => void) => {
		this.listeners.add(listener);
		return () => this.listeners.delete(listener);
	};

	/** Updates the video's blocks with the service's details. Returns a function that stops the update. */
	read(options: ReadOptions): () => void {
		let stop!: () => void;
		const stopped = new Promise<never>((_, reject) => {
			stop = () => reject(new Error('Nobody waits for the answer any more.'));
		});
		stopped.catch(() => {});
		const unlessStopped = <Value>(step: () => Promise<Value>) =>
			Promise.race([stopped, Promise.resolve()]).then(() => Promise.race([stopped, step()]));

		void this.inTurn(async () => {
			try {
				this.set({ isRequestingVideoData: true });
				const videoData = toVideoData(await this.poll(options, unlessStopped));
				this.updateBlocks(videoData, (field, value) => this.comparison.isChange(field, value));
				this.comparison.know(videoData);
				this.set({ videoData, isRequestingVideoData: false });
				this.tellOfFormerFailure();
				const { post_id: id } = videoData;
				if (id) {
					this.set({ isOwn: await unlessStopped(() => fetchOwnership(this.guid, id)) });
				}
			} catch (failure) {
				debugRead('%s was not read: %s', this.guid, describeFailure(failure));
				this.set({ isRequestingVideoData: false });
			}
		});
		return stop;
	}

	/**
	 * Sends the user's changes as they are in the post at the time of the call. Never rejects: if sending
	 * fails, the next save tries again.
	 */
	write(): Promise<void> {
		const saved = this.getBlocks();
		return this.inTurn(async () => {
			const blocks = [...saved.values()];
			const changes = this.comparison.getChanges(blocks);
			if (Object.keys(changes).length === 0) {
				return;
			}
			// Kept before the service answers, because the post may be closed by the time of the answer.
			keepUnsent(this.guid, changes);
			try {
				const id: number | undefined = this.state.videoData.post_id ?? blocks[0]?.id;
				if (!id) {
					throw new Error('The site has not told the id of this video.');
				}
				if (await this.isOwnItem(id)) {
					await updateReelixMeta(id)(changes);
					this.noteWritten(changes, saved);
				}
				forgetUnsent(this.guid, changes);
			} catch (error) {
				debugWrite('%s was not written: %s', this.guid, describeFailure(error));
				this.tellUnsent(error);
			}
		});
	}

	/**
	 * Tells the user that earlier changes didn't reach the service. A user who closed the post right after
	 * saving it hasn't been told yet.
	 */
	private tellOfFormerFailure(): void {
		const unsent = getUnsent(this.guid);
		const changes = this.comparison.getChanges([...this.getBlocks().values()]);
		if (
			!this.state.error &&
			SYNCED_FIELDS.some((field) => field in changes && changes[field] === unsent[field])
		) {
			this.tellUnsent(new Error('The service lacks what was saved before.'));
		}
	}

	private tellUnsent(error: unknown): void {
		this.set({ error });
		// The notice is shown only if the open post has the video: another post may have been opened since.
		if (this.getBlocks().size > 0) {
			this.registry
				.dispatch(noticesStore)
				.createErrorNotice(
					__(
						'Video details could not be saved. They will be sent again when you next save the post.',
						DOMAIN,
					),
					{ id: 'reelix-details-unsent' },
				);
		}
	}

	private async poll(
		options: ReadOptions,
		unlessStopped: <Value>(step: () => Promise<Value>) => Promise<Value>,
	): Promise<VideoItem> {
		for (let reads = 1; ; reads++) {
			const item = await unlessStopped(() => fetchVideoItem({ guid: this.guid, ...options }));
			if (item.duration || reads === READS) {
				return item;
			}
			await unlessStopped(() => new Promise((resolve) => setTimeout(resolve, READ_DELAY)));
		}
	}

	/**
	 * Whether the video belongs to this site. Rejects if the site doesn't answer, so that nothing is written:
	 * the id of another site's video may be that of an unrelated item on this site.
	 */
	private async isOwnItem(id: number): Promise<boolean> {
		const isOwn = this.state.isOwn ?? (await fetchOwnership(this.guid, id));
		this.set({ isOwn });
		return isOwn;
	}

	private noteWritten(changes: Details, saved: Blocks): void {
		const { privacy_setting: level } = changes;
		const isSitePrivate = this.state.videoData.private_enabled_for_site;
		// Updates the other blocks with the same video, or the next save would send their old values.
		this.updateBlocks(
			{ ...changes, ...(level !== undefined && { is_private: isPrivateAt(level, isSitePrivate) }) },
			(field, value, clientId) => value !== saved.get(clientId)?.[attributeOf(field)],
		);
		this.comparison.knowWritten(changes);
		this.set({ error: null });
		if (PREVIEW_FIELDS.some((field) => field in changes)) {
			for (const attributes of this.getBlocks().values()) {
				this.registry
					.dispatch(coreStore)
					.invalidateResolution('getEmbedPreview', [getPreviewUrl(attributes)]);
			}
		}
	}

	/** Writes the details to the video's blocks, except where a block has a newer value. */
	private updateBlocks(
		details: Details,
		isNewer: (field: Field, value: unknown, clientId: string) => boolean,
	): void {
		for (const [clientId, attributes] of this.getBlocks()) {
			const updates = SYNCED_FIELDS.filter((field) => {
				const value: unknown = attributes[attributeOf(field)];
				return (details[field] ?? value) !== value && !isNewer(field, value, clientId);
			}).map((field) => [attributeOf(field), details[field]]);
			if (updates.length > 0) {
				deriveAttributes(this.registry, clientId, Object.fromEntries(updates));
			}
		}
	}

	private getBlocks(): Blocks {
		const { getBlockAttributes, getBlocksByName } = this.registry.select(blockEditorStore);
		return new Map(
			getBlocksByName(metadata.name)
				.map((clientId) => [clientId, getBlockAttributes(clientId)!] as const)
				.filter(([, attributes]) => attributes.guid === this.guid),
		);
	}

	private inTurn(task: () => Promise<void>): Promise<void> {
		const done = this.turn.then(task);
		this.turn = done;
		return done;
	}

	private set(change: Partial<VideoState>): void {
		this.state = { ...this.state, ...change };
		this.listeners.forEach((listener) => listener());
	}
}

const videos = new Map<string, HostedVideo>();
let saves: Subscription | undefined;

/**
 * Returns the open post's video with this GUID. From then on, its changes are sent after each save of the
 * post.
 */
export function getHostedVideo(registry: Registry, guid: string): HostedVideo {
	saves ??= subscribePostSaveEvent(() => videos.forEach((video) => void video.write()));
	if (!videos.has(guid)) {
		videos.set(guid, new HostedVideo(registry, guid));
	}
	return videos.get(guid)!;
}

export function forgetVideos(): void {
	saves?.remove();
	saves = undefined;
	videos.clear();
}
