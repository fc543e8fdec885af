import { store as coreStore } from '@veltrane/core-data';
import { useDispatch, useSelect } from '@veltrane/data/react';
import { HOSTS } from '@veltrane/zephra/models';
import { useEffect, useState } from 'react';

/** The part of the site's embed preview that the player uses. */
interface Preview {
	html?: string | null;
	width?: number | null;
	height?: number | null;
}

const BLANK_PREVIEW = {
	html: null,
	width: null,
	height: null,
	thumbnail_height: null,
	thumbnail_width: null,
	title: null,
	version: '1.0',
	type: 'video',
	provider_name: 'Reelix',
	provider_url: `https://${HOSTS.reelix.publicPlayer}`,
};

const PREVIEW_RETRY_LIMIT = 10;
const RETRY_DELAY = 1000;

const usePreview = (url: string | null): { preview: Preview; isRequestingEmbedPreview: boolean } =>
	useSelect(
		(select) => ({
			preview:
				(url && (select(coreStore).getEmbedPreview(url) as Preview | false)) || BLANK_PREVIEW,
			isRequestingEmbedPreview: url !== null && select(coreStore).isRequestingEmbedPreview(url),
		}),
		[url],
	);

/**
 * Returns the embed preview of a player's address. The service knows the size of a new video only after a
 * while, so once the player has loaded, a preview without a height is requested again, up to eleven times.
 */
export function useSettlingPreview(url: string | null, isLoaded: boolean) {
	const { preview, isRequestingEmbedPreview } = usePreview(url);
	const { invalidateResolution } = useDispatch(coreStore);
	const [retryCount, setRetryCount] = useState(0);
	const isSettled = Boolean(preview.height) || retryCount > PREVIEW_RETRY_LIMIT;
	const isDue = isLoaded && !isSettled && !isRequestingEmbedPreview;
	useEffect(() => {
		if (!isDue) {
			return undefined;
		}
		const timer = setTimeout(() => {
			invalidateResolution('getEmbedPreview', [url]);
			setRetryCount(retryCount + 1);
		}, RETRY_DELAY);
		return () => clearTimeout(timer);
	}, [invalidateResolution, isDue, retryCount, url]);
	return { preview, isSettled };
}
