import { PinnedPopover } from '@veltrane/components/browser';
import { useMergeRefs } from '@veltrane/compose';
import { clsx } from 'clsx';
import { type CSSProperties, type ReactNode, type Ref, useMemo } from 'react';
import type { EditorStyle } from '../../styles/sheet/output';
import { CANVAS_SLOT } from '../overlays/block-popover';
import { EditorStyles } from '../styles/editor-styles';
import { useClicksBesideText } from './click-beside-text';
import { OnPage, useColorsOfPage } from './page-colors';
import './canvas.css';

export interface BlockCanvasProps {
	/** Whether the content has a frame of its own, with the style, scale and padding of `iframeProps`. */
	shouldIframe?: boolean;
	contentRef?: Ref<HTMLDivElement>;
	/** Style sheets for the content. They don't affect the rest of the page. */
	styles?: readonly EditorStyle[];
	height?: CSSProperties['height'];
	iframeProps?: { style?: CSSProperties; scale?: number | 'default'; frameSize?: number | string };
	children?: ReactNode;
}

const ZOOMED_OUT = 0.6;

const WIDTH_QUERY =
	/@media\s*(?:(?:only\s+)?(?:screen|all)\s+and\s*)?((?:\((?![^()]*device)[^()]*width[^()]*\)\s*(?:and\s*)?)+)\{/g;

const framed = new WeakMap<EditorStyle, EditorStyle>();

/**
 * Returns the style sheet with its media queries for the window's width replaced by container queries, so
 * that they match the frame's width.
 */
function toFramed(style: EditorStyle): EditorStyle {
	const css = style.css?.replace(WIDTH_QUERY, '@container canvas $1{');
	if (css === style.css) return style;
	// The same style always gives the same object, as `transformStyles` caches scoped sheets by object.
	if (!framed.has(style)) framed.set(style, { ...style, css });
	return framed.get(style)!;
}

/**
 * The area in which blocks are edited. Its frame is an element and no iframe, because the blocks' views
 * receive only the events of this document.
 */
export function ExperimentalBlockCanvas({
	shouldIframe = true,
	contentRef,
	styles,
	height,
	iframeProps = {},
	children,
}: BlockCanvasProps) {
	const { style, scale, frameSize } = shouldIframe ? iframeProps : {};
	const sheets = useMemo(
		() => (shouldIframe ? styles?.map(toFramed) : styles),
		[shouldIframe, styles],
	);
	const colorsRef = useColorsOfPage(sheets);
	return (
		<div
			className={clsx('block-editor-block-canvas', shouldIframe && 'is-framed')}
			style={{ height, padding: frameSize, ...style }}
		>
			<EditorStyles styles={sheets} scope=".editor-styles-wrapper" />
			<div
				ref={useMergeRefs([contentRef, colorsRef])}
				className="editor-styles-wrapper"
				style={{ zoom: scale === 'default' ? ZOOMED_OUT : scale }}
				{...useClicksBesideText()}
			>
				<OnPage>{children}</OnPage>
				<PinnedPopover.Slot name={CANVAS_SLOT} />
			</div>
		</div>
	);
}

const DEVICES: Readonly<Record<string, CSSProperties>> = {
	Tablet: { width: 780, maxHeight: 1024 },
	Mobile: { width: 360, maxHeight: 768 },
};

/** Returns the style that gives a canvas the size of a device, or undefined for a desktop. */
export const useResizeCanvas = (deviceType?: string): CSSProperties | undefined => {
	const size = DEVICES[deviceType ?? ''];
	return (
		size && { ...size, maxWidth: '100%', margin: 'auto', outline: '1px solid var(--kit-outline)' }
	);
};
