import { paragraphs } from '@veltrane/blocks/testing/markup';
import { installHost } from '@veltrane/host';
import { AppRegistry } from 'react-native';
import { afterEach, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import '..';

const provideToNative_Html = vi.fn();
const editorDidMount = vi.fn();
const answered: Record<string | symbol, unknown> = { provideToNative_Html, editorDidMount };
const { emit } = installHost(
	new Proxy({}, { get: (_, name) => answered[name] ?? (() => new Promise(() => {})) }),
);

const unmounts: (() => void)[] = [];
afterEach(() => {
	unmounts.splice(0).forEach((unmount) => unmount());
	vi.restoreAllMocks();
});

/** Mounts an editor in HTML mode with a post of one paragraph, without unmounting earlier editors. */
async function mount(text: string) {
	vi.spyOn(console, 'log').mockReturnValue(undefined);
	const rootTag = document.body.appendChild(document.createElement('div'));
	rootTag.style.cssText = 'position:fixed;inset:0;display:flex';
	const initialProps = { initialData: paragraphs(text), initialHtmlModeEnabled: true };
	editorDidMount.mockClear();
	const root = AppRegistry.runApplication('tessaro', { initialProps, rootTag: rootTag as never });
	await expect.poll(() => editorDidMount).toHaveBeenCalledOnce();
	unmounts.push(() => {
		(root as unknown as { unmount(): void }).unmount();
		rootTag.remove();
	});
}

const content = page.getByLabelText('html-view-content');

/** Requests the post's HTML once and returns the answers of all mounted editors. */
function requestHtml(): string[] {
	provideToNative_Html.mockClear();
	emit('requestGetHtml');
	return provideToNative_Html.mock.calls.map(([html]) => html);
}

async function leaveHtmlMode() {
	emit('toggleHTMLMode');
	await expect.element(page.getByTestId('post-title')).toBeVisible();
}

it('lets only the latest of two mounted posts write and answer', async () => {
	await mount('First');
	await userEvent.fill(content, paragraphs('Typed into the first'));
	await mount('Second');
	expect(requestHtml()).toEqual([paragraphs('Second')]);
	unmounts.shift()!();
	expect(requestHtml()).toEqual([paragraphs('Second')]);
	await leaveHtmlMode();
	expect(requestHtml()).toEqual([paragraphs('Second')]);
});

it.each([
	['onContentUpdate', { content: 'Two\n\nThree' }, ['Typed', 'Two', 'Three']],
	['onContentUpdate', { content: 'Two' }, ['Typed', 'Two']],
	['updateHtml', { html: paragraphs('New') }, ['New']],
] as const)('carries out "%s" while HTML is being typed', async (name, payload, texts) => {
	const expected = [paragraphs(...texts)];
	await mount('One');
	await userEvent.fill(content, paragraphs('Typed'));
	emit(name, payload as never);
	expect(requestHtml()).toEqual(expected);
	await leaveHtmlMode();
	expect(requestHtml()).toEqual(expected);
});

it('refuses events that lack their field, each in one line', async () => {
	await mount('One');
	await leaveHtmlMode();
	const warn = vi.spyOn(console, 'warn').mockReturnValue(undefined);
	const events = [
		['updateHtml', {}],
		['updateHtml', undefined],
		['setTitle', { title: null }],
		['onContentUpdate', { content: 7 }],
		['mediaAppend', { mediaType: 'image', mediaId: 1 }],
		['replaceBlock', { clientId: 'a' }],
		['showNotice', {}],
		['updateEditorSettings', null],
		['updateCapabilities', undefined],
	] as const;
	for (const [name, payload] of events) emit(name, payload as never);
	expect(warn).toHaveBeenCalledTimes(events.length);
	requestHtml();
	expect(provideToNative_Html.mock.lastCall?.slice(0, 3)).toEqual([
		paragraphs('One'),
		'Welcome to Tessaro!',
		false,
	]);
});
