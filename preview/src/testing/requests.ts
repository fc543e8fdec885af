import { expect, onTestFinished } from 'vitest';
import { cdp } from 'vitest/browser';

/** The part of the browser's DevTools protocol that this module uses. */
interface Protocol {
	send(method: string): Promise<void>;
	on(event: string, listener: (event: { request: { url: string } }) => void): void;
}

/** Collects the paths that anything in the page requests from another site, until the test ends. */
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
	// The browser reports requests only after a delay, so this waits for the first report.
	await expect
		.poll(() => {
			fetch(probe).catch(() => {});
			return isListening;
		})
		.toBe(true);
	return paths;
}
