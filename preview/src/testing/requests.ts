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
	await protocol.send('Network.enable');
	onTestFinished(() => protocol.send('Network.disable'));
	protocol.on('Network.requestWillBeSent', ({ request }) => {
		const { origin, pathname } = new URL(request.url);
		if (origin === site) paths.add(pathname);
	});
	fetch(`${site}/first`).catch(() => {});
	await expect.poll(() => paths.delete('/first')).toBe(true);
	return paths;
}
