import { expect, onTestFinished } from 'vitest';
import { cdp } from 'vitest/browser';

/** What of the browser's own protocol the tests use. */
interface Protocol {
	send(method: string): Promise<void>;
	on(event: string, listener: (event: { request: { url: string } }) => void): void;
}

/** Gathers the paths that the page asks another site for until the test ends, whatever in it does so. */
export async function gatherRequests(site: string): Promise<ReadonlySet<string>> {
	const protocol = cdp() as unknown as Protocol;
	const paths = new Set<string>();
	const probe = `${site}/first`;
	let isListening = false;
	await protocol.send('Network.enable');
	onTestFinished(() => protocol.send('Network.disable'));
	protocol.on('Network.requestWillBeSent', ({ request: { url } }) => {
		const { origin, pathname } = new URL(url);
		if (url === probe) isListening = true;
		else if (origin === site) paths.add(pathname);
	});
	// The browser begins to tell a moment later.
	await expect
		.poll(() => {
			fetch(probe).catch(() => {});
			return isListening;
		})
		.toBe(true);
	return paths;
}
