import { compare } from '@veltrane/bench';
import { type Select, createPartSelector, createRegistry, createStore } from '../src';
import { Selection } from '../src/selection/selection';

interface State {
	/**
	 * The object is replaced with every change, but the map in it is shared. Otherwise, the time to copy the
	 * map would be measured too.
	 */
	readonly texts: { readonly byId: Map<string, string>; readonly changed?: string };
	readonly selected: { readonly id: string };
	readonly settings: { readonly locked: boolean };
}

const clientIds = Array.from({ length: 1000 }, (_, index) => `block-${index}`);

const getText = createPartSelector(
	(state: State) => state.texts,
	({ byId }, id: string) => byId.get(id),
	(_before, { changed }) => [changed!],
);
const isSelected = createPartSelector(
	(state: State) => state.selected,
	(selected, id: string) => selected.id === id,
);

const post = createStore('post', {
	initialState: {
		texts: { byId: new Map(clientIds.map((id) => [id, id])) },
		selected: { id: 'block-1' },
		settings: { locked: false },
	} satisfies State,
	reducer: (state: State, action: { type: string; id: string; text: string }): State =>
		action.type === 'WRITE'
			? {
					...state,
					texts: { byId: state.texts.byId.set(action.id, action.text), changed: action.id },
				}
			: state,
	selectors: { getText, isSelected, isLocked: (state: State) => state.settings.locked },
	actions: { write: (id: string, text: string) => ({ type: 'WRITE', id, text }) },
});

/** Reads what the view of a block needs. */
const readBlock = (select: Select, id: string) => ({
	text: select(post).getText(id),
	isSelected: select(post).isSelected(id),
	isLocked: select(post).isLocked(),
});

/** Compares a key stroke in one of 1,000 mounted blocks with running the selection of every block again. */
export default function subscriptions() {
	const registry = createRegistry([post]);
	let runs = 0;
	for (const id of clientIds) {
		const selection = new Selection(() => {
			runs++;
			return readBlock(registry.select, id);
		});
		selection.watch(() => void selection.read());
	}

	let strokes = 0;
	const type = () => void registry.dispatch(post).write('block-500', `${strokes++}`);
	runs = 0;
	type();
	return [
		compare({
			label: `A key stroke among 1,000 blocks (selections run: ${runs})`,
			ours: type,
			yardstick: () => clientIds.forEach((id) => readBlock(registry.select, id)),
			limit: 0.1,
		}),
	];
}
