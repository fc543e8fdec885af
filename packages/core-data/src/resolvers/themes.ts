import type { Args, Thunk } from '../actions/thunk';
import { encodeRecordKey } from '../entities/record-path';
import type { EntityRecord, RecordKey } from '../entities/types';
import { camelCaseKeys } from '../entities/words';
import { request } from '@veltrane/fetch';
import type { Action } from '../state/actions';
import { forwardResolver } from './forward-resolver';

async function findActiveTheme({ resolveSelect }: Args): Promise<EntityRecord | undefined> {
	const themes = await resolveSelect.getEntityRecords('root', 'theme', { status: 'active' });
	return themes?.[0];
}

export const getCurrentTheme = (): Thunk<Promise<void>> => async (store) => {
	const theme = await findActiveTheme(store);
	if (!theme) {
		throw new Error('The site has no active theme.');
	}
	store.dispatch.receiveCurrentTheme(theme);
};

export const getThemeSupports = forwardResolver('getCurrentTheme');

/** Returns the address that a record gives for related data. */
const linkOf = (record: EntityRecord | undefined, relation: string): string | undefined =>
	record?._links?.[relation]?.[0]?.href;

export const __experimentalGetCurrentGlobalStylesId = (): Thunk<Promise<void>> => async (store) => {
	const url = linkOf(await findActiveTheme(store), 'vt:user-global-styles');
	if (url) {
		const { id } = await request<EntityRecord>({ url });
		store.dispatch.__experimentalReceiveCurrentGlobalStylesId(id);
	}
};

/**
 * Fetches data about the current theme. Returns it with the theme's `stylesheet`, the name under which the
 * data is stored.
 */
async function fetchForTheme<Answer>(
	{ resolveSelect }: Args,
	route: string,
): Promise<[stylesheet: string, answer: Answer]> {
	const theme = await resolveSelect.getCurrentTheme();
	if (!theme) {
		throw new Error('The current theme isn’t known.');
	}
	const { stylesheet } = theme;
	const path = `/vt/v2/global-styles/themes/${encodeRecordKey(stylesheet)}${route}`;
	return [stylesheet, await request({ path })];
}

export const __experimentalGetCurrentThemeBaseGlobalStyles =
	(): Thunk<Promise<void>> => async (store) => {
		const [stylesheet, styles] = await fetchForTheme<EntityRecord>(store, '');
		store.dispatch.__experimentalReceiveThemeBaseGlobalStyles(stylesheet, styles);
	};

export const __experimentalGetCurrentThemeGlobalStylesVariations =
	(): Thunk<Promise<void>> => async (store) => {
		const [stylesheet, styles] = await fetchForTheme<EntityRecord[]>(store, '/variations');
		store.dispatch.__experimentalReceiveThemeGlobalStyleVariations(stylesheet, styles);
	};

const fetchStylesRevisions =
	(): Thunk<Promise<void>> =>
	async ({ dispatch, resolveSelect }) => {
		const id: RecordKey | undefined = await resolveSelect.__experimentalGetCurrentGlobalStylesId();
		const styles = id && (await resolveSelect.getEntityRecord('root', 'globalStyles', id));
		const url = linkOf(styles || undefined, 'version-history');
		if (id && url) {
			const revisions = await request<EntityRecord[] | undefined>({ url });
			dispatch.receiveThemeGlobalStyleRevisions(id, revisions?.map(camelCaseKeys));
		}
	};

export const getCurrentThemeGlobalStylesRevisions = Object.assign(fetchStylesRevisions, {
	/** Each save of the global styles adds a revision, so the loaded revisions are outdated then. */
	shouldInvalidate: (action: Action): boolean =>
		action.type === 'SAVE_ENTITY_RECORD_FINISH' &&
		!action.error &&
		action.kind === 'root' &&
		action.name === 'globalStyles',
});
