import { setAnnouncer } from '@veltrane/a11y';
import { addFilter, hasAction, removeFilter } from '@veltrane/hooks';
import { Component, useEffect } from 'react';
import type { ComponentType } from 'react';
import { Text, TextInput } from 'react-native';
import { expect, it, onTestFinished, vi } from 'vitest';
import { page as browser, userEvent } from 'vitest/browser';

import { draw, page } from '../../testing';
import {
	withConstrainedTabbing,
	withFallbackStyles,
	withFilters,
	withFocusOutside,
	withFocusReturn,
	withNotices,
	withSpokenMessages,
} from './index';
import type { NoticesProps, SpokenMessagesProps } from './index';

const wait = (time: number) => new Promise((resolve) => setTimeout(resolve, time));

const Letter = ({ text }: { text: string }) => <Text>{text}</Text>;
const wrapped =
	(mark: string) => (View: ComponentType<{ text: string }>) => (props: { text: string }) => (
		<View text={mark + props.text} />
	);

it('draws views anew when handlers of their hook come and go', async () => {
	const filter = vi.fn(wrapped('1'));
	const First = withFilters('test.view')(Letter);
	const Second = withFilters('test.view')(Letter);
	addFilter('test.view', 'first', filter);
	await draw([<First key="a" text="a" />, <First key="b" text="b" />, <Second key="c" text="c" />]);
	expect(page.textContent).toBe('1a1b1c');
	expect(filter).toHaveBeenCalledTimes(2);

	// After one view of the hook is unmounted, the other view still follows the hook.
	await draw([<First key="a" text="a" />, <First key="b" text="b" />]);
	addFilter('test.view', 'second', wrapped('2'));
	addFilter('test.view', 'third', wrapped('3'));
	addFilter('test.other', 'other', wrapped('4'));
	await expect.poll(() => page.textContent).toBe('123a123b');
	expect(filter).toHaveBeenCalledTimes(3);

	await draw(null);
	expect(hasAction('hookAdded', 'core/with-filters/test.view')).toBe(false);
	removeFilter('test.view', 'second');
	await draw(<First text="a" />);
	expect(page.textContent).toBe('13a');
	removeFilter('test.view', 'third');
	await expect.poll(() => page.textContent).toBe('1a');
});

it('mounts once what takes the place of the only instance', async () => {
	const onMount = vi.fn<() => void>();
	const Counted = withFilters('test.only')(({ text }: { text: string }) => {
		useEffect(() => onMount(), []);
		return <Text>{text}</Text>;
	});
	addFilter('test.only', 'first', wrapped('1'));
	await draw(<Counted key="a" text="a" />);
	await draw(<Counted key="b" text="b" />);
	expect([page.textContent, onMount.mock.calls.length]).toEqual(['1b', 2]);
});

it('tells an instance when the focus leaves it, not when it moves within', async () => {
	const handleFocusOutside = vi.fn();
	class Title extends Component {
		handleFocusOutside = handleFocusOutside;
		override render() {
			return [<TextInput key="1" aria-label="one" />, <TextInput key="2" aria-label="two" />];
		}
	}
	const Watched = withFocusOutside(Title);
	const Silent = withFocusOutside(Letter);
	await draw([
		<Watched key="a" />,
		<Silent key="b" text="" />,
		<TextInput key="c" aria-label="three" />,
	]);
	await userEvent.click(browser.getByLabelText('one'));
	await userEvent.click(browser.getByLabelText('two'));
	await wait(20);
	expect(handleFocusOutside).not.toHaveBeenCalled();
	await userEvent.click(browser.getByLabelText('three'));
	await expect.poll(() => handleFocusOutside.mock.calls.length).toBe(1);
});

it('keeps notices of its own', async () => {
	let notices!: NoticesProps;
	const Gallery = withNotices((props: NoticesProps) => {
		notices = props;
		return props.noticeUI;
	});
	await draw(<Gallery />);
	expect(notices.noticeUI).toBe(false);
	const { createNotice, createErrorNotice, removeNotice, removeAllNotices } =
		notices.noticeOperations;
	createNotice({ id: 'twin', status: 'info', content: 'One' });
	createNotice({ status: 'info', content: 'Two' });
	createErrorNotice('Three');
	await expect.poll(() => page.textContent).toBe('OneTwoThree');
	const [, two, three] = notices.noticeList;
	expect(three).toMatchObject({ status: 'error', id: expect.stringMatching(/^[\da-f]{8}-/) });
	removeNotice(two!.id);
	await expect.poll(() => page.textContent).toBe('OneThree');
	await userEvent.click(browser.getByText('Three'));
	await expect.poll(() => notices.noticeList.map(({ id }) => id)).toEqual(['twin']);
	removeAllNotices();
	await expect.poll(() => notices.noticeUI).toBe(false);
});

it('says only the last of a burst of messages', async () => {
	const announce = vi.fn();
	setAnnouncer((message) => announce(message));
	onTestFinished(() => setAnnouncer(() => {}));
	const Speaker = withSpokenMessages(({ speak, debouncedSpeak }: SpokenMessagesProps) => {
		useEffect(() => {
			speak('now');
			debouncedSpeak('1 result');
			debouncedSpeak('2 results');
		}, [speak, debouncedSpeak]);
		return null;
	});
	await draw(<Speaker />);
	await wait(300);
	expect(announce.mock.calls).toEqual([['now']]);
	await expect.poll(() => announce.mock.calls).toEqual([['now'], ['2 results']]);
});

it('reads styles until each of them is there', async () => {
	const readStyles = vi.fn((node: Element) => ({ text: node.getAttribute('data-text') ?? '' }));
	const Styled = withFallbackStyles<{ text?: string; node?: Element }>(readStyles)(
		({ text = '' }) => <Letter text={text} />,
	);
	const node = document.createElement('i');
	await draw(<Styled node={node} />);
	expect(page.textContent).toBe('');
	node.setAttribute('data-text', 'found');
	await draw(<Styled node={node} />);
	expect(page.textContent).toBe('found');
	const reads = readStyles.mock.calls.length;
	await draw(<Styled node={node} />);
	expect(readStyles).toHaveBeenCalledTimes(reads);
});

it('holds the focus inside a panel, and gives it back afterwards', async () => {
	const Fields = () => ['one', 'two'].map((name) => <input key={name} aria-label={name} />);
	const Panel = withFocusReturn(withConstrainedTabbing(Fields));
	const opener = <button key="opener">open</button>;
	const focused = () =>
		document.activeElement?.getAttribute('aria-label') ?? document.activeElement?.textContent;
	await draw(opener);
	await userEvent.click(browser.getByText('open'));
	await draw([opener, <Panel key="panel" />]);
	await userEvent.click(browser.getByLabelText('two'));
	await userEvent.tab();
	expect(focused()).toBe('one');
	await userEvent.tab({ shift: true });
	expect(focused()).toBe('two');
	await draw(opener);
	expect(focused()).toBe('open');
});
