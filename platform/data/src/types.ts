/** The type of selectors and actions if only the name of the store is known, and not its description. */
// oxlint-disable-next-line typescript/no-explicit-any
export type Unchecked = any;

export type SelectorMap = Readonly<Record<string, (state: never, ...args: never[]) => unknown>>;
export type ActionMap = Readonly<Record<string, (...args: never[]) => unknown>>;

export interface Action {
	readonly type: string;
}

interface ResolverRules {
	/** Returns true if the state has the answer already, so that nothing has to be fetched. */
	isFulfilled?: (state: never, ...args: never[]) => boolean;
	/**
	 * Called with every action, for each argument list that was resolved so far. If it returns true, the
	 * selector's next call fetches again.
	 */
	shouldInvalidate?: (action: never, ...args: never[]) => boolean;
}

/** Fetches the data for the selector of the same name. A resolver runs like an action of the store. */
export type Resolver =
	| (((...args: never[]) => unknown) & ResolverRules)
	| ({ fulfill: (...args: never[]) => unknown } & ResolverRules);

/** A store as data: what it holds, how it is read and how it changes. */
export interface StoreOptions<Selectors = SelectorMap, Actions = ActionMap> {
	readonly reducer: (state: never, action: never) => unknown;
	readonly initialState?: unknown;
	readonly selectors?: Selectors;
	readonly actions?: Actions;
	readonly resolvers?: Readonly<Record<string, Resolver>>;
	/**
	 * The functions that handle what generator actions yield, by action type. Their result goes back into the
	 * generator.
	 */
	readonly controls?: Readonly<Record<string, (action: never) => unknown>>;
	/** The keys of the state that are kept between visits, if the registry uses `persistence`. */
	readonly persist?: readonly string[];
}

export interface StoreDescriptor<Selectors = SelectorMap, Actions = ActionMap> extends StoreOptions<
	Selectors,
	Actions
> {
	readonly name: string;
}

export type ResolutionStatus = 'resolving' | 'finished' | 'error';

type SelectorsByName<Name extends keyof StoresByName> =
	StoresByName[Name] extends StoreDescriptor<infer Selectors, unknown>
		? BoundSelectors<Selectors> | undefined
		: never;

export type ActionsByName<Name extends keyof StoresByName> =
	StoresByName[Name] extends StoreDescriptor<unknown, infer Actions>
		? BoundActions<Actions> | undefined
		: never;

/**
 * The selectors of every store that report the state of its resolvers. `selector` and `args` stand for one
 * call of a selector.
 */
export interface ResolutionSelectors {
	getResolutionState: (selector: string, args?: readonly unknown[]) => ResolutionStatus | undefined;
	getResolutionError: (selector: string, args?: readonly unknown[]) => unknown;
	hasStartedResolution: (selector: string, args?: readonly unknown[]) => boolean;
	hasFinishedResolution: (selector: string, args?: readonly unknown[]) => boolean;
	isResolving: (selector: string, args?: readonly unknown[]) => boolean;
	/** Like `isResolving`, but returns undefined if no resolution was started. */
	getIsResolving: (selector: string, args?: readonly unknown[]) => boolean | undefined;
	/** Returns the argument lists that have a resolution, by selector. */
	getCachedResolvers: () => Readonly<Record<string, readonly (readonly unknown[])[]>>;
}

export interface ResolutionActions {
	startResolutions: (selector: string, argumentLists: readonly (readonly unknown[])[]) => void;
	finishResolutions: (selector: string, argumentLists: readonly (readonly unknown[])[]) => void;
	finishResolution: (selector: string, args?: readonly unknown[]) => void;
	/** Forgets the resolution, so that the selector's next call fetches again. */
	invalidateResolution: (selector: string, args?: readonly unknown[]) => void;
}

type WithoutState<Selector> = Selector extends (state: never, ...args: infer Args) => infer Result
	? (...args: Args) => Result
	: never;

/**
 * The value that `dispatch` returns for an action: for a function its result, at once, and for a generator a
 * promise of its result.
 */
type Dispatched<Result> =
	Result extends Generator<unknown, infer Value>
		? Promise<Value>
		: Result extends (args: never) => infer Value
			? Value
			: Result;

export type BoundSelectors<Selectors> = {
	readonly [Name in keyof Selectors]: WithoutState<Selectors[Name]>;
} & ResolutionSelectors;

export type BoundActions<Actions> = {
	readonly [Name in keyof Actions]: Actions[Name] extends (...args: infer Args) => infer Result
		? (...args: Args) => Dispatched<Result>
		: never;
} & ResolutionActions;

export type ResolvingSelectors<Selectors> = {
	readonly [Name in keyof Selectors]: Selectors[Name] extends (
		state: never,
		...args: infer Args
	) => infer Result
		? (...args: Args) => Promise<Result>
		: never;
};

/**
 * The stores that other packages use by name, without importing them. Each of these stores adds its
 * description here.
 */
export interface StoresByName {}

/**
 * Returns a store's selectors, by its description or its name. Returns undefined for a name that isn't
 * registered.
 */
export interface Select {
	<Selectors>(store: StoreDescriptor<Selectors, unknown>): BoundSelectors<Selectors>;
	<Name extends keyof StoresByName>(name: Name): SelectorsByName<Name>;
	(name: string): Unchecked;
}

/**
 * Returns a store's actions, by its description or its name. Returns undefined for a name that isn't
 * registered.
 */
export interface Dispatch {
	<Actions>(store: StoreDescriptor<unknown, Actions>): BoundActions<Actions>;
	<Name extends keyof StoresByName>(name: Name): ActionsByName<Name>;
	(name: string): Unchecked;
}

/** Like `Select`, but each selector returns a promise that waits for its resolver and fails with it. */
export interface ResolveSelect {
	<Selectors>(store: StoreDescriptor<Selectors, unknown>): ResolvingSelectors<Selectors>;
	(name: string): Unchecked;
}

export interface Registry {
	select: Select;
	dispatch: Dispatch;
	resolveSelect: ResolveSelect;
	/**
	 * Calls `listener` after each change of the store, until the returned function is called. Without a
	 * store, follows all stores.
	 */
	subscribe: (
		listener: () => void,
		store?: StoreDescriptor<unknown, unknown> | string,
	) => () => void;
	/** Runs the function. Listeners are notified of all its changes once, when the outermost batch ends. */
	batch<Result>(change: () => Result): Result;
	/** Adds a store to this registry. Each name can be registered only once. */
	register: (store: StoreDescriptor<unknown, unknown>) => void;
	/** Replaces functions of the registry with those that the plug-in returns. */
	use<Options extends [options?: object]>(plugin: Plugin<Options>, ...options: Options): void;
}

/**
 * A function that gets the registry as it was before, so that its replacements can call the functions that
 * they replace.
 */
export type Plugin<Options extends [options?: object] = []> = (
	registry: Registry,
	...options: Options
) => Partial<Registry>;

export interface ThunkArgs<Selectors, Actions> {
	select: BoundSelectors<Selectors>;
	dispatch: BoundActions<Actions> & {
		<Result>(thunk: (args: never) => Result): Result;
		<Record extends Action>(action: Record): Record;
	};
	resolveSelect: ResolvingSelectors<Selectors>;
	registry: Registry;
}

/**
 * An action in the form of a function. It gets the selectors and actions of its store, including the private
 * ones. `dispatch` returns its result to the caller, at once.
 */
export type Thunk<Result = void, Selectors = unknown, Actions = unknown> = (
	args: ThunkArgs<Selectors, Actions>,
) => Result;
