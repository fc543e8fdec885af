import { BREAKPOINTS, matchesBreakpoint, type Breakpoint } from '@veltrane/compose/plain';
import { createStore, register } from '@veltrane/data';
import { isShallowEqual } from '@veltrane/is-shallow-equal';

const OPERATORS = ['<', '>='] as const;

type Query = `${(typeof OPERATORS)[number]} ${Breakpoint}`;
type Matches = Readonly<Partial<Record<Query, boolean>>>;

/** Returns the answers to all queries for a window of this width. */
export function matchesOfWidth(width: number): Matches {
	const matches: Partial<Record<Query, boolean>> = {};
	for (const breakpoint of Object.keys(BREAKPOINTS) as Breakpoint[]) {
		for (const operator of OPERATORS) {
			matches[`${operator} ${breakpoint}`] = matchesBreakpoint(width, breakpoint, operator);
		}
	}
	return matches;
}

const setIsMatching = (values: Matches) => ({ type: 'SET_IS_MATCHING', values }) as const;

function reducer(state: Matches = {}, action: ReturnType<typeof setIsMatching>): Matches {
	// The state usually stays the same object, because most steps of a resize cross no breakpoint.
	return action.type === 'SET_IS_MATCHING' && !isShallowEqual(state, action.values)
		? action.values
		: state;
}

/**
 * Whether the window matches a query such as "< medium" or ">= large". The name of a breakpoint alone stands
 * for a window that is at least as wide. Any other query never matches.
 */
function isViewportMatch(state: Matches, query: string): boolean {
	const key = query.includes(' ') ? query : `>= ${query}`;
	return state[key as Query] === true;
}

export const store = createStore('core/viewport', {
	reducer,
	actions: { setIsMatching },
	selectors: { isViewportMatch },
});

register(store);
