import { useCallback, useEffect, useRef } from 'react';
import { useConnection } from '../connection/use-connection';
import { type Properties, analytics } from './analytics';

interface AnalyticsOptions {
	/** The name of the page view's event. Without a name, no page view is recorded. */
	pageViewEventName?: string;
	pageViewNamespace?: string;
	pageViewSuffix?: string;
	pageViewEventProperties?: Properties;
}

/** Records events if the user is connected, and at most one page view while the component is mounted. */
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

	// This effect comes before the one that records the page view, which then contains the site's id.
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
