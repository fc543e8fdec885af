type Reducers = Readonly<Record<string, (state: never, action: never) => unknown>>;

type CombinedState<Map extends Reducers> = { [Key in keyof Map]: ReturnType<Map[Key]> };
type CombinedAction<Map extends Reducers> = Map[keyof Map] extends (
	state: never,
	action: infer Action,
) => unknown
	? Action
	: never;

/**
 * Combines one reducer for each key of a state into one for the whole state. It returns the previous state if
 * no key has changed.
 */
export function combineReducers<Map extends Reducers>(
	reducers: Map,
): (state: CombinedState<Map> | undefined, action: CombinedAction<Map>) => CombinedState<Map> {
	// This loop avoids `Object.entries`: a phone takes each pair apart through an iterator, and the loop runs
	// for every action.
	const keys = Object.keys(reducers) as (keyof Map)[];
	return (state, action) => {
		let next: CombinedState<Map> | undefined;
		for (const key of keys) {
			const reduce = reducers[key] as (state: unknown, action: unknown) => never;
			const before = state?.[key];
			const after = reduce(before, action);
			if (after !== before || !state) {
				next ??= { ...state } as CombinedState<Map>;
				next[key] = after;
			}
		}
		return next ?? state ?? ({} as CombinedState<Map>);
	};
}
