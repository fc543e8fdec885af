import Clipboard from '@react-native-clipboard/clipboard';
import { createRegistry, createStore } from '@veltrane/data';
import { RegistryProvider } from '@veltrane/data/react';
import { useLayoutEffect, useState } from 'react';
import { beforeEach, expect, it, vi } from 'vitest';
import { page as browser, userEvent } from 'vitest/browser';

import { Provider as SlotFillProvider } from '../../composition/slot-fill';
import { draw, settled } from '../../testing';
import { LinkSettingsNavigation } from './index';
import type { LinkAttributes, LinkSettingsNavigationProps } from './index';

interface Post {
	title: string;
	url: string;
	type: string;
}
const search =
	vi.fn<(query: string, options: { page: number }) => Promise<readonly Post[] | undefined>>();
const posts = (count: number, page = 1) =>
	Array.from({ length: count }, (_, index) => ({
		title: `Post ${page}.${index + 1}`,
		url: `https://tessaro.test/${page}/${index + 1}`,
		type: 'post',
	}));

const settings = { __experimentalFetchLinkSuggestions: search };
const blockEditor = createStore('core/block-editor', {
	reducer: (state = {}) => state,
	selectors: { getSettings: () => settings },
});

const setAttributes = vi.fn<(attributes: LinkAttributes) => void>();
let close: () => void;

const options: LinkSettingsNavigationProps['options'] = {
	url: { label: 'URL' },
	openInNewTab: { label: 'Open in new tab' },
	linkRel: { label: 'Link Rel' },
};

/** The settings of a block's link, which are open at first. */
function Settings({
	attributes = {},
	...props
}: Partial<LinkSettingsNavigationProps> & { attributes?: LinkAttributes }) {
	const [link, setLink] = useState(attributes);
	const [isVisible, setIsVisible] = useState(true);
	setAttributes.mockImplementation((changes) => setLink((current) => ({ ...current, ...changes })));
	useLayoutEffect(() => {
		close = () => setIsVisible(false);
	}, []);
	return (
		<LinkSettingsNavigation
			{...link}
			isVisible={isVisible}
			onClose={() => setIsVisible(false)}
			setAttributes={setAttributes}
			withBottomSheet
			options={options}
			{...props}
		/>
	);
}

const show = (props: Parameters<typeof Settings>[0]) =>
	draw(
		<RegistryProvider value={createRegistry([blockEditor])}>
			<SlotFillProvider>
				<Settings {...props} />
			</SlotFillProvider>
		</RegistryProvider>,
	);

const copied = vi.spyOn(Clipboard, 'getString');
const query = () => browser.getByPlaceholder('Search or type URL');
const row = (text: string) => browser.getByText(text, { exact: true });
const loading = () => browser.getByTestId('link-picker-loading');
const sheet = () => browser.getByTestId('link-settings-navigation');
const wait = (time: number) => new Promise((resolve) => setTimeout(resolve, time));

beforeEach(() => {
	setAttributes.mockReset();
	search.mockReset().mockResolvedValue([]);
	copied.mockReset().mockResolvedValue('');
});

async function openPicker(url?: string) {
	await show({ hasPicker: true, attributes: { url } });
	// Without an address, the sheet opens the picker by itself.
	if (url) await userEvent.click(row('Link to'));
	await expect.element(query()).toBeVisible();
}

it('writes nothing when the settings are closed as they were opened', async () => {
	await show({ attributes: { url: 'me@example.com' } });
	await expect.element(sheet()).toBeVisible();
	close();
	await expect.poll(() => sheet().elements()).toHaveLength(0);
	await show({ hasPicker: true });
	close();
	await expect.poll(() => sheet().elements()).toHaveLength(0);
	expect(setAttributes).not.toHaveBeenCalled();
});

it('commits what was typed when the sheet closes, and once', async () => {
	await show({ attributes: { url: 'gallery/one.html', label: 'Home' } });
	await userEvent.click(row('Link Rel'));
	await userEvent.keyboard('nofollow');
	expect(setAttributes).not.toHaveBeenCalled();
	await userEvent.keyboard('{Enter}');
	await expect.poll(() => sheet().elements()).toHaveLength(0);
	expect(setAttributes.mock.calls).toEqual([
		[{ url: 'gallery/one.html', label: 'Home', rel: 'nofollow' }],
	]);
});

it('opens in a new tab with a relation that protects, and takes back only that', async () => {
	await show({ attributes: { url: 'https://tessaro.test' } });
	const toggle = () => userEvent.click(row('Open in new tab'));
	await toggle();
	expect(setAttributes).toHaveBeenLastCalledWith({
		linkTarget: '_blank',
		rel: 'noreferrer noopener',
	});
	await toggle();
	expect(setAttributes).toHaveBeenLastCalledWith({ linkTarget: undefined, rel: undefined });
	await userEvent.click(row('URL'));
	await userEvent.clear(browser.getByRole('textbox').first());
	await expect.poll(() => row('Open in new tab').elements()).toHaveLength(0);
});

it.each([
	['https://copied.test', [[{ url: 'https://copied.test' }]]],
	['some text', []],
])('takes over %j from the clipboard: %o', async (text, expected) => {
	copied.mockResolvedValue(text);
	await show({ options: { url: { autoFill: true } } });
	await wait(50);
	expect(setAttributes.mock.calls).toEqual(expected);
});

