import { store } from '@veltrane/block-editor/store';
import { useDispatch } from '@veltrane/data/react';
import { useEffect, useRef } from 'react';
import type { SeparatorAttributes } from './index';

/** A line from before lines were as opaque as their colour becomes one of today once it gets another colour. */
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
		// Taking a colour back brings the old opacity back, too, and that has to stay.
		if (opacity === 'css' && previousOpacity === 'css' && color !== previousColor) {
			changeSilently();
			setAttributes({ opacity: 'alpha-channel' });
		}
	}, [opacity, color, changeSilently, setAttributes]);
}
