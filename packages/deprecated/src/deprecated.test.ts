import { addAction, removeAllActions } from '@veltrane/hooks';
import { expect, it } from 'vitest';
import { deprecated, type DeprecationOptions } from './index';

it.each<[string, DeprecationOptions | undefined, string]>([
	['Plain', undefined, 'Plain is deprecated.'],
	['Since', { since: '6.2' }, 'Since is deprecated since version 6.2.'],
	[
		'X',
		{ version: '7.0', plugin: 'P' },
		'X is deprecated and will be removed from P in version 7.0.',
	],
	['X', { plugin: 'P', hint: '' }, 'X is deprecated.'],
	[
		'All',
		{ since: '1', version: '2', alternative: 'B', link: 'l', hint: 'h' },
		'All is deprecated since version 1 and will be removed in version 2. Please use B instead. See: l Note: h',
	],
])('reports %s with %o once', (feature, options, message) => {
	const heard: unknown[][] = [];
	removeAllActions('deprecated');
	addAction('deprecated', 'test', (...args) => heard.push(args));
	deprecated(feature, options);
	deprecated(feature, options);
	expect(heard).toEqual([[feature, options ?? {}, message]]);
});
