/**
 * Transfers values between the two runtimes. Each value is represented by a handle, whose recipe rebuilds the
 * value in a runtime.
 */
import { post } from '../runtime/loop';
import { natively } from '../runtime/meter';
import { fault } from '../runtime/report';
import { scope, setup } from '../runtime/setup';
import { lenient } from './module';
import { callIn, evaluate, onUI, type Runtime, ui } from './ui-runtime';

export type Handle = object;
type Handles = Record<string, Handle>;
type Recipe = (runtime: Runtime) => unknown;
type Work = (...parameters: unknown[]) => Handle | undefined;

const recipes = new WeakMap<object, Recipe>();
/** The script's functions, by the placeholders that represent them in the UI runtime. */
const originals = new WeakMap<object, Work>();
/** The shared values, which both runtimes can read and write. */
const cells = new WeakMap<Handle, { value: Handle }>();

function handleOf(recipe: Recipe): Handle {
	const handle = { __serializableRef: true };
	recipes.set(handle, recipe);
	return handle;
}

/** Creates a handle whose value is built only once in each runtime. */
function keeping(recipe: Recipe): Handle {
	const kept = new Map<Runtime, unknown>();
	return handleOf((runtime) => {
		if (!kept.has(runtime)) kept.set(runtime, recipe(runtime));
		return kept.get(runtime);
	});
}

export const open = <Value>(handle: Handle | undefined, runtime: Runtime) =>
	(handle && recipes.get(handle)!(runtime)) as Value;

const openList = (handles: Handle[], runtime: Runtime) => handles.map((one) => open(one, runtime));
const openRecord = (handles: Handles, runtime: Runtime) =>
	Object.fromEntries(Object.entries(handles).map(([key, one]) => [key, open(one, runtime)]));

const plain = (value?: unknown) => handleOf(() => value);
const alias = (known: object) => handleOf(recipes.get(known)!);
const unpacked = (handles: Handles) =>
	keeping((runtime) => callIn(runtime, '__valueUnpacker', openRecord(handles, runtime)));

function record(handles: Handles, isKept: boolean, source?: object): Handle {
	if (source && recipes.has(source)) return alias(source);
	return (isKept ? keeping : handleOf)((runtime) => openRecord(handles, runtime));
}

const serializers = {
	createSerializableString: plain,
	createSerializableNumber: plain,
	createSerializableBoolean: plain,
	createSerializableBigInt: plain,
	createSerializableHostObject: plain,
	createSerializableUndefined: () => plain(),
	createSerializableNull: () => plain(null),
	createSerializableObject: record,
	createSerializableInitializer: unpacked,
	createSerializableWorklet: unpacked,
	createSerializableArray: (handles: Handle[], isKept: boolean) =>
		(isKept ? keeping : handleOf)((runtime) => openList(handles, runtime)),
	createSerializableMap: (keys: Handle[], values: Handle[]) =>
		handleOf(
			(runtime) => new Map(keys.map((key, at) => [open(key, runtime), open(values[at], runtime)])),
		),
	createSerializableSet: (values: Handle[]) =>
		handleOf((runtime) => new Set(openList(values, runtime))),
	createSerializableRegExp: (source: string, flags: string) =>
		handleOf(() => new RegExp(source, flags)),
	createSerializableError: (name: string, message: string) =>
		handleOf(() => Object.assign(new Error(message), { name })),
	createSerializableLEGACY(value: Handles | null, source?: object) {
		if (!value || typeof value !== 'object') return plain(value);
		const isWorklet = typeof source === 'function' && value.__workletHash;
		return isWorklet ? unpacked(value) : record(value, false, source);
	},
	/**
	 * In the UI runtime, the function is represented by a placeholder. It can be passed back to the script,
	 * but throws if it is called.
	 */
	createSerializableNonWorkletFunction(original: Work) {
		const handle: Handle = keeping((runtime) => {
			if (runtime === scope) return original;
			const guard = callIn(ui, '__remoteFunctionUnpacker', original.name) as object;
			originals.set(guard, original);
			recipes.set(guard, recipes.get(handle)!);
			return guard;
		});
		return handle;
	},
	createShareable(_host: number, initial: Handle, _isSync: boolean, decorate: Handle) {
		const handle: Handle = keeping((runtime) => {
			if (runtime === scope) return handle;
			const value = callIn(ui, '__shareableHostUnpacker', open(initial, ui), open(decorate, ui));
			recipes.set(value as object, recipes.get(handle)!);
			return value;
		});
		return handle;
	},
	createSynchronizable(value: Handle) {
		const cell = { value };
		const handle: Handle = keeping((runtime) => {
			if (runtime === scope) return handle;
			const twin = alias(handle);
			cells.set(twin, cell);
			return callIn(ui, '__synchronizableUnpacker', twin);
		});
		cells.set(handle, cell);
		// The package would copy a plain object, so the handle gets another prototype.
		return Object.setPrototypeOf(handle, {});
	},
};

function callScript(work: Work, parameters: () => unknown[]): void {
	post(() => (originals.get(work) ?? work)(...parameters()));
}

/** Returns the native module of the worklets package for one of the two runtimes. */
function moduleIn(runtime: Runtime) {
	const runOnUI = (work: Handle) => onUI(() => open<Work>(work, ui)());
	const read = (handle: Handle) => open(cells.get(handle)!.value, runtime);
	return lenient({
		...serializers,
		// The texts come in groups of three: code, file name and source map.
		loadUnpackersWithCode(...texts: string[]) {
			for (const code of texts.filter((_, at) => at % 3 === 0)) {
				natively(() => evaluate(code).call({ __closure: {} }));
			}
		},
		synchronizableGetDirty: read,
		synchronizableGetBlocking: read,
		synchronizableSetBlocking: (handle: Handle, value: Handle) =>
			void (cells.get(handle)!.value = value),
		scheduleOnUI: (works: Handle) =>
			post(() => onUI(() => open<Work[]>(works, ui).forEach((work) => work()))),
		scheduleOnRuntimeWithId: (_id: number, work: Handle) => post(() => runOnUI(work)),
		runOnUISync: (work: Handle) => open(runOnUI(work), runtime),
		runOnRuntimeSyncWithId: (_id: number, work: Handle) => open(runOnUI(work), runtime),
		scheduleOnRN: (work: Work, parameters?: Handle) =>
			callScript(work, () => open<unknown[] | undefined>(parameters, scope) ?? []),
		handlePromise: (work: Work, value: Handle) => callScript(work, () => [open(value, scope)]),
		reportFatalErrorOnJS: (message: string) => fault(`In a worklet: ${message}`),
		getStaticFeatureFlag: (name: string) => Boolean(setup.worklets.flags[name]),
		getUIRuntimeHolder: () => ({}),
		getUISchedulerHolder: () => ({}),
	});
}

export const workletsModule = lenient({
	installTurboModule() {
		scope.__workletsModuleProxy = moduleIn(scope);
		scope._WORKLETS_VERSION_CPP = setup.worklets.version;
		ui.__workletsModuleProxy = moduleIn(ui);
		for (const [name, create] of Object.entries(serializers)) ui[`_${name}`] = create;
		ui._createSerializableSynchronizable = alias;
		return true;
	},
});
