import { useEvent } from '@veltrane/compose';
import { createContext, useContext, useEffect, useLayoutEffect, useState } from 'react';
import { Platform } from 'react-native';

import { noteSheet } from '../closing-sheets';

type Show = () => void;

/**
 * Manages the sheets that open over the same screen, or over the same sheet. iOS shows only one of them at a
 * time, and never shows a sheet that opens while another one is still there. So the new sheet has to wait
 * until the other one has gone.
 */
export function createStage() {
	let entered: readonly Show[] = [];
	return {
		enter(show: Show) {
			if (entered.includes(show)) {
				return;
			}
			entered = [...entered, show];
			if (Platform.OS !== 'ios' || entered[0] === show) {
				show();
			}
		},
		leave(show: Show) {
			const wasFirst = entered[0] === show;
			entered = entered.filter((other) => other !== show);
			if (Platform.OS === 'ios' && wasFirst) {
				entered[0]?.();
			}
		},
	};
}

export const StageContext = createContext(createStage());

/** Returns whether a sheet is rendered, which it still is between its closing and `onGone`. */
export function usePresence(isVisible: boolean): [isPresent: boolean, onGone: () => void] {
	const stage = useContext(StageContext);
	const [isPresent, setIsPresent] = useState(false);
	const show = useEvent(() => setIsPresent(true));

	useLayoutEffect(() => {
		if (isVisible) {
			noteSheet(show, 'open');
			stage.enter(show);
		} else if (isPresent) {
			noteSheet(show, 'closing');
		} else {
			noteSheet(show, 'gone');
			stage.leave(show);
		}
	}, [isPresent, isVisible, show, stage]);
	useEffect(
		() => () => {
			noteSheet(show, 'gone');
			stage.leave(show);
		},
		[show, stage],
	);

	const onGone = useEvent(() => {
		// The sheet may have been opened again in the meantime.
		if (!isVisible) {
			setIsPresent(false);
		}
	});
	return [isPresent, onGone];
}
