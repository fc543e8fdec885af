import { createRef, useState } from 'react';
import { Text, TextInput, View } from 'react-native';
import { beforeEach, expect, it, vi } from 'vitest';
import { page as browser, userEvent } from 'vitest/browser';

import { draw, mockKeyboard, page } from '../../testing';
import { KeyboardAvoidingView, KeyboardAwareList } from './index';
import type { KeyboardAwareListHandle, KeyboardAwareListProps } from './index';

const TOOLBAR = 44;
const KEYBOARD_TOP = 500;

let tell: ReturnType<typeof mockKeyboard>['tell'];
const keyboard = (top: number | null) =>
	top === null ? tell('keyboardDidHide') : tell('keyboardDidShow', { top });

beforeEach(() => {
	({ tell } = mockKeyboard());
});

/** A field as high as its text. */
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

const List = ({
	picture = 0,
	...props
}: Partial<KeyboardAwareListProps<string>> & { picture?: number }) => (
	<KeyboardAwareList
		ref={handle}
		extraScrollHeight={TOOLBAR}
		data={Array.from({ length: 20 }, (_, index) => `row ${index}`)}
		keyExtractor={(name) => name}
		initialNumToRender={20}
		ListHeaderComponent={<View style={{ height: picture }} />}
		renderItem={({ item }) => <Field name={item} lines={item === HIGH ? 60 : 2} />}
		{...props}
	/>
);

const field = (name: string) => browser.getByLabelText(name, { exact: true });
const box = (name: string) => field(name).element().getBoundingClientRect();
const scroller = () => handle.current!.scrollViewRef as unknown as HTMLElement;

/** Where the caret's line ends on the screen. */
function caretBottom(name: string) {
	const { value, selectionStart } = field(name).element() as HTMLTextAreaElement;
	return box(name).top + 20 * value.slice(0, selectionStart).split('\n').length;
}

/** Waits until the list has come to rest. */
async function settle() {
	let last = NaN;
	while (last !== scroller().scrollTop) {
		last = scroller().scrollTop;
		await new Promise((resolve) => setTimeout(resolve, 120));
	}
}

async function tap(name: string, y = 10) {
	await userEvent.click(field(name), { position: { x: 5, y } });
	await settle();
}

async function scrollTo(top: number) {
	scroller().scrollTop = top;
	await settle();
}

const inView = (bottom: number) => bottom > 20 && bottom <= KEYBOARD_TOP - TOOLBAR;

it('keeps the touched line of a high field above the keyboard, and what is typed there', async () => {
	await draw(<List />);
	await tap(HIGH, 650);
	expect(caretBottom(HIGH)).toBeGreaterThan(KEYBOARD_TOP);
	keyboard(KEYBOARD_TOP);
	await settle();
	expect(caretBottom(HIGH)).toSatisfy(inView);
	await userEvent.keyboard('{Enter}'.repeat(25));
	await settle();
	expect(caretBottom(HIGH)).toSatisfy(inView);
	await userEvent.keyboard('{Backspace}'.repeat(25));
	await settle();
	expect(caretBottom(HIGH)).toSatisfy(inView);

	keyboard(null);
	await settle();
	expect(scroller().clientHeight).toBe(844);
});

it('follows the focus to a field that nobody touched', async () => {
	await draw(<List />);
	await scrollTo(1e4);
	await tap('row 12');
	keyboard(KEYBOARD_TOP);
	await settle();
	field('row 19').element().focus();
	await settle();
	expect(box('row 19').bottom).toSatisfy(inView);
	// The end of the high field is nearest to where the caret was.
	field(HIGH).element().focus();
	await settle();
	expect(box(HIGH).bottom).toSatisfy(inView);
});

it('stays with the caret when the screen turns or content comes before it', async () => {
	await draw(<List />);
	await scrollTo(900);
	await tap('row 5');
	page.style.height = '300px';
	await settle();
	expect(box('row 5').bottom).toBeLessThanOrEqual(300 - TOOLBAR);
	await draw(<List picture={400} />);
	await settle();
	expect(box('row 5').bottom).toBeLessThanOrEqual(300 - TOOLBAR);
	expect(box('row 5').top).toBeGreaterThanOrEqual(0);
});

it('leaves alone who has scrolled away, until the next line is typed', async () => {
	await draw(<List />);
	await tap('row 0');
	await scrollTo(900);
	await draw(<List picture={100} />);
	await settle();
	expect(scroller().scrollTop).toBeGreaterThanOrEqual(900);
	await userEvent.keyboard('{Enter}');
	await settle();
	expect(box('row 0').top).toBeGreaterThanOrEqual(0);
});

it.each([{ scrollEnabled: false }, { shouldPreventAutomaticScroll: () => true }])(
	'doesn’t scroll by itself with %o',
	async (props) => {
		await draw(<List {...props} />);
		await tap(HIGH, 650);
		keyboard(KEYBOARD_TOP);
		await settle();
		expect(scroller().scrollTop).toBe(0);
	},
);

it('scrolls to a view, and tells of every scroll', async () => {
	const onScroll = vi.fn();
	await draw(<List onScroll={({ contentOffset }) => onScroll(contentOffset.y)} />);
	handle.current!.scrollToElement({ current: field('row 19').element() as never });
	await settle();
	expect(box('row 19').bottom).toBeLessThanOrEqual(844 - TOOLBAR);
	expect(onScroll).toHaveBeenLastCalledWith(scroller().scrollTop);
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
