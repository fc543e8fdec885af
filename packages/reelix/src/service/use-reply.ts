import { useEffect, useState } from 'react';
import { getMediaToken } from './requests';

/**
 * Returns the service's reply about a video: undefined while the reply is awaited, null if the request
 * failed.
 */
export function useReply<Reply>(
	guid: string | undefined,
	ask: (guid: string) => Promise<Reply>,
): Reply | null | undefined {
	const [last, setLast] = useState<{ guid: string; reply: Reply | null }>();
	useEffect(() => {
		if (!guid) {
			return undefined;
		}
		let isAsked = true;
		const take = (reply: Reply | null) => isAsked && setLast({ guid, reply });
		ask(guid).then(take, () => take(null));
		return () => {
			isAsked = false;
		};
	}, [ask, guid]);
	return last?.guid === guid ? last?.reply : undefined;
}

const askForToken = (guid: string) => getMediaToken('playback', { guid });

/** Returns a playback token for the video, or undefined until the service has sent one. */
export const usePlaybackToken = (guid: string | undefined): string | undefined =>
	useReply(guid, askForToken)?.token ?? undefined;
