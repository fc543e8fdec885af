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
	/** Where the markup comes from: the only site that the view itself goes to. */
	providerUrl?: string;
	/** The content's address; another one makes a new view. */
	url?: string;
	/** Runs in the page in place of the script that reports its height. */
	customJS?: string;
	/** Called with the data of the page's window events, by the event's name. */
	onWindowEvents?: Readonly<Record<string, (message: PageMessage) => void>>;
	onLoadEnd?: () => void;
	/** Keeps the page's room, but no web view: each takes much of a phone's memory. */
	isAsleep?: boolean;
	containerStyle?: StyleProp<ViewStyle>;
	/** -1 keeps a keyboard's Tab key out of the page. */
	tabIndex?: 0 | -1;
	testID?: string;
	ref?: Ref<WebView>;
}

const NONE: readonly string[] = [];
const NO_EVENTS = {};
/** How long after a touch in milliseconds a page may still act on it. */
const ACTS_WITHIN = 2000;

/** Shows foreign markup in a page of its own, as high as its content. */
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
	// What a page has measured on the upright screen says nothing about the turned one.
	const contentHeight = report.orientation === orientation ? report.height : 0;

	const touchedAt = useRef(-Infinity);
	// A page that could do so by itself would throw the writer out of the editor again and again.
	const openOutside = (address: string) => {
		if (Date.now() - touchedAt.current < ACTS_WITHIN) {
			openAddress(address);
		}
	};

	const document = useMemo(
		() => makeDocument({ html, lang, title, type, styles, scripts, viewportProps }),
		// The page isn't loaded anew for its language or its viewport alone.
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
				// A message that its handler can't use is the page's fault.
			}
		}
	}

	const isMeasured = contentHeight > 0;
	const size = isMeasured ? { height: Math.ceil(contentHeight) } : ownStyles.square;
	// Under a page that ends within a point, the view's white would show as a line in the dark.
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
			// An Android view doesn't lay out its page anew by itself.
			key={Platform.OS === 'android' ? `${url}-${orientation}-${colorScheme}` : url}
			ref={ref}
			tabIndex={tabIndex}
			testID={testID}
			source={source}
			injectedJavaScript={getPageScript(customJS, Object.keys(onWindowEvents))}
			onMessage={({ nativeEvent }) => receive(nativeEvent.data)}
			onLoadEnd={onLoadEnd}
			// All addresses come to the next function: the view would hand others to any app.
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
	// As high as the content; a web view fills its place otherwise.
	container: { flexGrow: 0, flexShrink: 0, flexBasis: 'auto', width: '100%' },
	content: { flexGrow: 0, flexShrink: 0, flexBasis: 'auto', width: '100%' },
	square: { aspectRatio: 1 },
	// The whole screen may go black around a web view that is quite opaque.
	onAndroid: { opacity: 0.99 },
});
