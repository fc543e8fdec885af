/*
 * Checks the React bindings of the stores in a DOM, largely by counting how often selections run
 * and views draw. Each test starts with a new registry, container, root and set of counts. `draw`
 * renders a view inside a provider of the registry that the shared variable holds at that moment,
 * and does so through `act`, so that effects have run before a test reads the text or the counts.
 */
import { Component, StrictMode, act, useEffect, useLayoutEffect } from 'react';
import { type Root, createRoot } from 'react-dom/client';
import { afterEach, beforeEach, expect, test } from 'vitest';
import {
	type Registry,
	batchTyped,
	createPartSelector,
	createRegistry,
	createStore,
	defaultRegistry,
} from '../index';
import {
	RegistryProvider,
	useDispatch,
	useRegistry,
	useSelect,
	useNotifyBeforePress,
	withDispatch,
	withRegistry,
	withSelect,
} from './index';

Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

interface State {
	readonly order: readonly string[];
	readonly texts: Readonly<Record<string, string>>;
}

const notes = createStore('notes', {
	reducer: (
		state: State = { order: ['a', 'b', 'c'], texts: { a: 'A', b: 'B', c: 'C' } },
		action: { type: string; id: string; text?: string },
	): State => {
		switch (action.type) {
			case 'WRITE':
				return { ...state, texts: { ...state.texts, [action.id]: action.text! } };
			case 'REMOVE': {
				const { [action.id]: _removed, ...texts } = state.texts;
				// `filter` makes a new `order` even for an unknown id, so such a removal still
				// looks like a change to whoever reads the order.
				return { order: state.order.filter((id) => id !== action.id), texts };
			}
			default:
				return state;
		}
	},
	selectors: {
		getOrder: (state: State) => state.order,
		getText: createPartSelector(
			(state: State) => state.texts,
			(texts, id: string) => texts[id],
		),
	},
	actions: {
		write: (id: string, text: string) => ({ type: 'WRITE', id, text }),
		remove: (id: string) => ({ type: 'REMOVE', id }),
	},
});

let registry: Registry;
let container: HTMLElement;
let root: Root;
/** How often each selection ran and each view was rendered. */
let counts: Record<string, number>;
const count = (name: string) => {
	counts[name] = (counts[name] ?? 0) + 1;
};

beforeEach(() => {
	registry = createRegistry([notes]);
	container = document.createElement('div');
	root = createRoot(container);
	counts = {};
});
afterEach(() => act(() => root.unmount()));

const draw = (view: React.ReactNode) =>
	act(() => root.render(<RegistryProvider value={registry}>{view}</RegistryProvider>));

function Note({ id }: { id: string }) {
	const { text, length } = useSelect(
		(select) => {
			count(`select ${id}`);
			// Throws if the note has been removed while this view is still mounted.
			const { length: letters } = select(notes).getText(id)!;
			return { text: select(notes).getText(id), length: letters };
		},
		[id],
	);
	count(`draw ${id}`);
	return <li>{`${text}${length}`}</li>;
}

function List() {
	const order = useSelect((select) => select(notes).getOrder(), []);
	count('draw list');
	return order.map((id) => <Note key={id} id={id} />);
}

test('a change runs and draws only what it concerns', () => {
	draw(<List />);
	expect(container.textContent).toBe('A1B1C1');
	expect(counts).toEqual({
		'draw list': 1,
		...{ 'select a': 1, 'select b': 1, 'select c': 1 },
		...{ 'draw a': 1, 'draw b': 1, 'draw c': 1 },
	});
	counts = {};
	// `texts` is replaced as a whole, yet notes a and c don't run: the part selector compares
	// answers per key, and only that for b went from 'B' to 'BB'. The list reads `order`, which is
	// still the same array.
	act(() => void registry.dispatch(notes).write('b', 'BB'));
	expect(container.textContent).toBe('A1BB2C1');
	expect(counts).toEqual({ 'select b': 1, 'draw b': 1 });
});

test('a view whose subject is gone is taken away before it can fail', () => {
	draw(<List />);
	// The removal concerns both the list, through `order`, and note b, whose text is now
	// undefined. That note's selection would throw on `.length`, so the list has to drop it first.
	act(() => void registry.dispatch(notes).remove('b'));
	expect(container.textContent).toBe('A1C1');
});

test('an equal result draws nothing; other inputs select anew', () => {
	function First({ limit }: { limit: number }) {
		const found = useSelect(
			(select) => {
				count('select');
				return select(notes).getOrder().slice(0, limit);
			},
			[limit],
		);
		count('draw');
		useEffect(() => count('new result'), [found]);
		return found;
	}
	draw(<First limit={3} />);
	// Nobody is removed, but `order` is a new array and `slice` makes another: the selection runs
	// a second time, finds equal items and causes no draw.
	act(() => void registry.dispatch(notes).remove('nobody'));
	expect(counts).toEqual({ select: 2, draw: 1, 'new result': 1 });
	// The new prop forces a run and a draw. `slice(0, 4)` still yields a, b and c, so `found`
	// stays the earlier array and the effect doesn't run again.
	draw(<First limit={4} />);
	expect(counts).toEqual({ select: 3, draw: 2, 'new result': 1 });
	draw(<First limit={1} />);
	expect(container.textContent).toBe('a');
	expect(counts['new result']).toBe(2);
});

