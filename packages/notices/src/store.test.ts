import { createRegistry } from '@veltrane/data';
import { beforeEach, expect, it } from 'vitest';

import { store } from './store';

let registry: ReturnType<typeof createRegistry>;
const notices = (context?: string) => registry.select(store).getNotices(context);
const ids = (context?: string) => notices(context).map(({ id }) => id);

beforeEach(() => {
	registry = createRegistry([store]);
});

it('fills in what a notice does not say, and numbers notices across contexts', () => {
	const { createNotice, createErrorNotice } = registry.dispatch(store);
	createNotice(undefined, 12);
	expect(notices()).toEqual([
		{
			id: 'global1',
			status: 'info',
			content: '12',
			spokenMessage: '12',
			isDismissible: true,
			actions: [],
			type: 'default',
			icon: null,
			explicitDismiss: false,
		},
	]);
	createErrorNotice('a', { id: 'own', speak: false, isDismissible: false });
	createErrorNotice('b', { context: 'sheet' });
	expect(notices()[1]).toMatchObject({ id: 'own', spokenMessage: null, isDismissible: false });
	expect(ids('sheet')).toEqual(['sheet2']);
});

it('replaces a notice of the same id, which moves to the end', () => {
	const { createSuccessNotice, createWarningNotice } = registry.dispatch(store);
	createSuccessNotice('saved', { id: 'a' });
	createSuccessNotice('other', { id: 'b' });
	createWarningNotice('saved again', { id: 'a' });
	expect(notices().map(({ id, content }) => `${id} ${content}`)).toEqual([
		'b other',
		'a saved again',
	]);
	expect(notices()[1]!.status).toBe('warning');
});

it('removes one, several or all of a type, in one context alone', () => {
	const { createInfoNotice, removeNotice, removeNotices, removeAllNotices } =
		registry.dispatch(store);
	for (const context of ['global', 'sheet']) {
		for (const id of ['a', 'b', 'c', 'd']) createInfoNotice(id, { id, context });
		createInfoNotice('e', { id: 'snack', type: 'snackbar', context });
	}
	removeNotice('a');
	removeNotices(['b', 'c', 'missing']);
	expect(ids()).toEqual(['d', 'snack']);
	removeAllNotices();
	expect(ids()).toEqual(['snack']);
	removeAllNotices('snackbar', 'sheet');
	expect(ids('sheet')).toEqual(['a', 'b', 'c', 'd']);
	expect(ids()).toEqual(['snack']);
});

it('gives one and the same empty list for contexts without notices', () => {
	expect(notices('x')).toBe(notices('y'));
	expect(notices('x')).toEqual([]);
});
