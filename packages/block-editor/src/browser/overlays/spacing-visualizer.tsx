import { isShallowEqual } from '@veltrane/is-shallow-equal';
import { type CSSProperties, type ReactNode, useEffect, useRef, useState } from 'react';
import type { StyleTree } from '../../styles/config/types';
import { useBlockElement } from '../canvas/block-refs';
import { ALL_SIDES } from '../styles/spacing-sides';
import { BlockPopoverCover, CANVAS_SLOT } from './block-popover';
import { afterPaint, getComputedCSS } from './measure';

interface VisualizerProps {
	clientId: string;
	/** The block's style. */
	value?: StyleTree;
	/** Shows the spacing all the time, and not only for a moment after a change. */
	forceShow?: boolean;
}

type Spacing = 'padding' | 'margin';

const SHOWN_FOR = 400;

/**
 * Returns the style of a frame that is as thick as the spacing: inside the block's border for a padding, or
 * outside of it for a margin.
 */
function getFrame(element: HTMLElement, spacing: Spacing): CSSProperties {
	const lengths = ALL_SIDES.map((side) => getComputedCSS(element, `${spacing}-${side}`) || '0px');
	// A margin may be negative, but the width of a border can't.
	const widths = lengths.map((length) => (length.startsWith('-') ? '0px' : length));
	return {
		borderWidth: widths.join(' '),
		inset:
			spacing === 'margin'
				? widths.map((width) => `-${width}`).join(' ')
				: getComputedCSS(element, 'border-width'),
	};
}

/** Whether the value has changed within the last `SHOWN_FOR` milliseconds. */
function useHasJustChanged(value: unknown, isPaused?: boolean): boolean {
	const [hasChanged, setHasChanged] = useState(false);
	const known = useRef(value);
	useEffect(() => {
		if (isPaused || isShallowEqual(value, known.current)) return undefined;
		known.current = value;
		setHasChanged(true);
		const timer = setTimeout(() => setHasChanged(false), SHOWN_FOR);
		return () => {
			clearTimeout(timer);
			setHasChanged(false);
		};
	}, [value, isPaused]);
	return hasChanged;
}

function SpacingVisualizer({
	clientId,
	value,
	forceShow,
	spacing,
}: VisualizerProps & { spacing: Spacing }): ReactNode {
	const element = useBlockElement(clientId);
	const watched = value?.spacing?.[spacing];
	const [frame, setFrame] = useState<CSSProperties>();
	useEffect(
		() => (element ? afterPaint(() => setFrame(getFrame(element, spacing))) : undefined),
		// oxlint-disable-next-line react/exhaustive-deps -- the element follows these, unseen by the effect
		[element, spacing, watched, forceShow],
	);
	return (
		(useHasJustChanged(watched, forceShow) || forceShow) && (
			<BlockPopoverCover clientId={clientId} __unstablePopoverSlot={CANVAS_SLOT}>
				<div className="block-editor__spacing-visualizer" style={frame} />
			</BlockPopoverCover>
		)
	);
}

/** Tints a block's padding for a moment when the padding changes. */
export const PaddingVisualizer = (props: VisualizerProps): ReactNode => (
	<SpacingVisualizer {...props} spacing="padding" />
);

/** Tints a block's margin for a moment when the margin changes. */
export const MarginVisualizer = (props: VisualizerProps): ReactNode => (
	<SpacingVisualizer {...props} spacing="margin" />
);
