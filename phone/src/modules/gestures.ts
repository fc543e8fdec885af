/** The native side of the gesture package, which refers to its gesture recognisers by numbers called tags. */
import { emit } from '../fabric/events';
import type { Props, View } from '../fabric/view';
import { lenient } from './module';

interface Recogniser {
	kind: string;
	tag: number;
	config: Props;
}

const recognisers = new Map<number, Recogniser>();

export const gestureModule = lenient({
	createGestureHandler(kind: string, tag: number, config: Props) {
		recognisers.set(tag, { kind, tag, config });
	},
	setGestureHandlerConfig(tag: number, config: Props) {
		recognisers.get(tag)!.config = config;
	},
	updateGestureHandlerConfig(tag: number, config: Props) {
		Object.assign(recognisers.get(tag)!.config, config);
	},
	dropGestureHandler: (tag: number) => void recognisers.delete(tag),
	installUIRuntimeBindings: () => true,
	getModuleId: () => 1,
});

const STATES = { failed: 1, began: 2, cancelled: 3, active: 4, ended: 5 };

const AT_REST = {
	numberOfPointers: 1,
	x: 0,
	y: 0,
	translationX: 0,
	translationY: 0,
	velocityX: 0,
	velocityY: 0,
};

type Kind = 'Pan' | 'LongPress' | 'Tap';

/** Returns the enabled gestures of a kind that a view and its ancestors have, from the inside out. */
export function gesturesAround(view: View, kind: Kind) {
	return view.lineage.flatMap((detector) =>
		((detector.props.handlerTags ?? []) as number[])
			.flatMap((tag) => recognisers.get(tag) ?? [])
			.filter((one) => one.kind.startsWith(kind) && one.config.enabled !== false)
			.map((one) => ({ ...one, detector })),
	);
}

/**
 * Finds the nearest enabled gesture of a kind on a view or its ancestors. Returns a function that moves the
 * gesture to its next state, with the finger's position in the window. On a phone, native code decides which
 * gesture wins a touch. Here the scenario decides.
 */
export function gestureAround(view: View, kind: Kind) {
	const [nearest] = gesturesAround(view, kind);
	if (!nearest) throw new Error(`There is no ${kind} gesture around ${view.toJSON()}.`);
	const { detector, tag, config } = nearest;
	const prefix = `topGestureHandler${config.dispatchesReanimatedEvents ? 'Reanimated' : ''}`;
	let oldState = 0;
	return (next: keyof typeof STATES, data: Partial<typeof AT_REST> = {}): void => {
		const state = STATES[next];
		const { x, y } = { ...AT_REST, ...data };
		// The detector has no size of its own, so its first child is measured.
		const corner = (detector.children[0] ?? detector).frame;
		const place = { absoluteX: x, absoluteY: y, x: x - corner.x, y: y - corner.y };
		const event = { handlerTag: tag, state, handlerData: { ...AT_REST, ...data, ...place } };
		if (state === oldState) emit(detector, `${prefix}Event`, event);
		else emit(detector, `${prefix}StateChange`, { ...event, oldState });
		oldState = state;
	};
}
