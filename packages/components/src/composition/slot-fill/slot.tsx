import { Children, Fragment, useContext, useLayoutEffect, useReducer, useState } from 'react';
import type { ReactNode } from 'react';

import { SlotFillContext } from './provider';
import type { SlotName, FillProps, SlotInstance } from './registry';

export interface SlotProps {
	name: SlotName;
	/** The argument for fills whose children are a function. */
	fillProps?: FillProps;
	/** Renders the fills in its own way. Each entry contains the elements of one fill. */
	children?: (fills: ReactNode[][]) => ReactNode;
	/** Accepted for compatibility with the browser edition; it has no effect on a phone. */
	bubblesVirtually?: boolean;
}

const NO_FILL_PROPS: FillProps = {};

/** Shows the fills of the same name. */
export function Slot({ name, fillProps = NO_FILL_PROPS, children }: SlotProps) {
	const { registerSlot, unregisterSlot, getFills } = useContext(SlotFillContext);
	const [, forceUpdate] = useReducer((count: number) => count + 1, 0);
	const [instance] = useState<SlotInstance>(() => ({ forceUpdate }));

	useLayoutEffect(() => {
		registerSlot(name, instance);
		return () => unregisterSlot(name, instance);
	}, [name, instance, registerSlot, unregisterSlot]);

	const records = getFills(name, instance);
	useLayoutEffect(() => {
		// Fills that were mounted together with the slot have registered only after the slot was rendered, so
		// the slot renders once more.
		if (getFills(name, instance) !== records) forceUpdate();
	}, [name, instance, records, getFills]);

	const fills = records
		.map(({ key, children: content }) => ({
			key,
			elements: Children.toArray(typeof content === 'function' ? content(fillProps) : content),
		}))
		.filter(({ elements }) => elements.length > 0);

	if (typeof children === 'function') {
		return children(fills.map(({ elements }) => elements));
	}
	return fills.map(({ key, elements }) => <Fragment key={key}>{elements}</Fragment>);
}