test('changes made while views are being set up are not missed', () => {
	function Child() {
		const { write } = useDispatch(notes);
		// React runs a child's effects before its parent's, so these writes can come before an
		// effect of the parent has subscribed to the store.
		useLayoutEffect(() => void write('a', 'early'), [write]);
		useEffect(() => void write('b', 'late'), [write]);
		return null;
	}
	function Parent() {
		const text = useSelect(
			(select) => select(notes).getText('a')! + select(notes).getText('b'),
			[],
		);
		return (
			<>
				{text}
				<Child />
			</>
		);
	}
	draw(
		<StrictMode>
			<Parent />
		</StrictMode>,
	);
	expect(container.textContent).toBe('earlylate');
});

test('a view moves to the registry that is put around it', () => {
	const Text = () => useSelect((select) => select(notes).getText('a'), []);
	draw(<Text />);
	// `Text` stays mounted while the provider's value changes. 'other', written before the draw,
	// shows that the new registry is read, and 'newer' that it is followed too.
	registry = createRegistry([notes]);
	registry.dispatch(notes).write('a', 'other');
	draw(<Text />);
	expect(container.textContent).toBe('other');
	act(() => void registry.dispatch(notes).write('a', 'newer'));
	expect(container.textContent).toBe('newer');
});

test('a store in place of a function gives its selectors and follows nothing', () => {
	function Reader() {
		count('draw');
		// `getText` reads the state at the click, not at the draw, so the title becomes 'now'
		// although the view was drawn once.
		const { getText } = useSelect(notes);
		return <button onClick={() => (container.title = getText('a')!)} />;
	}
	draw(<Reader />);
	act(() => void registry.dispatch(notes).write('a', 'now'));
	act(() => container.querySelector('button')!.click());
	expect(container.title).toBe('now');
	expect(counts.draw).toBe(1);
});

test('wrappers add to the properties of a class', () => {
	interface Props {
		id: string;
		text: string | undefined;
		shout: () => void;
		registry: Registry;
	}
	const seen: Props[] = [];
	class View extends Component<Props> {
		override render() {
			seen.push(this.props);
			return this.props.text;
		}
	}
	const Wrapped = withRegistry(
		withDispatch((dispatch, { id }: { id: string }, { select }) => ({
			shout: () => void dispatch(notes).write(id, `${select(notes).getText(id)}!`),
		}))(
			withSelect((select, { id }: { id: string }) => ({ text: select(notes).getText(id) }))(View),
		),
	);
	draw(<Wrapped id="a" />);
	draw(<Wrapped id="b" />);
	// This function comes from the first draw, when `id` was a. It writes to b because it uses the
	// latest properties when called, which lets it stay the same function in every draw.
	act(() => seen[0]!.shout());
	expect(container.textContent).toBe('B!');
	expect(seen[0]!.registry).toBe(registry);
	expect(new Set(seen.map(({ shout }) => shout)).size).toBe(1);
	expect(Wrapped.displayName).toBe('WithRegistry(WithDispatch(WithSelect(View)))');
});

test('without a registry around them views work in the default one', () => {
	const found: Registry[] = [];
	const Finder = () => {
		found.push(useRegistry());
		return null;
	};
	act(() => root.render(<Finder />));
	expect(found).toEqual([defaultRegistry]);
});

test('what is pressed or called by a shortcut works on what was typed last', () => {
	const used: unknown[] = [];
	function Button() {
		useNotifyBeforePress();
		const text = useSelect((select) => select(notes).getText('a'), []);
		return <button onClick={() => used.push(text)} />;
	}
	// `focus()` does nothing on an element outside the document. `afterEach` only unmounts the
	// root, so the test removes the container itself.
	document.body.append(container);
	draw(<Button />);
	const button = container.querySelector('button')!;
	const type = (text: string) => {
		// Makes two changes in a row, such as 'a lette' and 'a letter': the first is drawn at
		// once, the second waits until something delivers it.
		for (const typed of [text.slice(0, -1), text]) {
			act(() => {
				batchTyped(
					() => void registry.dispatch(notes).write('a', typed),
					() => true,
				);
			});
		}
	};
	const ways: [text: string, reach: () => unknown][] = [
		['a letter', () => button.dispatchEvent(new KeyboardEvent('keydown', { key: 'a' }))],
		['pointer', () => button.dispatchEvent(new PointerEvent('pointerdown'))],
		['shortcut', () => button.dispatchEvent(new KeyboardEvent('keydown', { ctrlKey: true }))],
		['focus', () => button.focus()],
	];
	for (const [text, reach] of ways) {
		type(text);
		act(() => void reach());
		// `click()` fires no pointer, key or focus event, so only `reach` can have brought the
		// view up to date. A plain letter doesn't, hence 'a lette' in the result.
		button.click();
	}
	expect(used).toEqual(['a lette', 'pointer', 'shortcut', 'focus']);
	container.remove();
});
