/** Helpers of the scripts that take pictures of the preview. */
import { fileURLToPath } from 'node:url';
import { createServer } from 'vite';

/**
 * Returns the preview server that runs on the given port, or starts one for the pictures.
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
		// Hot reloading is off, because the page must not reload if a file is saved meanwhile.
		server: { port: Number(port ?? 0), open: false, hmr: false, watch: null },
		logLevel: 'error',
	});
	await server.listen();
	return { url: `http://localhost:${server.config.server.port}/`, close: () => server.close() };
}

/**
 * The timeout is long, because a busy machine builds the page slowly. The page is polled by time, because a
 * frame outside the window gets no animation frames.
 */
const FIRST_DRAWING = { timeout: 120_000, polling: 100 };

/**
 * Runs in a frame of the page. Returns whether the preview shows anything yet. Pages of other sites always
 * count as drawn.
 */
function isDrawn() {
	const root = document.getElementById('root');
	return !root || root.innerText.trim() !== '' || root.querySelector('svg, img, iframe') !== null;
}

/** Runs in a frame of the page. Waits until nothing in it has changed for some animation frames. */
async function rest() {
	const CALM_FRAMES = 15;
	const LONGEST = 10_000;
	const start = performance.now();
	let calm = 0;
	const observer = new MutationObserver(() => (calm = 0));
	observer.observe(document, { subtree: true, childList: true, attributes: true });
	// The wait ends after a while, because some animations never end.
	while (calm < CALM_FRAMES && performance.now() - start < LONGEST) {
		// Also waits for a timer, because a page of another site gets no animation frames while it is outside
		// the window.
		await new Promise((next) => {
			requestAnimationFrame(next);
			setTimeout(next, 250);
		});
		calm++;
	}
	observer.disconnect();
}

/**
 * Waits until the page and its frames are drawn. The editor in its device is a frame, and so is each colour
 * scheme of a page of views. Frames exist only once the page itself is drawn.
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
					// The editor may have replaced the frame meanwhile.
					if (!frame.isDetached()) throw error;
				}),
			),
	);
}
