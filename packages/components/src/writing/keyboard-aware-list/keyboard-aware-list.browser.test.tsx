import { createRef, useState } from 'react';
import { Text, TextInput, View } from 'react-native';
import { beforeEach, expect, it, vi } from 'vitest';
import { page as browser, userEvent } from 'vitest/browser';

import { draw, mockKeyboard, page } from '../../testing';
import { KeyboardAvoidingView, KeyboardAwareFlatList, KeyboardAwareList } from './index';
import type { KeyboardAwareListHandle, KeyboardAwareListProps } from './index';

const TOOLBAR = 44;
const KEYBOARD_TOP = 500;

let tell: ReturnType<typeof mockKeyboard>['tell'];
const keyboard = (top: number | null) =>
	top === null ? tell('keyboardDidHide') : tell('keyboardDidShow', { top });

const scrolls = vi.fn<Element['scroll']>();

beforeEach(() => {
	scrolls.mockClear();
	const { scroll } = Element.prototype;
	const spy = vi
		.spyOn(Element.prototype, 'scroll')
		.mockImplementation(scrolls.mockImplementation(scroll));
	({ tell } = mockKeyboard());
	return () => spy.mockRestore();
});

/** A text field that is as high as its text. */
function Field({ name, lines }: { name: string; lines: number }) {
	const [text, setText] = useState(Array(lines).fill('line').join('\n'));
	return (
		<TextInput
			multiline
			aria-label={name}
			value={text}
			onChangeText={setText}
			style={{ lineHeight: 20, height: 20 * text.split('\n').length, fontSize: 14, padding: 0 }}
		/>
	);
}

const handle = createRef<KeyboardAwareListHandle>();
const HIGH = 'row 3';

const ROWS = Array.from({ length: 20 }, (_, index) => `row ${index}`);

const List = ({ picture = 0, ...props }: KeyboardAwareListProps & { picture?: number }) => (
	<KeyboardAwareList ref={handle} extraScrollHeight={TOOLBAR} {...props}>
		<View style={{ height: picture }} />
		{ROWS.map((name) => (
			<Field key={name} name={name} lines={name === HIGH ? 60 : 2} />
		))}
	</KeyboardAwareList>
);

const field = (name: string) => browser.getByLabelText(name, { exact: true });
const box = (name: string) => field(name).element().getBoundingClientRect();
const scroller = () => handle.current!.scrollViewRef as unknown as HTMLElement;

/** Returns where the caret's line ends on the screen. */
function caretBottom(name: string) {
	const { value, selectionStart } = field(name).element() as HTMLTextAreaElement;
	return box(name).top + 20 * value.slice(0, selectionStart).split('\n').length;
}

/** Makes a change, and waits until the list has been notified of the new size that it or its content gets. */
async function layoutAfter(change: () => unknown) {
	const getSize = () => `${scroller().clientHeight} ${scroller().firstElementChild!.clientHeight}`;
	const before = getSize();
	await change();
	await expect.poll(getSize).not.toBe(before);
	// Size observers run after the callbacks of a frame, and notify the list in the next task.
	await new Promise(requestAnimationFrame);
	await new Promise(requestAnimationFrame);
	await new Promise((resolve) => setTimeout(resolve));
}

const tap = (name: string, y = 10) => userEvent.click(field(name), { position: { x: 5, y } });

/**
 * Resolves once the list has reached the position that was last requested. Otherwise an earlier scroll would
 * continue during the next step.
 */
const arrival = () =>
	expect
		.poll(() => {
			const { scrollTop, scrollHeight, clientHeight } = scroller();
			const { top = scrollTop } = (scrolls.mock.lastCall?.[0] ?? {}) as ScrollToOptions;
			return Math.abs(Math.min(top, scrollHeight - clientHeight) - scrollTop);
		})
		.toBeLessThan(1);

async function until(isSo: () => boolean) {
	await expect.poll(isSo).toBe(true);
	await arrival();
}

const inView = (bottom: number) => bottom > 20 && bottom <= KEYBOARD_TOP - TOOLBAR;

it('keeps the touched line of a high field above the keyboard, and what is typed there', async () => {
	await draw(<List />);
	await tap(HIGH, 650);
	expect(caretBottom(HIGH)).toBeGreaterThan(KEYBOARD_TOP);
	keyboard(KEYBOARD_TOP);
	await until(() => inView(caretBottom(HIGH)));
	await userEvent.keyboard('{Enter}'.repeat(25));
	await until(() => inView(caretBottom(HIGH)));
	await userEvent.keyboard('{Backspace}'.repeat(25));
	await until(() => inView(caretBottom(HIGH)));

	keyboard(null);
	await until(() => scroller().clientHeight === 844);
});

it('leaves the end of its content where it is when the keyboard goes', async () => {
	await draw(<List />);
	scroller().scrollTop = 1e4;
	await tap('row 19');
	keyboard(600);
	await until(() => box('row 19').bottom <= 600 - TOOLBAR);
	const { top } = box('row 19');
	await layoutAfter(() => keyboard(null));
	expect(box('row 19').top).toBe(top);
});

