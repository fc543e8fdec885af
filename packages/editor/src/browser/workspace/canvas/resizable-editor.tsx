import { ResizableBox, Tooltip, VisuallyHidden } from '@veltrane/components/browser';
import { __ } from '@veltrane/i18n';
import { clsx } from 'clsx';
import { type ComponentProps, type ReactNode, useState } from 'react';

const MIN_WIDTH = 300;
const KEY_STEP = 20;

/** A handle at an edge of the canvas. The arrow key that points outwards makes the canvas wider. */
export function ResizeHandle({
	direction,
	resizeWidthBy,
	...props
}: ComponentProps<'button'> & { direction: string; resizeWidthBy: (pixels: number) => void }) {
	const helpId = `resizable-editor__resize-help-${direction}`;
	return (
		<>
			<Tooltip text={__('Drag to resize')}>
				<button
					{...props}
					type="button"
					role="separator"
					aria-orientation="vertical"
					aria-label={__('Drag to resize')}
					aria-describedby={helpId}
					className={clsx(
						props.className,
						'editor-resizable-editor__resize-handle',
						`is-${direction}`,
					)}
					onKeyDown={({ key }) => {
						const side = { ArrowLeft: 'left', ArrowRight: 'right' }[key];
						if (side) resizeWidthBy(side === direction ? KEY_STEP : -KEY_STEP);
					}}
				/>
			</Tooltip>
			<VisuallyHidden id={helpId}>
				{__('Use left and right arrow keys to resize the canvas.')}
			</VisuallyHidden>
		</>
	);
}

/** The canvas in a centred box whose sides can be dragged. */
export function ResizableEditor({
	className,
	enableResizing,
	height = '100%',
	children,
}: {
	className?: string;
	enableResizing: boolean;
	height?: number | string;
	children?: ReactNode;
}) {
	const [width, setWidth] = useState<number>();
	const [box, setBox] = useState<HTMLElement | null>(null);
	return (
		<ResizableBox
			ref={setBox}
			className={clsx('editor-resizable-editor', className, enableResizing && 'is-resizable')}
			size={enableResizing ? { width: width ?? '100%', height } : { width: '100%', height: '100%' }}
			minWidth={MIN_WIDTH}
			resizeRatio={2}
			enable={{ left: enableResizing, right: enableResizing }}
			onResizeStop={(_side, element) => setWidth(element.offsetWidth)}
			renderHandle={(direction, props) => (
				<ResizeHandle
					{...props}
					aria-valuenow={width ?? box?.offsetWidth}
					aria-valuemin={MIN_WIDTH}
					aria-valuemax={box?.parentElement?.offsetWidth}
					direction={direction}
					resizeWidthBy={(pixels) => setWidth(Math.max(MIN_WIDTH, box!.offsetWidth + pixels))}
				/>
			)}
		>
			{children}
		</ResizableBox>
	);
}
