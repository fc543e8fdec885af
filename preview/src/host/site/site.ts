import type { RequestFailure } from '@veltrane/host';

import type { Memory } from '../memory';
import { categories, searchable, syncedPatterns, theme } from './content';
import { embedPreview } from './embeds';
import { builtInMedia, mediaRecord, type SiteMedia } from './media';
import { guidOf, VideoService } from './video-service';

type Answer = (query: URLSearchParams, key: string, data: unknown) => unknown;

const notFound = (): RequestFailure => ({
	code: 404,
	message: 'Nothing is found at this address.',
});

/** Returns the item with this id, a 404 failure if there is none, or all items if the id is empty. */
function pick<Item extends { id: number }>(items: readonly Item[], id: string) {
	return id ? (items.find((item) => item.id === Number(id)) ?? notFound()) : items;
}

/** A small simulated site that answers the REST requests of the phone edition. */
export class Site {
	private readonly routes: readonly [pattern: RegExp, answer: Answer][] = [
		[/^GET \/vt\/v2\/media(?:\/(\d+))?$/, (query, id) => pick(this.findMedia(query), id)],
		[/^GET \/vt\/v2\/blocks(?:\/(\d+))?$/, (_, id) => pick(syncedPatterns, id)],
		[/^GET \/vt\/v2\/categories$/, () => categories],
		[/^GET \/vt\/v2\/themes$/, () => [theme]],
		[/^GET \/vt\/v2\/search$/, search],
		[/^GET \/oembed\/1\.0\/proxy$/, (query) => this.preview(query.get('url') ?? '')],
		[
			/^GET \/rest\/v1\.1\/videos\/(\w+)$/,
			(query, guid) => this.videos.item(guid, query.get('metadata_token')),
		],
		[
			/^GET \/vtnet\/v2\/reelix\/(\w+)\/check-ownership\/\d+$/,
			(_, guid) => this.videos.ownership(guid),
		],
		[/^POST \/vtnet\/v2\/media\/reelix-playback-jwt\/(\w+)$/, (_, guid) => this.videos.token(guid)],
		[
			/^POST \/vtnet\/v2\/reelix\/meta$/,
			(_, __, data) => this.videos.update(data as { id: number }),
		],
	];

	readonly videos: VideoService;

	constructor(
		private readonly memory: Memory,
		private readonly hostsVideos = false,
	) {
		this.videos = new VideoService(memory, () =>
			this.library.filter(({ type }) => type === 'video'),
		);
	}

	/** Answers a request. Rejects with a failure that contains the HTTP status. */
	async request(method: 'GET' | 'POST', path: string, data?: unknown): Promise<unknown> {
		const { pathname, searchParams } = new URL(path, location.origin);
		for (const [pattern, answer] of this.routes) {
			const match = pattern.exec(`${method} ${pathname.replace(/\/$/, '')}`);
			if (!match) continue;
			const result = answer(searchParams, match[1] ?? '', data);
			if ((result as RequestFailure).code) throw result;
			return result;
		}
		throw notFound();
	}

	get library(): readonly SiteMedia[] {
		return [...(this.memory.read<SiteMedia[]>('media') ?? []), ...builtInMedia];
	}

	/** Adds an uploaded file to the library. */
	add(media: Omit<SiteMedia, 'id'>): SiteMedia {
		const added = { ...media, id: Math.max(...this.library.map(({ id }) => id)) + 1 };
		this.memory.write('media', [added, ...(this.memory.read<SiteMedia[]>('media') ?? [])]);
		return added;
	}

	/** Returns what a host passes to the editor about a medium in addition to its id and address. */
	metadataOf(media: SiteMedia): { metadata?: { reelixGUID: string } } {
		return this.hostsVideos && media.type === 'video'
			? { metadata: { reelixGUID: guidOf(media) } }
			: {};
	}

	private preview(address: string) {
		return this.videos.preview(address) ?? embedPreview(address) ?? notFound();
	}

	private findMedia(query: URLSearchParams) {
		const include = query.get('include')?.split(',').map(Number);
		return this.library.filter(({ id }) => include?.includes(id) ?? true).map(mediaRecord);
	}
}

function search(query: URLSearchParams) {
	const words = (query.get('search') ?? '').trim().toLowerCase();
	const found = searchable.filter(({ title }) => title.toLowerCase().includes(words));
	return found.slice(0, Number(query.get('per_page') ?? 10));
}
