import { useImperativeHandle, useInsertionEffect, useLayoutEffect, useRef, type Ref } from 'react';
import { StyleSheet, View } from 'react-native';
import type { WebViewProps } from 'react-native-webview';

/**
 * A script that runs in the page before its own scripts, and provides what a phone's web view offers every
 * page.
 */
const PRELUDE = `
window.ReactNativeWebView = { postMessage: (data) => parent.postMessage({ kind: 'message', data: String(data) }, '*') };
addEventListener('message', (event) => { if (event.source === parent && event.data?.run) (0, eval)(event.data.run); });
addEventListener('pointerdown', (event) => { if (event.isTrusted) parent.postMessage({ kind: 'touch' }, '*'); }, true);
addEventListener('click', (event) => {
	const link = event.target.closest?.('a[href]');
	if (!link || link.getAttribute('href').startsWith('#')) return;
	event.preventDefault();
	parent.postMessage({ kind: link.target === '_blank' ? 'open' : 'navigate', url: link.href }, '*');
});
window.open = (url) => { parent.postMessage({ kind: 'open', url: new URL(url, document.baseURI).href }, '*'); return null; };`;

const inScript = (code: string) => `<script>${code.replaceAll('</', '<\\/')}</script>`;

function pageOf({
	source,
	injectedJavaScriptBeforeContentLoaded = '',
}: WebViewProps): string | undefined {
	if (!source || !('html' in source)) return undefined;
	const base = source.baseUrl ? `<base href="${source.baseUrl.replaceAll('"', '&quot;')}">` : '';
	const head = base + inScript(PRELUDE + injectedJavaScriptBeforeContentLoaded);
	const doctype = /^\s*<!doctype[^>]*>/i.exec(source.html)?.[0] ?? '';
	return doctype + head + source.html.slice(doctype.length);
}

type Frame = { injectJavaScript: (code: string) => void; reload: () => void };

/**
 * Replaces `react-native-webview` by a sandboxed frame that supports HTML with scripts, messages and
 * navigation requests.
 */
export function WebView({ ref, ...props }: WebViewProps & { ref?: Ref<Frame> }) {
	const frame = useRef<HTMLIFrameElement>(null);
	const latest = useRef(props);
	useInsertionEffect(() => {
		latest.current = props;
	});
	const page = pageOf(props);
	const uri = props.source && 'uri' in props.source ? props.source.uri : undefined;

	const run = (code: string) => frame.current?.contentWindow?.postMessage({ run: code }, '*');

	useImperativeHandle(ref, () => ({
		injectJavaScript: run,
		reload() {
			const view = frame.current;
			if (view && page !== undefined) view.srcdoc = page;
			else if (view && uri !== undefined) view.src = uri;
		},
	}));

	// Safari loads a short page at once. An ordinary effect would listen too late for its first messages.
	useLayoutEffect(() => {
		const listen = ({ source, data }: MessageEvent) => {
			if (!frame.current || source !== frame.current.contentWindow) return;
			const { onMessage, onOpenWindow, onShouldStartLoadWithRequest } = latest.current;
			if (data.kind === 'touch') latest.current.onTouchStart?.({} as never);
			if (data.kind === 'message') onMessage?.({ nativeEvent: { data: data.data } } as never);
			if (data.kind === 'open' && onOpenWindow) {
				onOpenWindow({ nativeEvent: { targetUrl: data.url } } as never);
				return;
			}
			if (data.kind !== 'navigate' && data.kind !== 'open') return;
			const request = { url: data.url, navigationType: 'click', isTopFrame: true };
			if (onShouldStartLoadWithRequest?.(request as never) ?? true) frame.current.src = data.url;
		};
		window.addEventListener('message', listen);
		return () => window.removeEventListener('message', listen);
	}, []);

	return (
		<View style={[styles.container, props.containerStyle]} testID={props.testID}>
			<View style={[styles.container, styles.page, props.style]}>
				<iframe
					// The key creates a new frame for each page. A frame whose page is replaced while it
					// loads may never be drawn.
					key={page}
					ref={frame}
					title={props.accessibilityLabel ?? /<title>([^<]+)/.exec(page ?? '')?.[1] ?? 'Web page'}
					tabIndex={props.tabIndex}
					sandbox="allow-scripts allow-popups allow-forms allow-presentation"
					allow="autoplay; fullscreen"
					srcDoc={page}
					src={page === undefined ? uri : undefined}
					style={{ border: 0, width: '100%', height: '100%' }}
					onLoad={() => {
						const { injectedJavaScript, onLoad, onLoadEnd } = latest.current;
						if (injectedJavaScript) run(injectedJavaScript);
						onLoad?.({ nativeEvent: {} } as never);
						onLoadEnd?.({ nativeEvent: {} } as never);
					}}
				/>
			</View>
		</View>
	);
}

const styles = StyleSheet.create({
	container: { flex: 1, overflow: 'hidden' },
	page: { backgroundColor: '#fff' },
});

export default WebView;
