/**
 * The native side of the animation package. It passes events to worklets, and the styles that worklets
 * compute to views.
 */
import { eventObservers } from '../fabric/events';
import { setNativeProps } from '../fabric/tree';
import { dispatchCommand } from '../fabric/ui-manager';
import type { Props, ShadowNode } from '../fabric/view';
import { now } from '../runtime/loop';
import { scope, setup } from '../runtime/setup';
import { lenient } from './module';
import { onUI, ui } from './ui-runtime';
import { type Handle, open } from './worklets';

const ANY_VIEW = -1;

const handlers = new Map<number, { worklet: Handle; name: string; tag: number }>();
let lastHandler = 0;

eventObservers.push((view, type, event) => {
	for (const { worklet, name, tag } of handlers.values()) {
		if (name !== type.replace(/^top/, 'on') || (tag !== view.tag && tag !== ANY_VIEW)) continue;
		const data = { eventName: name, ...event };
		onUI(() => open<(time: number, event: Props) => void>(worklet, ui)(now(), data));
	}
});

export const reanimatedModule = lenient({
	installTurboModule() {
		scope._REANIMATED_VERSION_CPP = setup.reanimated.version;
		scope._REANIMATED_IS_REDUCED_MOTION = false;
		scope.__reanimatedModuleProxy = lenient({
			getStaticFeatureFlag: (name: string) => Boolean(setup.reanimated.flags[name]),
			registerEventHandler(worklet: Handle, name: string, tag: number) {
				handlers.set(++lastHandler, { worklet, name, tag });
				return lastHandler;
			},
			unregisterEventHandler: (id: number) => void handlers.delete(id),
			getSettledUpdates: () => [],
		});
		Object.assign(ui, {
			_updateProps(changes: { shadowNodeWrapper: ShadowNode; updates: Props }[]) {
				for (const change of changes) setNativeProps(change.shadowNodeWrapper, change.updates);
			},
			_dispatchCommand: dispatchCommand,
			_measure({ view: { box, frame } }: ShadowNode) {
				return { ...box, pageX: frame.x, pageY: frame.y };
			},
			_maybeFlushUIUpdatesQueue() {},
			_notifyAboutProgress() {},
			_notifyAboutEnd() {},
			_setGestureStateSync() {},
		});
		return true;
	},
});
