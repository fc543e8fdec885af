import { setAnnouncer } from '@veltrane/a11y';
import { create } from '@veltrane/rich-text';
import type { RichTextValue } from '@veltrane/rich-text';
import { useLayoutEffect, useMemo, useRef, useState } from 'react';
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { page as browser, userEvent } from 'vitest/browser';

import { useAutocompleteProps } from '../../browser/autocomplete/use-autocomplete-props';
import { Provider as SlotFillProvider } from '../../composition/slot-fill';
import { draw, page } from '../../testing';
import { __unstableAutocompletionItemsSlot as Slot, Autocomplete } from './index';
import type { Completer } from './index';

const blocks: Completer<{ title: string }> = {
	name: 'blocks',
	triggerPrefix: '/',
	useItems: (filterValue) =>
		useMemo(
			() => [
				['Quote', 'Heading', 'Header', 'List']
					.filter((title) => title.toLowerCase().startsWith(filterValue))
					.map((title) => ({
						key: `block-${title}`,
						value: { title },
						label: [<i key="icon" />, title],
						isDisabled: title === 'Header',
					})),
			],
			[filterValue],
		),
	getOptionCompletion: (value) => ({ action: 'replace', value }),
};

interface Post {
	title: string;
	url: string;
}
const search = vi.fn<(text: string) => Promise<Post[]>>();
const links: Completer<Post> = {
	name: 'links',
	triggerPrefix: '[[',
	options: search,
	getOptionKeywords: ({ title }) => title.split(/\s+/),
	getOptionLabel: ({ title }) => title,
	getOptionCompletion: ({ title, url }) => <a href={url}>{title}</a>,
};

const onReplace = vi.fn();
let record: RichTextValue;

/** A text field that edits a rich-text value. */
function Field({ completers = [links, blocks] }: { completers?: Completer[] }) {
	const [value, setValue] = useState<RichTextValue>(() => ({ ...create(), start: 0, end: 0 }));
	const input = useRef<HTMLInputElement>(null);
	useLayoutEffect(() => {
		record = value;
	});
	const read = () => {
		const { value: text, selectionStart, selectionEnd } = input.current!;
		const place = { start: selectionStart!, end: selectionEnd! };
		setValue({ ...(text === value.text ? value : create({ text })), ...place });
	};
	useLayoutEffect(() => {
		input.current!.setSelectionRange(value.start!, value.end!);
	}, [value]);
	return (
		<SlotFillProvider>
			<Autocomplete
				record={value}
				onChange={setValue}
				onReplace={onReplace}
				completers={completers}
				isSelected
			>
				{({ onKeyDown, activeId }) => (
					<input
						ref={input}
						value={value.text}
						onChange={read}
						onSelect={read}
						onKeyDown={onKeyDown}
						aria-activedescendant={activeId ?? undefined}
					/>
				)}
			</Autocomplete>
			<Slot />
		</SlotFillProvider>
	);
}

const field = () => browser.getByRole('textbox');
const activeItem = () => field().element().getAttribute('aria-activedescendant');
const offered = () => page.textContent;

beforeEach(() => {
	onReplace.mockClear();
	search.mockReset().mockResolvedValue([]);
});

it('offers what matches, and replaces the block by the chosen option', async () => {
	await draw(<Field />);
	await userEvent.type(field(), '/');
	await expect.poll(offered).toBe('QuoteHeadingList');
	await userEvent.keyboard('{ArrowUp}');
	expect(activeItem()).toMatch(/^components-autocomplete-item-\d+-block-List$/);
	await userEvent.keyboard('he');
	await expect.poll(offered).toBe('Heading');
	// The arrow keys also reach a disabled option, but Enter doesn't choose it.
	await userEvent.keyboard('{ArrowDown}{Enter}');
	expect(onReplace).not.toHaveBeenCalled();
	await userEvent.keyboard('{ArrowDown}{Enter}');
	expect(onReplace.mock.calls).toEqual([[[{ title: 'Heading' }]]]);
});

it('closes at Escape until more is typed, and lets other keys be', async () => {
	await draw(<Field />);
	await userEvent.type(field(), '/l');
	await expect.poll(offered).toBe('List');
	await userEvent.keyboard('{Escape}');
	await expect.poll(offered).toBe('');
	await userEvent.keyboard('i');
	await expect.poll(offered).toBe('List');
	// The arrow key closes the list. The caret is already at the end of the text, so nothing opens the list
	// again.
	await userEvent.keyboard('{ArrowRight}');
	await expect.poll(activeItem).toBeNull();
	expect(record).toMatchObject({ text: '/li', start: 3 });
});

