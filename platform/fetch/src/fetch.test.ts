import { expect, test } from 'vitest';

import { apiFetch, setFetchHandler } from './index';

test('requests go to the latest handler, and are refused while there is none', async () => {
	await expect(apiFetch({ path: '/a' })).rejects.toThrow('No fetch handler');
	setFetchHandler(async () => 'first');
	setFetchHandler(async (options) => options);
	await expect(apiFetch({ path: '/a', method: 'POST', data: { b: 1 } })).resolves.toEqual({
		path: '/a',
		method: 'POST',
		data: { b: 1 },
	});
});
