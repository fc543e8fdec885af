import { once } from 'node:events';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { text } from 'node:stream/consumers';
import { onTestFinished } from 'vitest';

/** A status and a body. Text is sent as it is, anything else as JSON. The body of a redirect is its target. */
export type Reply = [status: number, body?: unknown];

/**
 * Starts a site on the loopback address that answers with these replies in turn. It is closed when the test
 * ends.
 */
export async function startSite(...replies: Reply[]) {
	const requests: { line: string; body: string; nonce?: unknown; type?: string }[] = [];
	const server = createServer((request, response) => {
		const { method, url, headers } = request;
		void text(request).then((body) => {
			const line = `${method} ${url!.replace(/_cacheBuster=\d+/, 'now')}`;
			requests.push({ line, body, nonce: headers['x-vt-nonce'], type: headers['content-type'] });
			const [status, reply = {}] = replies.shift() ?? [200];
			const content = typeof reply === 'string' ? reply : JSON.stringify(reply);
			response.writeHead(status, status === 302 ? { location: content } : {}).end(content);
		});
	});
	await once(server.listen(0, '127.0.0.1'), 'listening');
	const stop = () => {
		server.close().closeAllConnections();
	};
	onTestFinished(stop);
	return { root: `http://127.0.0.1:${(server.address() as AddressInfo).port}/`, requests, stop };
}
