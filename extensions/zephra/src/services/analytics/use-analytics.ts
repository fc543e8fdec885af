import { useCallback, useEffect, useRef } from 'react';
import { useConnection } from '../connection/use-connection';
import { type Properties, analytics } from './analytics';

interface AnalyticsOptions {
	/** Without it no page view is recorded. */
	pageViewEventName?: string;
	pageViewNamespace?: string;
	pageViewSuffix?: string;
	pageViewEventProperties?: Properties;
}

/** Records events of a connected user, and at most one page view while the view is there. */
export function useAnalytics({
	pageViewEventName,
	pageViewNamespace = 'zephra',
	pageViewSuffix = 'page_view',
	pageViewEventProperties,
}: AnalyticsOptions = {}) {
	const { isUserConnected, isRegistered, userConnectionData } = useConnection();
	const { vtnetUser, blogId } = (userConnectionData && userConnectionData.currentUser) || {};
	const { ID, login } = vtnetUser ?? {};

	const recordEvent = useCallback(
		async (name: string, properties: Properties = {}): Promise<void> => {
			if (isUserConnected && ID && login) {
				analytics.tracks.recordEvent(name, properties);
			}
		},
		[ID, isUserConnected, login],
	);

	// First, so that the page view knows its site.
	useEffect(() => {
		if (isUserConnected && ID && login && blogId) {
			analytics.initialize(ID, login, { blog_id: blogId });
		}
	}, [ID, blogId, isUserConnected, login]);

	const isViewed = useRef(false);
	const pageView =
		pageViewEventName && `${pageViewNamespace}_${pageViewEventName}_${pageViewSuffix}`;
	useEffect(() => {
		if (isRegistered && pageView && !isViewed.current) {
			isViewed.current = true;
			void recordEvent(pageView, pageViewEventProperties);
		}
	}, [isRegistered, pageView, pageViewEventProperties, recordEvent]);

	return { recordEvent, tracks: analytics.tracks };
}