/** Focuses a field without scrolling to it, as on a phone. */
const focus = (name: string) => field(name).element().focus({ preventScroll: true });

it('follows the focus to a field that nobody touched', async () => {
	await draw(<List />);
	scroller().scrollTop = 1e4;
	await tap('row 12');
	keyboard(KEYBOARD_TOP);
	await until(() => inView(box('row 12').top + 20));
	focus('row 19');
	await until(() => inView(box('row 19').top + 20));
	// The bottom of the high field is nearest to the former caret.
	focus(HIGH);
	await expect.poll(() => box(HIGH).bottom).toSatisfy(inView);
});

it('stays with the caret when the screen turns or content comes before it', async () => {
	const isSeen = () => box('row 5').top >= 0 && box('row 5').bottom <= 300 - TOOLBAR;
	await draw(<List />);
	scroller().scrollTop = 900;
	await tap('row 5');
	page.style.height = '300px';
	await until(isSeen);
	await draw(<List picture={400} />);
	await expect.poll(isSeen).toBe(true);
});

it('leaves alone who has scrolled away, until the next line is typed', async () => {
	await draw(<List />);
	await tap('row 0');
	scroller().scrollTop = 900;
	await layoutAfter(() => draw(<List picture={100} />));
	expect(scrolls).not.toHaveBeenCalled();
	await userEvent.keyboard('{Enter}');
	await until(() => box('row 0').top >= 0);
});

it.each([{ scrollEnabled: false }, { shouldPreventAutomaticScroll: () => true }])(
	'doesn’t scroll by itself with %o',
	async (props) => {
		await draw(<List {...props} />);
		await tap(HIGH, 650);
		await layoutAfter(() => keyboard(KEYBOARD_TOP));
		expect(scrolls).not.toHaveBeenCalled();
	},
);

it('scrolls to a view, and tells of every scroll', async () => {
	const onScroll = vi.fn();
	await draw(<List onScroll={({ contentOffset }) => onScroll(contentOffset.y)} />);
	handle.current!.scrollToElement({ current: field('row 19').element() as never });
	await until(() => box('row 19').bottom <= 844 - TOOLBAR);
	await expect.poll(() => onScroll.mock.lastCall).toEqual([scroller().scrollTop]);
});

it('finds the caret of a high field where a key has moved it, also when a sheet has the focus', async () => {
	const getText = () => field(HIGH).element() as HTMLTextAreaElement;
	const getCaret = () => ({ text: getText().value, offset: getText().selectionEnd });
	await draw(<List getCaret={getCaret} />);
	for (const line of [50, 5]) {
		focus(HIGH);
		await arrival();
		getText().setSelectionRange(5 * line, 5 * line);
		getText().blur();
		handle.current!.scrollToElement({ current: getText() as never });
		await expect
			.poll(() => caretBottom(HIGH))
			.toSatisfy((bottom) => bottom > 20 && bottom <= 844 - TOOLBAR);
		await arrival();
	}
});

it('draws of many items those near the screen, between its header and footer', async () => {
	const list = (length: number) => (
		<KeyboardAwareFlatList
			ref={handle}
			data={Array.from({ length }, (_, index) => 2 * index)}
			renderItem={({ item, index }) => <Text style={{ height: 48 }}>{`[${index}:${item}]`}</Text>}
			ListHeaderComponent={<Text>Head</Text>}
			ListEmptyComponent={() => <Text>None</Text>}
			ListFooterComponent={<Text>Foot</Text>}
		/>
	);
	await draw(list(0));
	expect(scroller().textContent).toBe('HeadNoneFoot');
	await draw(list(500));
	expect(scroller().textContent).toMatch(/^Head\[0:0\]\[1:2\]/);
	expect(scroller().textContent).not.toContain('[300:600]');
	handle.current!.scrollToSection(300 * 48, 48);
	await expect.poll(() => scroller().textContent).toContain('[300:600]');
});

const barBottom = () => browser.getByText('Bar').element().getBoundingClientRect().bottom;

it('keeps its content above the keyboard, wherever it stands', async () => {
	await draw(
		<KeyboardAvoidingView style={{ position: 'absolute', bottom: 34 }}>
			<Text>Bar</Text>
		</KeyboardAvoidingView>,
	);
	expect(barBottom()).toBe(810);
	keyboard(KEYBOARD_TOP);
	await expect.poll(barBottom).toBe(KEYBOARD_TOP);
});

it('leaves no gap where the phone itself makes room for the keyboard', async () => {
	await draw(
		<KeyboardAvoidingView style={{ flex: 1, justifyContent: 'flex-end' }}>
			<Text>Bar</Text>
		</KeyboardAvoidingView>,
	);
	keyboard(KEYBOARD_TOP);
	await expect.poll(barBottom).toBe(KEYBOARD_TOP);
	page.style.height = `${KEYBOARD_TOP}px`;
	await expect.poll(barBottom).toBe(KEYBOARD_TOP);
});
