/** What a store's name alone, without its description, can say about its selectors and actions. */
// oxlint-disable-next-line typescript/no-explicit-any
export type Unchecked = any;

export type SelectorMap = Readonly<Record<string, (state: never, ...args: never[]) => unknown>>;
export type ActionMap = Readonly<Record<string, (...args: never[]) => unknown>>;

export interface Action {
	readonly type: string;
}

interface ResolverRules {
	/** True when the state holds the answer already, so that nothing has to be fetched. */
	isFulfilled?: (state: never, ...args: never[]) => boolean;
	/** Asked with every action for each argument list resolved so far; true fetches again at the next call. */
	shouldInvalidate?: (action: never, ...args: never[]) => boolean;
}

/** Fetches what the selector of the same name answers with; it runs like an action of the store. */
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
	/** What generator actions can yield, by action type; the result goes back into the generator. */
	readonly controls?: Readonly<Record<string, (action: never) => unknown>>;
	/** The keys of the state to keep between visits, once a registry has persistence. */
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

/** What every store can say about its resolvers. An argument list stands for the selector's call with it. */
export interface ResolutionSelectors {
	getResolutionState: (selector: string, args?: readonly unknown[]) => ResolutionStatus | undefined;
	getResolutionError: (selector: string, args?: readonly unknown[]) => unknown;
	hasStartedResolution: (selector: string, args?: readonly unknown[]) => boolean;
	hasFinishedResolution: (selector: string, args?: readonly unknown[]) => boolean;
	isResolving: (selector: string, args?: readonly unknown[]) => boolean;
	/** Like `isResolving`, but undefined when nothing was started. */
	getIsResolving: (selector: string, args?: readonly unknown[]) => boolean | undefined;
	/** The argument lists with a resolution, by selector. */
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

/** What dispatching an action gives: a function's own result at once, a generator's as a promise. */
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

/** The stores that others ask for by name, without importing their package: each adds its description here. */
export interface StoresByName {}

/** A store's selectors, by its description or its name; undefined for a name that nobody registered. */
export interface Select {
	<Selectors>(store: StoreDescriptor<Selectors, unknown>): BoundSelectors<Selectors>;
	<Name extends keyof StoresByName>(name: Name): SelectorsByName<Name>;
	(name: string): Unchecked;
}

/** A store's actions, by its description or its name; undefined for a name that nobody registered. */
export interface Dispatch {
	<Actions>(store: StoreDescriptor<unknown, Actions>): BoundActions<Actions>;
	<Name extends keyof StoresByName>(name: Name): ActionsByName<Name>;
	(name: string): Unchecked;
}

/** Like `Select`, but each selector gives a promise that waits for its resolver and fails with it. */
export interface ResolveSelect {
	<Selectors>(store: StoreDescriptor<Selectors, unknown>): ResolvingSelectors<Selectors>;
	(name: string): Unchecked;
}

export interface Registry {
	select: Select;
	dispatch: Dispatch;
	resolveSelect: ResolveSelect;
	/** Calls back after changes of the store, or of any store, until the returned function is called. */
	subscribe: (
		listener: () => void,
		store?: StoreDescriptor<unknown, unknown> | string,
	) => () => void;
	/** Runs the function; listeners hear of all its changes once, when the outermost batch ends. */
	batch<Result>(change: () => Result): Result;
	/** Makes the registry hold a store of its own; a name can be taken only once. */
	register: (store: StoreDescriptor<unknown, unknown>) => void;
	/** Puts what the plug-in returns in place of the registry's own functions. */
	use<Options extends [options?: object]>(plugin: Plugin<Options>, ...options: Options): void;
}

/** Gets the registry as it was before, so that its replacements can call what they replace. */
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
 * An action as a function over its store, private selectors and actions included. What it returns is
 * what the caller's dispatch returns, at once.
 */
export type Thunk<Result = void, Selectors = unknown, Actions = unknown> = (
	args: ThunkArgs<Selectors, Actions>,
) => Result;
