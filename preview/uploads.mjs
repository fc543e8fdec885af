import { buffer } from 'node:stream/consumers';

/**
 * A plug-in that makes the preview's server store uploaded files, so that each gets an address, as on a real
 * site.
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
				// An uploaded file must not run scripts as a page of the preview.
				response.setHeader('Content-Security-Policy', 'sandbox');
				response.setHeader('X-Content-Type-Options', 'nosniff');
				response.end(file?.bytes);
			});
		},
	};
}
