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
	/** Absent until the service has said. */
	isOwn?: boolean;
	/** Why the last changes didn't reach the service, of which the user was told. */
	error: unknown;
}

/** The attributes of blocks, by their client ids. */
type Blocks = ReadonlyMap<string, BlockAttributeValues>;

type ReadOptions = Pick<ItemRequest, 'isPrivate' | 'skipRatingControl'>;

/** The service knows the duration of a new video only after a while. */
const READS = 5;
const READ_DELAY = 1500;

const debugRead = createDebugLog('reelix:video:use-video-data');
const debugWrite = createDebugLog('reelix:video:use-sync-media');

/**
 * A video of the open post, between its blocks and the service. It outlives their views, which a long post
 * drops while it is scrolled: what the user has changed is sent after a save all the same.
 */
export class HostedVideo {
	state: VideoState = { videoData: {}, isRequestingVideoData: false, error: null };
	readonly comparison: Comparison;
	private readonly listeners = new Set<() => void>();
	/** Reads and writes take turns, so that neither acts on what the other is about to change. */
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

	/** Brings the video's blocks up to date with the service, until the returned function is called. */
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

	/** Sends what the user has changed, as the post holds it now. Never fails: the next save tries again. */
	write(): Promise<void> {
		const saved = this.getBlocks();
		return this.inTurn(async () => {
			const blocks = [...saved.values()];
			const changes = this.comparison.getChanges(blocks);
			if (Object.keys(changes).length === 0) {
				return;
			}
			// Before the answer: it may come when the post has been closed.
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

	/** Whoever closes the post at once after saving it doesn't see what the service answers. */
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
		// Another post may be open by now.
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

	/** Fails while the site doesn't say: the id of another site's video may be that of quite another item here. */
	private async isOwnItem(id: number): Promise<boolean> {
		const isOwn = this.state.isOwn ?? (await fetchOwnership(this.guid, id));
		this.set({ isOwn });
		return isOwn;
	}

	private noteWritten(changes: Details, saved: Blocks): void {
		const { privacy_setting: level } = changes;
		const isSitePrivate = this.state.videoData.private_enabled_for_site;
		// Copies of the block follow, or the next save would send their old values.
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

	/** Gives the video's blocks these details, but for values of theirs that are newer. */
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

/** The open post's video with this GUID. From now on its changes are sent whenever the post was saved. */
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
