import { combineReducers } from '@veltrane/data';
import type { EntityRecord, RecordKey } from '../entities/types';
import { type UndoManager, createUndoManager } from '../undo/undo-manager';
import type { Action } from './actions';
import { entities } from './entities';

type ByKey<Value> = Readonly<Record<string, Value>>;
type ActionOf<Type extends Action['type']> = Extract<Action, { type: Type }>;

/** Creates the reducer for a part of the state that only one type of action changes. */
const hold =
	<Type extends Action['type'], Value>(
		type: Type,
		initial: Value,
		receive: (action: ActionOf<Type>, held: Value) => Value,
	) =>
	(held: Value = initial, action: Action): Value => {
		if (action.type === 'FORGET_SITE') return initial;
		return action.type === type ? receive(action as ActionOf<Type>, held) : held;
	};

interface Users {
	readonly byId: ByKey<EntityRecord>;
	readonly queries: ByKey<readonly RecordKey[]>;
}

/**
 * A number that changes with each edit, undo and redo of any record, but not when only the selection moves.
 * It isn't an object, since views treat two empty objects as equal and wouldn't notice the change.
 */
function editsReference(reference: number = 0, action: Action): number {
	const isCaret =
		action.type === 'EDIT_ENTITY_RECORD' && Object.keys(action.edits).join() === 'selection';
	return EDITING.has(action.type) && !isCaret ? reference + 1 : reference;
}
const EDITING = new Set<Action['type']>([
	'EDIT_ENTITY_RECORD',
	'FORGET_ENTITY_RECORD',
	'UNDO',
	'REDO',
]);

export const reducer = combineReducers({
	terms: hold('RECEIVE_TERMS', {} as ByKey<unknown>, ({ taxonomy, terms }, held) => ({
		...held,
		[taxonomy]: terms,
	})),
	users: hold(
		'RECEIVE_USER_QUERY',
		{ byId: {}, queries: {} } as Users,
		({ users, queryID }, { byId, queries }) => ({
			byId: { ...byId, ...Object.fromEntries(users.map((user) => [user.id, user])) },
			queries: { ...queries, [queryID]: users.map(({ id }) => id) },
		}),
	),
	currentTheme: hold(
		'RECEIVE_CURRENT_THEME',
		undefined as string | undefined,
		({ currentTheme }) => currentTheme.stylesheet,
	),
	currentGlobalStylesId: hold(
		'RECEIVE_CURRENT_GLOBAL_STYLES_ID',
		undefined as RecordKey | undefined,
		({ id }) => id,
	),
	currentUser: hold('RECEIVE_CURRENT_USER', {} as EntityRecord, ({ currentUser }) => currentUser),
	themeGlobalStyleVariations: hold(
		'RECEIVE_THEME_GLOBAL_STYLE_VARIATIONS',
		{} as ByKey<readonly EntityRecord[]>,
		({ stylesheet, variations }, held) => ({ ...held, [stylesheet]: variations }),
	),
	themeBaseGlobalStyles: hold(
		'RECEIVE_THEME_GLOBAL_STYLES',
		{} as ByKey<EntityRecord>,
		({ stylesheet, globalStyles }, held) => ({ ...held, [stylesheet]: globalStyles }),
	),
	themeGlobalStyleRevisions: hold(
		'RECEIVE_THEME_GLOBAL_STYLE_REVISIONS',
		{} as ByKey<readonly EntityRecord[] | undefined>,
		({ currentId, revisions }, held) => ({ ...held, [currentId]: revisions }),
	),
	taxonomies: hold(
		'RECEIVE_TAXONOMIES',
		[] as readonly EntityRecord[],
		({ taxonomies }) => taxonomies,
	),
	entities,
	editsReference,
	undoManager: (manager: UndoManager = createUndoManager()) => manager,
	embedPreviews: hold(
		'RECEIVE_EMBED_PREVIEW',
		{} as ByKey<EntityRecord | false>,
		({ url, preview }, held) => ({ ...held, [url]: preview }),
	),
	userPermissions: hold(
		'RECEIVE_USER_PERMISSION',
		{} as ByKey<boolean>,
		({ key, isAllowed }, held) => ({ ...held, [key]: isAllowed }),
	),
	autosaves: hold(
		'RECEIVE_AUTOSAVES',
		{} as ByKey<readonly EntityRecord[]>,
		({ postId, autosaves }, held) => ({ ...held, [postId]: autosaves }),
	),
	blockPatterns: hold(
		'RECEIVE_BLOCK_PATTERNS',
		[] as readonly EntityRecord[],
		({ patterns }) => patterns,
	),
	blockPatternCategories: hold(
		'RECEIVE_BLOCK_PATTERN_CATEGORIES',
		[] as readonly EntityRecord[],
		({ categories }) => categories,
	),
	userPatternCategories: hold(
		'RECEIVE_USER_PATTERN_CATEGORIES',
		[] as readonly EntityRecord[],
		({ patternCategories }) => patternCategories,
	),
	navigationFallbackId: hold(
		'RECEIVE_NAVIGATION_FALLBACK_ID',
		null as RecordKey | null | undefined,
		({ fallbackId }) => fallbackId,
	),
	defaultTemplates: hold(
		'RECEIVE_DEFAULT_TEMPLATE',
		{} as ByKey<RecordKey>,
		({ query, templateId }, held) => ({ ...held, [JSON.stringify(query)]: templateId }),
	),
});

export type State = ReturnType<typeof reducer>;
