import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { store as coreStore } from '@veltrane/core-data';
import { createRegistry, defaultRegistry } from '@veltrane/data';
import { store as noticesStore } from '@veltrane/notices';
import { store as preferencesStore } from '@veltrane/preferences';
import { RestSite } from '@veltrane/preview/rest-site';
import { expect, onTestFinished, test, vi } from 'vitest';
import { unlock } from '../../lock-unlock';
import { type PrivateDispatch, store } from '../store';
import { followReturns } from './follow-returns';

test.each([
	[
		'where an opened laptop has no connection for a moment',
		(site: RestSite) => {
			const connect = site.refuse(/./, {
				code: 'fetch_error',
				message: 'You are probably offline.',
			});
			window.dispatchEvent(new Event('focus'));
			setTimeout(connect, 50);
		},
	],
	['where the window has stayed in front', () => vi.advanceTimersByTime(60_000)],
])('shows what was written on a phone also %s', async (_where, comeBack) => {
	vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval'] });
	onTestFinished(() => void vi.useRealTimers());
	vi.stubGlobal('window', new EventTarget());
	vi.stubGlobal('document', { visibilityState: 'visible' });
	onTestFinished(() => void vi.unstubAllGlobals());
	const site = new RestSite().connect();
	const registry = createRegistry(
		[coreStore, blockEditorStore, noticesStore, preferencesStore, store],
		defaultRegistry,
	);
	const editor = unlock<PrivateDispatch>(registry.dispatch(store));
	const post = await registry.resolveSelect(coreStore).getEntityRecord('postType', 'post', 101);
	editor.setupEditor(post!);
	onTestFinished(followReturns(editor.refreshPost));

	const raw = '<!-- vt:paragraph -->\n<p>Written on a phone</p>\n<!-- /vt:paragraph -->';
	const written = { content: { raw, rendered: raw }, modified: '2030-01-01T00:00:00' };
	Object.assign(site.find('posts', 101)!, written);
	vi.setSystemTime(Date.now() + 3_600_000);
	comeBack(site);
	await expect.poll(() => registry.select(store).getEditedPostContent()).toBe(raw);
});
