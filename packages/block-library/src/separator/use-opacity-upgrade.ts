import { store } from '@veltrane/block-editor/store';
import { useDispatch } from '@veltrane/data/react';
import { useEffect, useRef } from 'react';
import type { SeparatorAttributes } from './index';

/**
 * Updates the opacity of a separator from an earlier version when the user changes its colour. From then on,
 * its opacity is that of its colour.
 */
export function useOpacityUpgrade(
	{ opacity, backgroundColor, style }: SeparatorAttributes,
	setAttributes: (attributes: Partial<SeparatorAttributes>) => void,
): void {
	const { __unstableMarkNextChangeAsNotPersistent: changeSilently } = useDispatch(store);
	const color: string | undefined = backgroundColor || style?.color?.background;
	const shown = useRef({ opacity, color });
	useEffect(() => {
		const { opacity: previousOpacity, color: previousColor } = shown.current;
		shown.current = { opacity, color };
		// Undoing the change of the colour also restores the opacity "css", which must then stay.
		if (opacity === 'css' && previousOpacity === 'css' && color !== previousColor) {
			changeSilently();
			setAttributes({ opacity: 'alpha-channel' });
		}
	}, [opacity, color, changeSilently, setAttributes]);
}
