import { createBody } from '@veltrane/html';
import { getAuthority, isURL } from '@veltrane/url';

/** The host in short, for the title of its page; empty for what is no address. */
export function getShortHost(url: string): string {
	const host = isURL(url) ? (getAuthority(url) ?? '').replace(/^.*@/, '') : '';
	const labels = host.split('.');
	return labels
		.slice(-2)
		.slice(0, labels.length - 1)
		.join('.');
}

/** Nothing for addresses that readers could take for those of different sites. */
const getSite = (url: string): string | undefined =>
	/^https?:\/\/(?:www\.)?([\w-]+(?:\.[\w-]+)+)(?=[:/?#]|$)/i.exec(url)?.[1]!.toLowerCase();

/**
 * In whose name a page may run: it gets the rights that the phone has at that address. A provider is believed if it
 * is the site of the embedded address, or known to have addresses that look like it.
 */
export function getBaseAddress(
	url: string,
	providerUrl = '',
	patterns: readonly RegExp[] = [],
): string | undefined {
	const [site, provider] = [getSite(url), getSite(providerUrl)];
	const isOwn = `.${site}`.endsWith(`.${provider}`);
	const isKnown = patterns.some((pattern) => pattern.test(`https://${provider}/a`));
	return site && provider && (isOwn || isKnown) ? providerUrl : undefined;
}

/** Sites of the platform send a hidden frame, and a quotation that stands in for it until it has loaded. */
export function revealFrame(html: string): string {
	const body = createBody(html);
	body.querySelector('iframe')?.removeAttribute('style');
	const quotation = body.querySelector('blockquote');
	if (quotation) {
		quotation.innerHTML = '';
	}
	return body.innerHTML;
}

/** Runs in the page. Only a frame that the page gave a secret is believed, and only with that secret. */
export const FOLLOW_FRAME_HEIGHT = `(function () {
	if (!document.body || !window.parent) return;

	window.addEventListener('message', function (event) {
		var data = event.data || {};
		var height = typeof data.value === 'string' ? Number(data.value) : data.value;
		if (!data.secret || data.message !== 'height' || !Number.isFinite(height) || height <= 0) return;

		var frames = Array.from(document.querySelectorAll('iframe')).filter(function (frame) {
			return frame.getAttribute('data-secret') === data.secret;
		});
		if (!frames.some(function (frame) { return frame.contentWindow === event.source; })) return;

		frames.forEach(function (frame) {
			if (Number(frame.height) !== height) frame.height = height;
		});
		window.ReactNativeWebView.postMessage(JSON.stringify({ action: 'resize', height: height }));
	});
})();`;