it.each([
	['https://copied.test', 'https://copied.test'],
	['https://new.test', 'https://new.test'],
	['/more', 'https://copied.test/more'],
])('takes %j, pasted behind an address from the clipboard, as %s', async (pasted, expected) => {
	copied.mockResolvedValue('https://copied.test');
	await show({ options: { url: { autoFill: true, autoFocus: true } } });
	const field = browser.getByRole('textbox').first();
	await expect.element(field).toHaveValue('https://copied.test');
	await userEvent.fill(field, `https://copied.test${pasted}`);
	await expect.element(field).toHaveValue(expected);
});

it('keeps an address behind which another one is typed', async () => {
	const url = 'https://archive.test/';
	await show({ attributes: { url }, options: { url: { autoFocus: true } } });
	const field = browser.getByRole('textbox').first();
	await userEvent.type(field, 'https://old.test');
	await expect.element(field).toHaveValue(`${url}https://old.test`);
});

it('finds content page by page, and picks one', async () => {
	let answer!: (found: Post[]) => void;
	search.mockImplementation(() => new Promise((resolve) => (answer = resolve)));
	await openPicker();
	await userEvent.fill(query(), 'p');
	await wait(600);
	expect(search).not.toHaveBeenCalled();
	expect(loading().elements()).toHaveLength(0);

	await userEvent.fill(query(), 'po');
	await expect
		.poll(() => search.mock.calls)
		.toEqual([['po', { page: 1, type: 'post', perPage: 20 }]]);
	await expect.element(row('http://po')).toBeVisible();
	answer(posts(20));
	await expect.element(row('Post 1.20')).toBeInTheDocument();
	row('Post 1.20').element().scrollIntoView();
	await expect.poll(() => search.mock.lastCall?.[1].page).toBe(2);
	answer(posts(3, 2));
	await expect.element(row('Post 2.3')).toBeInTheDocument();
	await expect.poll(() => loading().elements()).toHaveLength(0);
	await expect.element(row('Post 1.1')).toBeInTheDocument();

	await userEvent.click(row('Post 2.3'));
	await expect
		.poll(() => setAttributes.mock.calls)
		.toEqual([[{ url: 'https://tessaro.test/2/3' }]]);
	await expect.element(row('Open in new tab')).toBeVisible();
});

it.each([
	['', 'new.test', [[{ url: 'http://new.test' }]]],
	['https://old.test', 'new.test', [[{ url: 'http://new.test' }]]],
	['', 'v1.2', []],
	['', 'new.test{Escape}', []],
])(
	'with the address %j, a click beside the picker takes over %j: %o',
	async (url, text, expected) => {
		await browser.viewport(1000, 800);
		await show({ hasPicker: true, attributes: { url } });
		if (url) await userEvent.click(row('Link to'));
		await userEvent.clear(query());
		await userEvent.keyboard(text);
		await settled();
		await userEvent.click(sheet(), { position: { x: 5, y: 300 } });
		await expect.poll(() => sheet().elements()).toHaveLength(0);
		expect(setAttributes.mock.calls).toEqual(expected);
	},
);

it.each([
	['about', 'https://tessaro.test/about'],
	['bread', 'http://bread'],
	['about.test', 'http://about.test'],
])('links to what is meant by %j and Enter: %s', async (text, url) => {
	search.mockResolvedValue([
		{ title: 'All about bread', url: 'https://tessaro.test/bread', type: 'post' },
		{ title: 'About', url: 'https://tessaro.test/about', type: 'page' },
		{ title: 'about.test', url: 'https://tessaro.test/test', type: 'post' },
	]);
	await openPicker();
	await userEvent.fill(query(), text);
	await expect.element(row('About')).toBeVisible();
	// A phone's keyboard writes a space behind a word that it completes.
	await userEvent.keyboard(' {Enter}');
	await expect.poll(() => setAttributes.mock.calls).toEqual([[{ url }]]);
});

it('drops an answer that came too late, and goes on after a search that failed', async () => {
	const answers = new Map<string, (found: Post[]) => void>();
	search.mockImplementation((text) =>
		text === 'offline'
			? Promise.reject(new Error('no connection'))
			: new Promise((resolve) => answers.set(text, resolve)),
	);
	await openPicker();
	await userEvent.fill(query(), 'slow');
	await expect.poll(() => answers.has('slow')).toBe(true);
	await userEvent.fill(query(), 'offline');
	answers.get('slow')!(posts(2));
	await expect.poll(() => search.mock.lastCall?.[0]).toBe('offline');
	await wait(50);
	expect(row('Post 1.1').elements()).toHaveLength(0);
	await expect.element(row('http://offline')).toBeVisible();

	await userEvent.fill(query(), 'again');
	await expect.poll(() => answers.has('again')).toBe(true);
	answers.get('again')!(posts(1));
	await expect.element(row('Post 1.1')).toBeVisible();
});

it('offers the copied address until the field is cleared', async () => {
	copied.mockResolvedValue('https://copied.test');
	await openPicker('https://tessaro.test');
	await expect.element(row('From clipboard')).toBeVisible();
	await userEvent.fill(query(), 'https://copied.test');
	await expect.poll(() => row('From clipboard').elements()).toHaveLength(0);
	await userEvent.fill(query(), 'x');
	await userEvent.click(browser.getByLabelText('Clear search'));
	await wait(50);
	expect(row('From clipboard').elements()).toHaveLength(0);
	await userEvent.click(browser.getByLabelText('Apply'));
	await expect.poll(() => setAttributes.mock.calls).toEqual([[{ url: '' }]]);
});
