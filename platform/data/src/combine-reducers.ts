type Reducers = Readonly<Record<string, (state: never, action: never) => unknown>>;

type CombinedState<Map extends Reducers> = { [Key in keyof Map]: ReturnType<Map[Key]> };
type CombinedAction<Map extends Reducers> = Map[keyof Map] extends (
	state: never,
	action: infer Action,
) => unknown
	? Action
	: never;

/** One reducer for a state of many keys; it returns the previous state when no key changed. */
export function combineReducers<Map extends Reducers>(
	reducers: Map,
): (state: CombinedState<Map> | undefined, action: CombinedAction<Map>) => CombinedState<Map> {
	// No pairs: a phone takes each apart through an iterator, and this runs at every action.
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
