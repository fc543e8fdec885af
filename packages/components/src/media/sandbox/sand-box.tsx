import { usePreferredColorScheme } from '@veltrane/compose';
import { memo, useMemo, useRef, useState } from 'react';
import type { Ref } from 'react';
import { Platform, StyleSheet, useWindowDimensions, View } from 'react-native';
import type { StyleProp, ViewStyle } from 'react-native';
import { WebView } from 'react-native-webview';

import { openAddress } from '../../link/open-address';
import { makeDocument } from './make-document';
import type { PageContent } from './make-document';
import { getReportedHeight, readMessage } from './messages';
import type { PageMessage } from './messages';
import { decideNavigation } from './navigation';
import { getPageScript } from './page-scripts';

export interface SandBoxProps extends Partial<PageContent> {
	/** The address of the site that the markup comes from. The view itself navigates only within this site. */
	providerUrl?: string;
	/** The address of the content. Another address creates a new web view. */
	url?: string;
	/** A script that runs in the page instead of the one that reports the page's height. */
	customJS?: string;
	/**
	 * Handlers for the window events of the page, by the name of the event. They are called with the event's
	 * data.
	 */
	onWindowEvents?: Readonly<Record<string, (message: PageMessage) => void>>;
	onLoadEnd?: () => void;
	/** Keeps the space for the page, but without a web view: each web view takes much of a phone's memory. */
	isAsleep?: boolean;
	containerStyle?: StyleProp<ViewStyle>;
	/** -1 keeps the Tab key out of the page. */
	tabIndex?: 0 | -1;
	testID?: string;
	ref?: Ref<WebView>;
}

const NONE: readonly string[] = [];
const NO_EVENTS = {};
/** For how long after a touch a page may open an address outside the editor, in milliseconds. */
const ACTS_WITHIN = 2000;
/** A page that lived shorter than this, in milliseconds, isn't loaded again: it would end soon once more. */
const LEAST_LIFE = 10_000;

/** Shows foreign markup in an isolated page that is as high as its content. */
export const SandBox = memo(function SandBox({
	html = '',
	lang = 'en',
	title = '',
	type,
	styles = NONE,
	scripts = NONE,
	viewportProps = '',
	providerUrl = '',
	url = '',
	customJS,
	onWindowEvents = NO_EVENTS,
	onLoadEnd,
	isAsleep = false,
	containerStyle,
	tabIndex,
	testID,
	ref,
}: SandBoxProps) {
	const colorScheme = usePreferredColorScheme();
	const { width, height } = useWindowDimensions();
	const orientation = width >= height ? 'landscape' : 'portrait';
	const [report, setReport] = useState({ orientation, height: 0 });
	// A height that the page measured in one orientation of the screen doesn't apply to the other.
	const contentHeight = report.orientation === orientation ? report.height : 0;

	const [startedAt, setStartedAt] = useState(Date.now);
	// Phones end pages to get their memory back, mostly while another app is in front. The view would stay blank.
	const restart = () => {
		if (Date.now() - startedAt > LEAST_LIFE) setStartedAt(Date.now());
	};

	const touchedAt = useRef(-Infinity);
	// Opens an address only after a touch. Otherwise a page could throw the user out of the editor again and
	// again.
	const openOutside = (address: string) => {
		if (Date.now() - touchedAt.current < ACTS_WITHIN) {
			openAddress(address);
		}
	};

	const document = useMemo(
		() => makeDocument({ html, lang, title, type, styles, scripts, viewportProps }),
		// A change of only the language or the viewport doesn't reload the page.
		// oxlint-disable-next-line react-hooks/exhaustive-deps
		[html, title, type, styles, scripts],
	);
	const source = useMemo(() => ({ html: document, baseUrl: providerUrl }), [document, providerUrl]);

	function receive(text: string) {
		const message = readMessage(text);
		if (!message) {
			return;
		}
		const reported = getReportedHeight(message);
		if (reported !== undefined) {
			setReport({ orientation, height: reported });
		}
		const name = String(message.type);
		if (Object.hasOwn(onWindowEvents, name)) {
			try {
				onWindowEvents[name]!(message);
			} catch {
				// Ignores the error: a page may send data that the handler can't use.
			}
		}
	}

	const isMeasured = contentHeight > 0;
	const size = isMeasured ? { height: Math.ceil(contentHeight) } : ownStyles.square;
	// The height of the frame is rounded down. If the page ended within a point, the white of the view would
	// be visible as a line in the dark scheme.
	const frameStyle = [
		ownStyles.container,
		isMeasured && { height: Math.floor(contentHeight), overflow: 'hidden' as const },
		containerStyle,
	];
	if (isAsleep) {
		return (
			<View style={frameStyle}>
				<View style={[ownStyles.content, size]} />
			</View>
		);
	}
	return (
		<WebView
			// On Android, a web view doesn't update the layout of its page by itself, so a new view is
			// created.
			key={`${url}-${startedAt}${Platform.OS === 'android' ? `-${orientation}-${colorScheme}` : ''}`}
			ref={ref}
			tabIndex={tabIndex}
			testID={testID}
			source={source}
			injectedJavaScript={getPageScript(customJS, Object.keys(onWindowEvents))}
			onMessage={({ nativeEvent }) => receive(nativeEvent.data)}
			onLoadEnd={onLoadEnd}
			onContentProcessDidTerminate={restart}
			onRenderProcessGone={restart}
			// All addresses must reach `onShouldStartLoadWithRequest`. The web view would pass any others to
			// some app.
			originWhitelist={ALL}
			onShouldStartLoadWithRequest={(request) => {
				const decision = decideNavigation(request, providerUrl);
				if (decision === 'open') {
					openOutside(request.url);
				}
				return decision === 'load';
			}}
			onOpenWindow={({ nativeEvent }) => openOutside(nativeEvent.targetUrl)}
			onTouchStart={() => {
				touchedAt.current = Date.now();
			}}
			mediaCapturePermissionGrantType="deny"
			mediaPlaybackRequiresUserAction={false}
			// Without this, an iPhone shows a film that starts by itself over the whole screen.
			allowsInlineMediaPlayback
			scrollEnabled={false}
			setBuiltInZoomControls={false}
			showsHorizontalScrollIndicator={false}
			showsVerticalScrollIndicator={false}
			containerStyle={frameStyle}
			style={[ownStyles.content, size, Platform.OS === 'android' && ownStyles.onAndroid]}
		/>
	);
});

const ALL = ['*'];

const ownStyles = StyleSheet.create({
	// As high as the content. By default, a web view fills its container: it has a `flex` of 1, which only
	// another `flex` overrides on a phone, and only the single properties in a browser.
	container: { flex: 0, flexGrow: 0, flexShrink: 0, flexBasis: 'auto', width: '100%' },
	content: { flex: 0, flexGrow: 0, flexShrink: 0, flexBasis: 'auto', width: '100%' },
	square: { aspectRatio: 1 },
	// On Android, the whole screen may turn black around a web view that is fully opaque.
	onAndroid: { opacity: 0.99 },
});
