import { dispatch, select } from '@veltrane/data';
import { createRoot } from 'react-dom/client';
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { ShortcutProvider, useShortcut } from '.';
import { store } from '../store';

const { registerShortcut, unregisterShortcut } = dispatch(store);

const register = () =>
	registerShortcut({
		name: 'test/mark',
		category: 'block',
		description: 'Mark it.',
		keyCombination: { modifier: 'primary', character: 'm' },
		aliases: [{ character: '/' }],
	});

test('a name has its keys in every form, until it is unregistered', () => {
	const {
		getAllShortcutRawKeyCombinations: raw,
		getCategoryShortcuts,
		getShortcutRepresentation,
	} = select(store);
	const read = () => [
		raw('test/mark'),
		getShortcutRepresentation('test/mark'),
		getCategoryShortcuts('block'),
	];
	register();
	expect(read()).toEqual([['ctrl+m', '/'], 'Ctrl+M', ['test/mark']]);
	expect(raw('test/mark')).toBe(raw('test/mark'));
	unregisterShortcut('test/mark');
	expect(read()).toEqual([[], null, []]);
});

test('within a provider only its own keys are heard, by the latest callback', async () => {
	register();
	const heard = vi.fn();
	function Field({ name, isDisabled }: { name: string; isDisabled?: boolean }) {
		useShortcut('test/mark', () => heard(name), { isDisabled });
		return <input aria-label={name} />;
	}
	const root = createRoot(document.body.appendChild(document.createElement('div')));
	onTestFinished(() => root.unmount());
	const show = (inner: string, isDisabled: boolean) =>
		root.render(
			<>
				<Field name="page" isDisabled={isDisabled} />
				<ShortcutProvider>
					<Field name={inner} />
				</ShortcutProvider>
			</>,
		);
	show('first', false);
	await page.getByLabelText('page').click();
	await userEvent.keyboard('m{Control>}m{/Control}');
	show('second', true);
	await page.getByLabelText('second').click();
	await userEvent.keyboard('/');
	expect(heard.mock.calls.flat()).toEqual(['page', 'second']);
});