it('puts a loaded completion in place of the trigger and what was typed after it', async () => {
	search.mockResolvedValue([
		{ title: 'Größe zählt', url: 'https://tessaro.test/size' },
		{ title: 'Other', url: 'https://tessaro.test/other' },
	]);
	await draw(<Field />);
	await userEvent.type(field(), 'Straße, end');
	await userEvent.keyboard('{ArrowLeft>4/}');
	await userEvent.keyboard(' [[[[Größe z');
	await expect.poll(offered).toBe('Größe zählt');
	await userEvent.click(browser.getByLabelText('Größe zählt block'));
	await expect.poll(() => record.text).toBe('Straße, Größe zählt end');
	expect([record.start, record.end]).toEqual([19, 19]);
	expect(record.formats[8]).toBeTruthy();
	expect(record.formats[19]).toBeFalsy();
	expect(offered()).toBe('');
});

it.each(['ete', "l'ete"])('finds a title with an apostrophe by "%s"', async (typed) => {
	search.mockResolvedValue([{ title: 'Vive l’été', url: '' }]);
	await draw(<Field />);
	await userEvent.type(field(), `[[[[${typed}`);
	await expect.poll(offered).toBe('Vive l’été');
});

it('drops late answers of a search, and survives one that fails', async () => {
	const answers = new Map<string, (posts: Post[]) => void>();
	search.mockImplementation((text) => {
		if (text === 'b') {
			return Promise.reject(new Error('offline'));
		}
		return new Promise((resolve) => answers.set(text, resolve));
	});
	await draw(<Field />);
	await userEvent.type(field(), '[[[[');
	await expect.poll(() => answers.has('')).toBe(true);
	await userEvent.keyboard('a');
	await expect.poll(() => answers.has('a')).toBe(true);
	answers.get('a')!([{ title: 'A new', url: '' }]);
	await expect.poll(offered).toBe('A new');
	answers.get('')!([{ title: 'A late', url: '' }]);
	await userEvent.keyboard('{Backspace}b');
	await expect.poll(() => search.mock.lastCall).toEqual(['b']);
	await expect.poll(activeItem).toBeNull();
	expect(offered()).toBe('');
});

it('keeps the option under a finger when the search has found it again', async () => {
	const found = [
		{ title: 'Tea', url: '' },
		{ title: 'Bread', url: '' },
	];
	let answer!: (posts: Post[]) => void;
	search.mockResolvedValueOnce(found).mockReturnValue(new Promise((resolve) => (answer = resolve)));
	await draw(<Field />);
	await userEvent.type(field(), '[[[[');
	await expect.poll(offered).toBe('TeaBread');
	const option = browser.getByLabelText('Bread block').element();
	await userEvent.keyboard('br');
	await expect.poll(() => search.mock.lastCall).toEqual(['br']);
	answer([{ ...found[1]! }, { title: 'Brioche', url: '' }]);
	await expect.poll(offered).toBe('BreadBrioche');
	expect(browser.getByLabelText('Bread block').element()).toBe(option);
});

it('says how many options there are and which comes first, and the one that the keys have moved to', async () => {
	const announce = vi.fn();
	setAnnouncer((message) => announce(message));
	onTestFinished(() => setAnnouncer(() => {}));
	await draw(<Field />);
	await userEvent.type(field(), '/');
	await expect.poll(offered).toBe('QuoteHeadingList');
	await userEvent.keyboard('{ArrowDown}');
	expect(announce.mock.calls.flat()).toEqual(['3 results found. Quote', 'Heading']);
});

it('gives an element of a page the properties of a completed text, once it was typed into', async () => {
	let props!: ReturnType<typeof useAutocompleteProps>;
	const Editable = ({ text }: { text: string }) => {
		const value = useMemo(
			() => ({ ...create({ text }), start: text.length, end: text.length }),
			[text],
		);
		const given = useAutocompleteProps({
			record: value,
			onChange() {},
			onReplace,
			completers: [blocks],
		});
		useLayoutEffect(() => {
			props = given;
		});
		const { children, ...rest } = { children: null, ...given };
		return (
			<>
				<div {...rest} tabIndex={0} role="textbox">
					{text}
				</div>
				{children}
			</>
		);
	};
	await draw(<Editable text="/" />);
	expect(Object.keys(props)).toEqual(['ref']);
	await draw(<Editable text="/q" />);
	await expect.element(browser.getByRole('option', { name: 'Quote' })).toBeVisible();
	expect(props).toMatchObject({ 'aria-autocomplete': 'list' });
	(field().element() as HTMLElement).focus();
	await userEvent.keyboard('{Enter}');
	expect(onReplace).toHaveBeenCalledWith([{ title: 'Quote' }]);
});
