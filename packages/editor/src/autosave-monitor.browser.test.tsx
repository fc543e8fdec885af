import { defaultRegistry, dispatch } from '@veltrane/data';
import { installHost } from '@veltrane/host';
import { store as noticesStore } from '@veltrane/notices';
import { RestSite } from '@veltrane/preview/rest-site';
import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, onTestFinished, test, vi } from 'vitest';
import { AutosaveMonitor, type AutosaveMonitorProps } from './autosave-monitor';
import { openPost } from './provider/open-post';
import { store } from './store';

Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

const { editPost, savePost, undo } = dispatch(store);
const write = (title: string) => act(() => editPost({ title }));
const pass = (time: number) => act(() => void vi.advanceTimersByTime(time));

function watchPost(props: AutosaveMonitorProps, settings = {}) {
	vi.useFakeTimers();
	const editorDidAutosave = vi.fn();
	installHost({ editorDidAutosave });
	const post = { id: 101, type: 'post', status: 'draft', title: { raw: '' }, content: { raw: '' } };
	openPost(defaultRegistry, { post, settings });
	const root = createRoot(document.createElement('div'));
	act(() => root.render(<AutosaveMonitor {...props} />));
	onTestFinished(() => {
		act(() => root.unmount());
		vi.useRealTimers();
	});
	return editorDidAutosave;
}

test('the host hears of every edit, and of what is taken back', () => {
	const autosave = watchPost({ disableIntervalChecks: true });
	expect(autosave).not.toHaveBeenCalled();
	write('One');
	write('Two');
	act(() => undo());
	expect(autosave).toHaveBeenCalledTimes(3);
});

test('from time to time, what was edited since is saved once', () => {
	const autosave = watchPost({ interval: 2 });
	write('One');
	write('Two');
	pass(1999);
	expect(autosave).not.toHaveBeenCalled();
	pass(4001);
	expect(autosave).toHaveBeenCalledOnce();
	write('Three');
	pass(2000);
	expect(autosave).toHaveBeenCalledTimes(2);
});

function turn(visibilityState: DocumentVisibilityState): void {
	vi.spyOn(document, 'visibilityState', 'get').mockReturnValue(visibilityState);
	onTestFinished(() => void vi.restoreAllMocks());
	act(() => void document.dispatchEvent(new Event('visibilitychange')));
}

test('whoever leaves the page has what was written last saved at once, and only once', () => {
	const autosave = watchPost({ interval: 60 });
	write('Last words');
	turn('visible');
	expect(autosave).not.toHaveBeenCalled();
	turn('hidden');
	expect(autosave).toHaveBeenCalledOnce();
	turn('hidden');
	pass(60_000);
	expect(autosave).toHaveBeenCalledOnce();
});

test('whoever follows the link to a newer autosave still finds it', () => {
	const autosave = watchPost({ interval: 60 }, { autosave: { editLink: '/newer' } });
	write('One');
	turn('hidden');
	expect(autosave).not.toHaveBeenCalled();
	act(() => void dispatch(noticesStore).removeNotice('autosave-exists'));
	turn('hidden');
	expect(autosave).toHaveBeenCalledOnce();
});

test('what the site refused is saved the next time, though nobody has written on', async () => {
	const site = new RestSite().connect();
	const allow = site.refuse(/^(PUT|POST)/);
	const save = vi.fn(() => savePost({ isAutosave: true }));
	watchPost({ interval: 2, autosave: () => void save() });
	const passOne = async () => {
		pass(2000);
		await act(() => save.mock.results.at(-1)!.value as Promise<void>);
	};
	write('Last words');
	await passOne();
	await passOne();
	expect(save).toHaveBeenCalledTimes(2);
	allow();
	await passOne();
	await passOne();
	expect(save).toHaveBeenCalledTimes(3);
	expect(site.find('posts', 101)).toMatchObject({ title: { raw: 'Last words' } });
});

test.each([{ disableIntervalChecks: true }, { interval: 1 }])(
	'saves as it is told to: %o',
	(way) => {
		const save = vi.fn();
		const autosave = watchPost({ ...way, autosave: save });
		write('One');
		pass(1000);
		expect(save).toHaveBeenCalledOnce();
		expect(autosave).not.toHaveBeenCalled();
	},
);
