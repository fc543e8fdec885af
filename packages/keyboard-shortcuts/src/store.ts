import { EMPTY_ARRAY, createSelector, createStore, register } from '@veltrane/data';
import { displayShortcut, rawShortcut, shortcutAriaLabel } from '@veltrane/keycodes';

export interface KeyCombination {
	/** Absent: the character alone. */
	modifier?: keyof typeof rawShortcut;
	character: string;
}

export interface Shortcut {
	name: string;
	category: string;
	keyCombination: KeyCombination;
	/** Further keys that do the same. */
	aliases?: readonly KeyCombination[];
	description: string;
}

type State = Readonly<Record<string, Omit<Shortcut, 'name'>>>;
type Action =
	| ({ type: 'REGISTER_SHORTCUT' } & Shortcut)
	| { type: 'UNREGISTER_SHORTCUT'; name: string };

function reducer(state: State = {}, action: Action): State {
	switch (action.type) {
		case 'REGISTER_SHORTCUT': {
			const { name, category, keyCombination, aliases, description } = action;
			return { ...state, [name]: { category, keyCombination, aliases, description } };
		}
		case 'UNREGISTER_SHORTCUT': {
			const { [action.name]: _removed, ...rest } = state;
			return rest;
		}
		default:
			return state;
	}
}

const actions = {
	/** Gives a name its keys, in place of those that it had. */
	registerShortcut: (shortcut: Shortcut): Action => ({ ...shortcut, type: 'REGISTER_SHORTCUT' }),
	unregisterShortcut: (name: string): Action => ({ type: 'UNREGISTER_SHORTCUT', name }),
};

const WRITERS = { display: displayShortcut, raw: rawShortcut, ariaLabel: shortcutAriaLabel };
type Representation = keyof typeof WRITERS;

const represent = ({ modifier, character }: KeyCombination, form: Representation): string =>
	modifier ? WRITERS[form][modifier](character) : character;

const getShortcutKeyCombination = (state: State, name: string): KeyCombination | null =>
	state[name]?.keyCombination ?? null;

const getShortcutAliases = (state: State, name: string): readonly KeyCombination[] =>
	state[name]?.aliases ?? EMPTY_ARRAY;

/** The main keys, then the aliases. */
const getAllShortcutKeyCombinations = createSelector(
	(state: State, name: string): readonly KeyCombination[] =>
		[getShortcutKeyCombination(state, name), ...getShortcutAliases(state, name)].flatMap(
			(keys) => keys ?? [],
		),
	(state, name) => [state[name]],
);

const selectors = {
	getShortcutKeyCombination,
	getShortcutAliases,
	getAllShortcutKeyCombinations,
	getShortcutDescription: (state: State, name: string): string | null =>
		state[name]?.description ?? null,
	/** The main keys as they are shown, written for a program, or spoken. */
	getShortcutRepresentation(state: State, name: string, form: Representation = 'display') {
		const keys = getShortcutKeyCombination(state, name);
		return keys && represent(keys, form);
	},
	getAllShortcutRawKeyCombinations: createSelector(
		(state: State, name: string): readonly string[] =>
			getAllShortcutKeyCombinations(state, name).map((keys) => represent(keys, 'raw')),
		(state, name) => [state[name]],
	),
	/** The names, in the order in which they were registered. */
	getCategoryShortcuts: createSelector((state: State, category: string): readonly string[] =>
		Object.keys(state).filter((name) => state[name]!.category === category),
	),
};

/** The keys that stand for each named shortcut. */
export const store = createStore('core/keyboard-shortcuts', { reducer, actions, selectors });

register(store);
