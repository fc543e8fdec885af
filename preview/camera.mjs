/** What the scripts share that take pictures of the preview. */
import { fileURLToPath } from 'node:url';
import { createServer } from 'vite';

/**
 * The preview that runs on the chosen port, or one of its own for the pictures.
 *
 * @param {string} [port]
 */
export async function findServer(port) {
	if (port) {
		const url = `http://localhost:${port}/`;
		const answers = await fetch(url).then(
			(answer) => answer.ok,
			() => false,
		);
		if (answers) return { url, close: async () => {} };
	}
	const server = await createServer({
		configFile: fileURLToPath(new URL('../vite.config.ts', import.meta.url)),
		// The page must not reload in the middle because somebody saves a file.
		server: { port: Number(port ?? 0), open: false, hmr: false, watch: null },
		logLevel: 'error',
	});
	await server.listen();
	return { url: `http://localhost:${server.config.server.port}/`, close: () => server.close() };
}

/** A busy machine builds the page slowly; and a frame that is out of sight gets no pictures. */
const FIRST_DRAWING = { timeout: 120_000, polling: 100 };

/** In a frame: whether one sees anything of the preview yet. Pages of other sites count as drawn. */
function isDrawn() {
	const root = document.getElementById('root');
	return !root || root.innerText.trim() !== '' || root.querySelector('svg, img, iframe') !== null;
}

/** In a frame: waits until nothing in it has changed for some pictures. */
async function rest() {
	const CALM_FRAMES = 15;
	const LONGEST = 10_000;
	const start = performance.now();
	let calm = 0;
	const observer = new MutationObserver(() => (calm = 0));
	observer.observe(document, { subtree: true, childList: true, attributes: true });
	// What moves for ever is taken as it is.
	while (calm < CALM_FRAMES && performance.now() - start < LONGEST) {
		// A page of another site gets no pictures while it is out of sight.
		await new Promise((next) => {
			requestAnimationFrame(next);
			setTimeout(next, 250);
		});
		calm++;
	}
	observer.disconnect();
}

/**
 * Both schemes of a page and the editor in its device are frames, which are there once the page is drawn.
 *
 * @param {import('playwright-core').Page} page
 */
export async function waitUntilDrawn(page) {
	/** @param {import('playwright-core').Frame} frame */
	async function wait(frame) {
		await frame.waitForFunction(isDrawn, undefined, FIRST_DRAWING);
		await frame.evaluate(rest);
	}
	await wait(page.mainFrame());
	await Promise.all(
		page
			.mainFrame()
			.childFrames()
			.map((frame) =>
				wait(frame).catch((error) => {
					// The editor draws some frames anew.
					if (!frame.isDetached()) throw error;
				}),
			),
	);
}
