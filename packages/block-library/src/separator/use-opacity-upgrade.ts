import { store } from '@veltrane/block-editor/store';
import type { BlockAttributeValues } from '@veltrane/blocks';
import { useDispatch } from '@veltrane/data/react';
import { useEffect, useRef } from 'react';

/** A line from before lines were as opaque as their colour becomes one of today once it gets another colour. */
export function useOpacityUpgrade(
	{ opacity, backgroundColor, style }: BlockAttributeValues,
	setAttributes: (attributes: BlockAttributeValues) => void,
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
