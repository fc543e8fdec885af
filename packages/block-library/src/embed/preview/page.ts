import { createBody } from '@veltrane/html';
import { getAuthority, isURL } from '@veltrane/url';

/**
 * Returns the last two labels of an address's host, for the title of its page. Returns an empty text if this
 * is no address.
 */
export function getShortHost(url: string): string {
	const host = isURL(url) ? (getAuthority(url) ?? '').replace(/^.*@/, '') : '';
	const labels = host.split('.');
	return labels
		.slice(-2)
		.slice(0, labels.length - 1)
		.join('.');
}

/**
 * Returns the host of an address without "www.". Returns undefined for an address that could be read as that
 * of another site.
 */
const getSite = (url: string): string | undefined =>
	/^https?:\/\/(?:www\.)?([\w-]+(?:\.[\w-]+)+)(?=[:/?#]|$)/i.exec(url)?.[1]!.toLowerCase();

/**
 * Returns the address under which the web view loads a provider's markup, or undefined if the provider isn't
 * trusted. The markup gets the rights that the web view has at that address, such as access to its cookies.
 * So the provider must be the site of the embedded address, or match `patterns`, those of the known provider
 * to which the embedded address belongs.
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

/**
 * Shows the frame in the markup of a platform's site. The site sends it hidden, with a quotation that is
 * shown until the frame has loaded.
 */
export function revealFrame(html: string): string {
	const body = createBody(html);
	body.querySelector('iframe')?.removeAttribute('style');
	const quotation = body.querySelector('blockquote');
	if (quotation) {
		quotation.innerHTML = '';
	}
	return body.innerHTML;
}

/**
 * A script that runs in the embedded page, and gives a frame the height that the frame reports. The report
 * counts only if it contains the secret that the page has given to the frame.
 */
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
