/** The simulated native half of React Native's renderer. */
import { sendAccessibilityEvent } from '../modules/screen-reader';
import { counts, natively } from '../runtime/meter';
import { device, scope } from '../runtime/setup';
import { checkChild, checkStyle, checkValues } from './checks';
import { currentEventPriority, priorities, registerEventHandler } from './events';
import { measuring } from './measuring';
import { addCommand, commit, viewsByTag } from './tree';
import { behaviours, type Fiber, type Props, type ShadowNode, View } from './view';

function nodeOf(view: View, props: Props, children: ShadowNode[]) {
	// Because of this key, worklets get the node itself instead of a copy, as they do with any native object.
	return { REANIMATED_MAGIC_KEY: true, view, props, children };
}

function clone({ view, props }: ShadowNode, children: ShadowNode[], changes?: Props): ShadowNode {
	counts.cloned++;
	if (changes && device.isStrict) checkValues(view, changes);
	return nodeOf(view, changes ? { ...props, ...changes } : props, children);
}

export function dispatchCommand({ view }: ShadowNode, name: string, parameters: never[]): void {
	const run = () => {
		if (view.node) behaviours.get(view.name)?.commands?.[name]?.(view, ...parameters);
	};
	addCommand(() => natively(run));
}

scope.nativeFabricUIManager = {
	...measuring,
	createNode(tag: number, name: string, _root: number, props: Props | null, fiber: Fiber) {
		const view = new View(tag, name, fiber);
		counts.created++;
		if (device.isStrict) {
			checkValues(view, props ?? {});
			checkStyle(view, props ?? {});
		}
		return nodeOf(view, props ?? {}, []);
	},
	cloneNode: (node: ShadowNode) => clone(node, [...node.children]),
	cloneNodeWithNewChildren: (node: ShadowNode) => clone(node, []),
	cloneNodeWithNewProps: (node: ShadowNode, props: Props) => clone(node, [...node.children], props),
	cloneNodeWithNewChildrenAndProps: (node: ShadowNode, props: Props) => clone(node, [], props),
	appendChild(parent: ShadowNode, child: ShadowNode) {
		checkChild(parent, child);
		parent.children.push(child);
	},
	createChildSet: () => [],
	appendChildToSet: (set: ShadowNode[], child: ShadowNode) => void set.push(child),
	completeRoot: commit,
	dispatchCommand,
	registerEventHandler,
	findShadowNodeByTag_DEPRECATED: (tag: number) => viewsByTag.get(tag)?.node ?? null,
	setIsJSResponder() {},
	sendAccessibilityEvent,
	configureNextLayoutAnimation() {},
	unstable_DefaultEventPriority: priorities.default,
	unstable_DiscreteEventPriority: priorities.discrete,
	unstable_ContinuousEventPriority: 2,
	unstable_IdleEventPriority: 3,
	unstable_getCurrentEventPriority: currentEventPriority,
};
