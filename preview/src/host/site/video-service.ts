import type { RequestFailure } from '@veltrane/host';

import { loadable } from '../../native/files';
import type { Memory } from '../memory';
import type { SiteMedia } from './media';
import playerPage from './video-player.html?raw';

/** The id of a video that belongs to another site. It can be played, but not changed. */
const FOREIGN_GUID = 'NotOurs1';

/** Returns the id under which the video service stores a video of the site's library. */
export const guidOf = ({ id }: SiteMedia): string => `Film${String(id).padStart(4, '0')}`;

const tokenOf = (guid: string) => `token-of-${guid}`;

const refusal = (code: number, error: string): RequestFailure & { error: string } => ({
	code,
	error,
	message: `The video service says: ${error}.`,
});

/** The simulated video service, which stores the details of the site's videos and plays them. */
export class VideoService {
	constructor(
		private readonly memory: Memory,
		private readonly getVideos: () => readonly SiteMedia[],
	) {
		// The player's page has another origin and can't load the files of this page, so it requests the
		// video by a message.
		window.onmessage = async ({ data, source }) => {
			const item = data?.wantsFilm && this.item(data.wantsFilm, data.token);
			if (!item || !source) return;
			const film = 'original' in item && (await (await fetch(loadable(item.original))).blob());
			source.postMessage({ film }, { targetOrigin: '*' });
		};
	}

	/** Returns the details of a video. Those of a private video require its token. */
	item(guid: string, token?: string | null) {
		const item = this.find(guid);
		if (!item) return refusal(404, 'unknown');
		return item.is_private && token !== tokenOf(guid) ? refusal(403, 'auth') : item;
	}

	ownership = (guid: string) => ({ 'video-belong-to-site': guid !== FOREIGN_GUID });

	token = (guid: string) => ({ metadata_token: tokenOf(guid) });

	update({ id, ...details }: { id: number }) {
		if (!this.getVideos().some((video) => video.id === id)) return refusal(404, 'unknown');
		this.memory.write(`video-${id}`, { ...this.memory.read<object>(`video-${id}`), ...details });
		return { data: 200 };
	}

	/** Returns the embed preview for the address of a player, or undefined for any other address. */
	preview(address: string) {
		const item = this.find(/^https:\/\/[^/]+\/v\/(\w{8})/.exec(address)?.[1] ?? '');
		if (!item) return undefined;
		// The options are in the fragment, because a data URL can't have a query.
		const options = `${new URL(address).search || '?'}&guid=${item.guid}`.replaceAll('&', '&amp;');
		const page = `data:text/html,${encodeURIComponent(playerPage).replaceAll("'", '%27')}#${options}`;
		return {
			version: '1.0',
			type: 'video',
			provider_name: 'Reelix',
			provider_url: new URL(address).origin,
			title: item.title,
			width: 480,
			height: 270,
			html: `<iframe title="Video player" width="480" height="270" frameborder="0" allowfullscreen src="${page}"></iframe>`,
		};
	}

	private find(guid: string) {
		const isForeign = guid === FOREIGN_GUID;
		const video = isForeign
			? this.getVideos().at(-1)
			: this.getVideos().find((each) => guidOf(each) === guid);
		if (!video) return undefined;
		const details = {
			title: video.title,
			description: '',
			rating: 'G',
			privacy_setting: 2,
			allow_download: false,
			display_embed: true,
			...(isForeign
				? { title: 'Somebody else’s waves' }
				: this.memory.read<object>(`video-${video.id}`)),
		};
		return {
			...details,
			guid,
			post_id: video.id,
			original: video.url,
			duration: 4000,
			is_private: details.privacy_setting === 1,
			private_enabled_for_site: false,
		};
	}
}
