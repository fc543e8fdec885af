/*
 * Renders a view that uses `useSelect` into a DOM element and checks its text before and after an
 * action is dispatched to the store.
 */
import { act, useState } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, test } from 'vitest';
import { createRegistry, createStore } from '../index';
import { RegistryProvider, useSelect } from './index';

// React warns about `act` in an environment that doesn't set this flag.
Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

const counter = createStore('counter', {
	reducer: (state: number | undefined = 0, action: { type: string }) =>
		action.type === 'ADD' ? state + 1 : state,
	selectors: { get: (state: number) => state },
	actions: { add: () => ({ type: 'ADD' }) },
});

test('a view follows the store', async () => {
	const registry = createRegistry([counter]);
	function View() {
		const [times, setTimes] = useState(1);
		// `times` must be in `deps`, because the function closes over it.
		const count = useSelect((select) => select(counter).get() * times, [times]);
		return <button onClick={() => setTimes(10)}>{count}</button>;
	}
	const container = document.createElement('div');
	const root = createRoot(container);
	await act(() =>
		root.render(
			<RegistryProvider value={registry}>
				<View />
			</RegistryProvider>,
		),
	);
	expect(container.textContent).toBe('0');
	// `void` drops the action that `add` returns, so that `act` gets undefined.
	await act(() => void registry.dispatch(counter).add());
	expect(container.textContent).toBe('1');
	root.unmount();
});
