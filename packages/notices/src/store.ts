import { createStore, EMPTY_ARRAY, register } from '@veltrane/data';

import { DEFAULT_CONTEXT, DEFAULT_STATUS, makeNotice } from './notice';
import type { Notice, NoticeOptions, NoticeStatus } from './notice';

type Notices = readonly Notice[];
/** The notices of each context, beginning with the oldest. */
type State = Readonly<Record<string, Notices>>;

type Action = { context: string } & (
	| { type: 'CREATE_NOTICE'; notice: Notice }
	| { type: 'REMOVE_NOTICE'; id: string }
	| { type: 'REMOVE_NOTICES'; ids: readonly string[] }
	| { type: 'REMOVE_ALL_NOTICES'; noticeType: string }
);

function reduceNotices(notices: Notices, action: Action): Notices {
	switch (action.type) {
		case 'CREATE_NOTICE':
			return [...notices.filter(({ id }) => id !== action.notice.id), action.notice];
		case 'REMOVE_NOTICE':
			return notices.filter(({ id }) => id !== action.id);
		case 'REMOVE_NOTICES':
			return notices.filter(({ id }) => !action.ids.includes(id));
		case 'REMOVE_ALL_NOTICES':
			return notices.filter(({ type }) => type !== action.noticeType);
		default:
			return notices;
	}
}

function reducer(state: State = {}, action: Action): State {
	if (!action.context) {
		return state;
	}
	const notices = state[action.context] ?? EMPTY_ARRAY;
	const next = reduceNotices(notices, action);
	return next === notices ? state : { ...state, [action.context]: next };
}

/** Shows a notice. It replaces one with the same id. */
const createNotice = (
	status: NoticeStatus = DEFAULT_STATUS,
	content?: unknown,
	options: NoticeOptions = {},
): Action => ({
	type: 'CREATE_NOTICE',
	context: options.context ?? DEFAULT_CONTEXT,
	notice: makeNotice(status, content, options),
});

const creatorOf = (status: NoticeStatus) => (content: unknown, options?: NoticeOptions) =>
	createNotice(status, content, options);

const actions = {
	createNotice,
	createSuccessNotice: creatorOf('success'),
	createInfoNotice: creatorOf('info'),
	createErrorNotice: creatorOf('error'),
	createWarningNotice: creatorOf('warning'),
	removeNotice: (id: string, context = DEFAULT_CONTEXT): Action => ({
		type: 'REMOVE_NOTICE',
		id,
		context,
	}),
	removeNotices: (ids: readonly string[], context = DEFAULT_CONTEXT): Action => ({
		type: 'REMOVE_NOTICES',
		ids,
		context,
	}),
	/** Removes all notices of one type. By default, snackbars stay. */
	removeAllNotices: (noticeType = 'default', context = DEFAULT_CONTEXT): Action => ({
		type: 'REMOVE_ALL_NOTICES',
		noticeType,
		context,
	}),
};

const selectors = {
	getNotices: (state: State, context = DEFAULT_CONTEXT): Notices => state[context] ?? EMPTY_ARRAY,
};

export const store = createStore('core/notices', { reducer, actions, selectors });

register(store);
