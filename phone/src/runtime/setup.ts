interface Library {
	version: string;
	flags: Record<string, boolean>;
}

/** A type in the spec of a native view, as React Native's codegen describes it. */
export interface SpecType {
	type: string;
	properties?: SpecProperty[];
	elementType?: SpecType;
}

export interface SpecProperty {
	name: string;
	typeAnnotation: SpecType;
}

/**
 * Ways in which a host's rich-text view may differ from the sample in `docs/host`. Its contract allows all of
 * them.
 */
export const MANNERS = [
	/**
	 * The view's events don't say which text they edit. On iOS, such a view takes only texts without an event
	 * counter.
	 */
	'namesNoText',
	/** The phone reuses views, and a reused view continues its event counter. */
	'countsOn',
	/** The view knows few HTML elements. It shows and reports the words of the others without their tags. */
	'knowsFewTags',
	/** The view inserts a line break for Enter, unless `deleteEnter` is set. */
	'typesEnter',
	/** The view reports the new position of the caret before it reports the typed letter. */
	'tellsCaretFirst',
	/** The view reports texts that the editor has set, as if the user had typed them. */
	'tellsGivenTexts',
	/** The view reports selections that the editor has set, as if the user had made them. */
	'tellsGivenCarets',
	/** The view reports each position that the caret passes while it takes a new text. */
	'tellsPassedCarets',
	/** The view sends its own focus events in addition to those of React Native, as on Android. */
	'tellsFocusTwice',
	/**
	 * The view reports no more than it must: a size without `contentSize` around it, and null for what the
	 * clipboard lacks.
	 */
	'isTerse',
] as const;
export type Manner = (typeof MANNERS)[number];

/** The data that the runner passes to the simulated native side before anything runs. */
export interface Setup {
	platform: 'ios' | 'android';
	/**
	 * What the caller of the run passes to the scenarios. `only` selects scenarios by a part of their name,
	 * `seeds` replaces the usual seeds of the random sessions, and `manners` sets how the host's rich-text
	 * view behaves. `device` holds what differs from the usual phone.
	 */
	parameters: {
		only?: string;
		seeds?: readonly number[];
		manners?: readonly Manner[];
		device?: Partial<Device>;
	} & Record<string, unknown>;
	/** The argument types of each method in the spec of the host's native module. */
	bridge: Record<string, string[]>;
	/** The properties in the spec of the host's rich-text view. */
	marquet: SpecProperty[];
	/** The files of the bundle's modules. A module's id is its index in this list. */
	modules: string[];
	reactNative: string;
	worklets: Library;
	reanimated: Library;
}

/** The engine's global object, which the bundle and the native side use to exchange functions. */
export const scope = globalThis as unknown as Record<string, unknown>;

export const setup = scope.phoneSetup as Setup;

export const isIOS = setup.platform === 'ios';

const usualDevice = {
	width: 390,
	height: 800,
	/**
	 * The factor by which the user has enlarged all texts. Call `setTextSize` to change it while the editor
	 * runs.
	 */
	textSize: 1,
	/**
	 * Positions and sizes are rounded to these pixels. With 0 they aren't rounded, which makes the layout
	 * much faster.
	 */
	pixelsPerPoint: 3,
	scheme: 'light' as 'light' | 'dark',
	insets: { top: 0, left: 0, right: 0, bottom: 34 },
	keyboardHeight: 300,
	/** Whether the phone's language is written from right to left. */
	isRTL: false,
	/** Whether the host's native module has its constant as a property, instead of a `getConstants` method. */
	hasOldStyleBridge: false,
	/**
	 * How the host's rich-text view behaves. After each scenario, the value that the file has set is
	 * restored.
	 */
	manners: setup.parameters.manners ?? ([] as readonly Manner[]),
	/**
	 * Returns how many milliseconds the next message between the native side and the script takes. If this is
	 * set, events reach the script late and texts reach their views late, so that they may cross.
	 */
	lag: undefined as (() => number) | undefined,
	/** How many milliseconds the next picture needs until its size is known. */
	loading: undefined as (() => number) | undefined,
	/** Returns how many milliseconds the script works on an event. */
	cost: undefined as ((type: string, event: Record<string, unknown>) => number) | undefined,
	/** The share of `cost` that the script spends after React has committed the result. */
	after: 0.3,
	/**
	 * Whether to check what native views receive and to record the modules that run. Measurements turn this
	 * off to get an exact clock.
	 */
	isStrict: true,
};

export type Device = typeof usualDevice;

/** The simulated device. A file of scenarios may change it at its top, before the bundle is loaded. */
export const device: Device = { ...usualDevice, ...setup.parameters.device };

/** Returns the size of the window in the form in which React Native receives it. */
export function describeWindow() {
	const { width, height, pixelsPerPoint, textSize } = device;
	return { width, height, scale: pixelsPerPoint || 3, fontScale: textSize };
}
