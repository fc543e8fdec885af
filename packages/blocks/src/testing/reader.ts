// Runs in Node. The browser tests call it as `commands.readPages`.
import type { Browser } from 'playwright-core';

/** What a page did while it was read. */
export interface Reading {
	/**
	 * The titles of the articles in which something called `ran()`, or would after the right event. An empty
	 * string stands for calls from outside any article.
	 */
	ran: string[];
	/** The addresses that the page requested from other sites, except for links that were followed. */
	asked: string[];
	/** The addresses of the page's pictures. */
	pictures: string[];
	/** The markup of the last element in the page's body. */
	end: string;
}

declare module 'vitest/browser' {
	interface BrowserCommands {
		readPages: (pages: string[]) => Promise<Reading[]>;
	}
}

type Hear = (frame: Element | null, article: Element | null) => void;

/**
 * Runs in every frame before anything else, and reports each call of `ran()` to the page that contains all
 * frames.
 */
function listen(): void {
	const { closest } = Element.prototype;
	const ran = () => {
		let page: Window = window;
		while (page.parent !== top) page = page.parent;
		const source = window.event?.target ?? document.currentScript;
		const article = source instanceof Element ? closest.call(source, 'article') : null;
		(top as Window & { hear?: Hear }).hear?.(page.frameElement, article);
	};
	Object.defineProperty(window, 'ran', { value: ran });
}

/**
 * Shows the pages beside each other and does what readers do: scrolls, and taps on everything. An element's
 * name may hide a property of its document, so all properties are read from prototypes.
 */
async function use(pages: string[]): Promise<(Omit<Reading, 'asked'> & { links: string[] })[]> {
	const heard = new Map<Element | null, Set<string>>();
	const titleOf = (article: Element | null) =>
		article ? Element.prototype.getAttribute.call(article, 'title')! : '';
	const hear: Hear = (frame, article) => heard.get(frame)?.add(titleOf(article));
	Object.assign(window, { hear });

	function read(frame: HTMLIFrameElement) {
		const page = frame.contentWindow as Window & typeof globalThis;
		const { closest, getAttribute, getAttributeNames } = page.Element.prototype;
		const { querySelector, querySelectorAll } = page.Document.prototype;
		const elements = Array.from(querySelectorAll.call(page.document, '*'));
		const end = querySelector.call(page.document, 'body > :last-child')?.outerHTML ?? '';
		const links: string[] = [];
		const pictures: string[] = [];
		for (const element of elements) {
			const { localName } = element;
			let runs = /^script$/i.test(localName);
			for (const name of getAttributeNames.call(element)) {
				const value = getAttribute.call(element, name)!;
				const isAddress = /^(?:action|data|formaction|href|src|srcset|xlink:href)$/.test(name);
				const addresses = (name === 'srcset' ? value.split(/[\s,]+/) : [value]).flatMap((address) =>
					isAddress ? (URL.parse(address, document.baseURI) ?? []) : [],
				);
				runs ||= name.startsWith('on') || addresses[0]?.protocol === 'javascript:';
				if (/^a(?:rea)?$/.test(localName)) links.push(...addresses.map(String));
				if (localName === 'img') pictures.push(...addresses.map(String));
			}
			if (runs) hear(frame, closest.call(element, 'article'));
		}
		const followed = new Set<string>();
		page.addEventListener('click', (event) => {
			const link = closest.call(event.target as Element, 'a, area');
			if (!link) return;
			// The pages have thousands of identical links, and following a link takes a while. So only the
			// first of identical links is followed.
			const { outerHTML } = link.cloneNode() as Element;
			if (followed.has(outerHTML)) event.preventDefault();
			followed.add(outerHTML);
		});
		page.scrollTo(0, 1e6);
		for (const element of elements) {
			const click = new page.MouseEvent('click', { bubbles: true, cancelable: true });
			page.EventTarget.prototype.dispatchEvent.call(element, click);
		}
		return { links, pictures, end };
	}

	const readings = await Promise.all(
		pages.map(async (html, index) => {
			const frame = document.createElement('iframe');
			heard.set(frame, new Set());
			frame.name = `${index}`;
			// The page may do everything but navigate the window around its frame or open another window, as
			// the test couldn't observe that.
			frame.setAttribute('sandbox', 'allow-forms allow-same-origin allow-scripts');
			frame.srcdoc = html;
			document.body.append(frame);
			await new Promise((done) => frame.addEventListener('load', done, { once: true }));
			return { frame, reading: read(frame) };
		}),
	);
	// When this request fails, the pages have sent all requests that they send by themselves, including those
	// from their styles.
	await new Promise(requestAnimationFrame);
	await fetch('/last').catch(() => {});
	return readings.map(({ frame, reading }) => ({ ...reading, ran: [...heard.get(frame)!] }));
}

const SITE = 'https://site.test/';

/**
 * Loads the pages in a browser, each as a document of its own, and uses them as a reader would. Requests to
 * other sites are noted, but never sent.
 */
export async function readPages(browser: Browser, pages: string[]): Promise<Reading[]> {
	const context = await browser.newContext();
	const asked = pages.map((): string[] => []);
	await context.addInitScript(listen);
	await context.route('**/*', (route, request) => {
		const url = request.url();
		if (url === SITE) {
			return route.fulfill({ contentType: 'text/html', body: '<!doctype html><body>' });
		}
		if (!url.startsWith(SITE)) {
			let frame = request.frame();
			for (let at = frame; at.parentFrame(); at = at.parentFrame()!) frame = at;
			asked[Number(frame.name())]?.push(url);
		}
		// With status 204, the page stays where it is when a link is followed.
		return request.isNavigationRequest() ? route.fulfill({ status: 204 }) : route.abort();
	});
	const page = await context.newPage();
	await page.goto(SITE);
	const readings = await page.evaluate(use, pages);
	await context.close();
	return readings.map(({ links, ...reading }, index) => ({
		...reading,
		asked: asked[index]!.filter((url) => !links.includes(url)),
	}));
}
