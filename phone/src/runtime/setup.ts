interface Library {
	version: string;
	flags: Record<string, boolean>;
}

/** A type in a view's spec, as codegen describes it. */
export interface SpecType {
	type: string;
	properties?: SpecProperty[];
	elementType?: SpecType;
}

export interface SpecProperty {
	name: string;
	typeAnnotation: SpecType;
}

/** What a host's rich-text view may do otherwise than the one in our samples. All of it keeps to its contract. */
export const MANNERS = [
	/** It says with no event which of its texts that edits. On iOS such a view takes only texts without a counter. */
	'namesNoText',
	/** The phone uses views again, and their counters go on. */
	'countsOn',
	/** It doesn't know all of HTML: it shows the words, and reports them without the rest. */
	'knowsFewTags',
	/** It types Enter by itself, unless `deleteEnter` forbids that. */
	'typesEnter',
	/** It tells of its caret before it tells of the letter behind which that stands. */
	'tellsCaretFirst',
	/** It tells of texts that it was given as of those that were typed. */
	'tellsGivenTexts',
	/** It tells of carets that it was given as of those that a finger has put there. */
	'tellsGivenCarets',
	/** It tells of each place that its caret passes while it takes a text. */
	'tellsPassedCarets',
	/** It tells of its focus although React Native does that too, as on Android. */
	'tellsFocusTwice',
	/** It tells no more than it must: a size as a bare record, and null for what the clipboard lacks. */
	'isTerse',
] as const;
export type Manner = (typeof MANNERS)[number];

/** What the runner tells the native side before anything runs. */
export interface Setup {
	platform: 'ios' | 'android';
	/**
	 * What the caller of this run passes to its scenarios; `only` chooses them by a part of their name, `seeds` are those
	 * of the random sessions to play instead of the usual ones, `manners` those of the host's rich-text view.
	 */
	parameters: {
		only?: string;
		seeds?: readonly number[];
		manners?: readonly Manner[];
	} & Record<string, unknown>;
	/** The methods in the spec of the host's module, with the types of their arguments. */
	bridge: Record<string, string[]>;
	/** The properties of the rich-text view. */
	marquet: SpecProperty[];
	/** The files of the bundle's modules, by their ids. */
	modules: string[];
	reactNative: string;
	worklets: Library;
	reanimated: Library;
}

/** The engine's global object, through which the bundle and the native side find each other. */
export const scope = globalThis as unknown as Record<string, unknown>;

export const setup = scope.phoneSetup as Setup;

export const isIOS = setup.platform === 'ios';

/** The device as the bundle finds it; a file of scenarios may change it at its top. */
export const device = {
	width: 390,
	height: 800,
	/** How much larger than usual texts are; `setTextSize` changes it while the editor runs. */
	textSize: 1,
	/** The layout is rounded to pixels. With 0 it isn't, which spares most of its time. */
	pixelsPerPoint: 3,
	scheme: 'light' as 'light' | 'dark',
	insets: { top: 0, left: 0, right: 0, bottom: 34 },
	/** The host's module has its constant on itself, instead of `getConstants`. */
	hasOldStyleBridge: false,
	/** Those of the host's rich-text view. After each scenario they are again as its file has set them. */
	manners: setup.parameters.manners ?? ([] as readonly Manner[]),
	/**
	 * The milliseconds that the next message between the native side and the script takes. With this
	 * set, events come to the script late, and its texts to their views, so that the two cross.
	 */
	lag: undefined as (() => number) | undefined,
	/** How long the script works on an event. */
	cost: undefined as ((type: string, event: Record<string, unknown>) => number) | undefined,
	/** Which share of that comes after the drawing. */
	after: 0.3,
	/** Judges what reaches native views, and notes the modules that run. A measurement turns it off, for an exact clock. */
	isStrict: true,
};
