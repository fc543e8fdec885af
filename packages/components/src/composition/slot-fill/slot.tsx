import { Children, Fragment, useContext, useLayoutEffect, useReducer, useState } from 'react';
import type { ReactNode } from 'react';

import { SlotFillContext } from './provider';
import type { SlotName, FillProps, SlotInstance } from './registry';

export interface SlotProps {
	name: SlotName;
	/** Handed to fills whose content is a function. */
	fillProps?: FillProps;
	/** Draws the fills in a way of its own; each entry is one fill's list of elements. */
	children?: (fills: ReactNode[][]) => ReactNode;
	/** Accepted for the sake of the browser edition; a phone has only one way. */
	bubblesVirtually?: boolean;
}

const NO_FILL_PROPS: FillProps = {};

/** The place in which the fills of the same name are shown. */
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
		// Fills that are new as well were registered only now.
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
