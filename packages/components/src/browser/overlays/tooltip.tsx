import type { ComponentProps, ReactElement } from 'react';
import * as Aria from 'react-aria-components';

export interface TooltipProps {
	text: string;
	shortcut?: string;
	placement?: 'top' | 'bottom';
	/** A single element that can have the focus. */
	children: ReactElement;
}

/** Shows the name of a control while the pointer is over it or it has the keyboard focus. */
export const Tooltip = ({ text, shortcut, placement = 'bottom', children }: TooltipProps) => (
	<Aria.TooltipTrigger delay={700}>
		<Aria.Focusable>{children as ComponentProps<typeof Aria.Focusable>['children']}</Aria.Focusable>
		<Aria.Tooltip placement={placement} offset={4} className="components-tooltip">
			{text}
			{shortcut && <kbd>{shortcut}</kbd>}
		</Aria.Tooltip>
	</Aria.TooltipTrigger>
);
