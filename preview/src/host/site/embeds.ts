/** Creates a page with a title, which is shown instead of the provider's page. */
function pageSaying(title: string, script = '') {
	const page = `<body style="margin:0;height:100vh;display:grid;place-content:center;text-align:center;font:600 20px system-ui;color:#fff;background:linear-gradient(135deg,#3d405b,#e07a5f)">${title}<script>${script}</script></body>`;
	return `data:text/html,${encodeURIComponent(page)}`;
}

const PICTURE = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 3 2"><path d="M0 0h3v2H0z" fill="#81b29a"/><path d="M0 2l1-1.2.8.8.5-.4.7.8z" fill="#3d405b"/></svg>`;

const SECRET = 'k3y';

/** The answers of the embed proxy, by a part of the address. All other addresses lead to a video. */
const KINDS: Record<string, (title: string, address: string) => object> = {
	'/status/': (title) => ({
		type: 'rich',
		html: `<blockquote style="margin:0;padding:24px;font:16px system-ui;background:#f4f1de">${title}, in a few words.</blockquote>`,
	}),
	'/photos/': () => ({ type: 'photo', url: `data:image/svg+xml,${encodeURIComponent(PICTURE)}` }),
	// A post of another site that runs the same publishing software, embedded by a frame that reports its
	// height.
	'/posts/': (title) => {
		const report = `setInterval(() => parent.postMessage({ message: 'height', value: 160, secret: '${SECRET}' }, '*'), 200)`;
		return {
			type: 'rich',
			html: `<blockquote class="vt-embedded-content">${title}</blockquote><iframe class="vt-embedded-content" style="position:absolute;visibility:hidden" data-secret="${SECRET}" title="${title}" frameborder="0" src="${pageSaying(title, report)}"></iframe>`,
		};
	},
	'/private/': (_title, address) => ({ html: `<a href="${address}">${address}</a>` }),
};

const video = (title: string) => ({
	type: 'video',
	width: 560,
	height: 315,
	html: `<iframe width="560" height="315" title="${title}" frameborder="0" allowfullscreen src="${pageSaying(title)}"></iframe>`,
});

/** Returns the embed proxy's answer for an address, or undefined if there is no preview. */
export function embedPreview(address: string) {
	if (!URL.canParse(address)) return undefined;
	const { hostname, pathname } = new URL(address);
	const isUnknown = hostname.endsWith('tessaro.example') || hostname === 'x.com';
	if (isUnknown || pathname === '/' || pathname.includes('/missing')) return undefined;
	const provider = hostname.replace(/^(www|m)\./, '').split('.')[0]!;
	const name = provider[0]!.toUpperCase() + provider.slice(1);
	const title = `Something from ${name}`;
	const answer = Object.entries(KINDS).find(([word]) => pathname.includes(word))?.[1] ?? video;
	return {
		version: '1.0',
		provider_name: name,
		provider_url: `https://${hostname}`,
		title,
		...answer(title, address),
	};
}
