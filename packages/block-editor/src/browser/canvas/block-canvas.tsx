import { PinnedPopover } from '@veltrane/components/browser';
import { clsx } from 'clsx';
import { type CSSProperties, type ReactNode, type Ref, useMemo } from 'react';
import type { EditorStyle } from '../../styles/sheet/output';
import { CANVAS_SLOT } from '../overlays/block-popover';
import { EditorStyles } from '../styles/editor-styles';
import './canvas.css';

export interface BlockCanvasProps {
	/** Whether the content stands in a frame of its own, which `iframeProps` shape. */
	shouldIframe?: boolean;
	contentRef?: Ref<HTMLDivElement>;
	/** They apply to the content alone. */
	styles?: readonly EditorStyle[];
	height?: CSSProperties['height'];
	iframeProps?: { style?: CSSProperties; scale?: number | 'default'; frameSize?: number | string };
	children?: ReactNode;
}

const ZOOMED_OUT = 0.6;

const WIDTH_QUERY =
	/@media\s*(?:(?:only\s+)?(?:screen|all)\s+and\s*)?((?:\((?![^()]*device)[^()]*width[^()]*\)\s*(?:and\s*)?)+)\{/g;

const framed = new WeakMap<EditorStyle, EditorStyle>();

/** The sheet with its rules for a window's widths asking the frame, which stands for the window. */
function toFramed(style: EditorStyle): EditorStyle {
	const css = style.css?.replace(WIDTH_QUERY, '@container canvas $1{');
	if (css === style.css) return style;
	// The same object each time: what was scoped is known by it.
	if (!framed.has(style)) framed.set(style, { ...style, css });
	return framed.get(style)!;
}

/** Where blocks are edited. Its frame is no document of its own: the blocks' views hear only this one's events. */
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
	return (
		<div
			className={clsx('block-editor-block-canvas', shouldIframe && 'is-framed')}
			style={{ height, padding: frameSize, ...style }}
		>
			<EditorStyles styles={sheets} scope=".editor-styles-wrapper" />
			<div
				ref={contentRef}
				className="editor-styles-wrapper"
				style={{ zoom: scale === 'default' ? ZOOMED_OUT : scale }}
			>
				{children}
				<PinnedPopover.Slot name={CANVAS_SLOT} />
			</div>
		</div>
	);
}

const DEVICES: Readonly<Record<string, CSSProperties>> = {
	Tablet: { width: 780, maxHeight: 1024 },
	Mobile: { width: 360, maxHeight: 768 },
};

/** The style that gives a frame the size of a device; none for a desktop. */
export const useResizeCanvas = (deviceType?: string): CSSProperties | undefined => {
	const size = DEVICES[deviceType ?? ''];
	return (
		size && { ...size, maxWidth: '100%', margin: 'auto', outline: '1px solid var(--kit-outline)' }
	);
};
