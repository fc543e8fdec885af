import { buffer } from 'node:stream/consumers';

/**
 * Has the preview's server keep the files that its site is sent: each gets an address, as on any site.
 *
 * @returns {import('vite').Plugin}
 */
export function uploads() {
	/** @type {Map<string, { type: string, bytes: Buffer }>} */
	const files = new Map();
	return {
		name: 'uploads',
		configureServer({ middlewares }) {
			middlewares.use('/uploads', async (request, response) => {
				const address = request.url?.replace(/\?.*/, '') ?? '';
				if (request.method === 'PUT') {
					const type = request.headers['content-type'] ?? '';
					files.set(address, { type, bytes: await buffer(request) });
					response.end();
					return;
				}
				const file = files.get(address);
				response.statusCode = file ? 200 : 404;
				response.setHeader('Content-Type', file?.type ?? 'text/plain');
				// Nothing that was sent runs as a page of the preview.
				response.setHeader('Content-Security-Policy', 'sandbox');
				response.setHeader('X-Content-Type-Options', 'nosniff');
				response.end(file?.bytes);
			});
		},
	};
}
