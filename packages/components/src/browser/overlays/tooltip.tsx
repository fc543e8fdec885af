import type { ComponentProps, ReactElement } from 'react';
import * as Aria from 'react-aria-components';

export interface TooltipProps {
	text: string;
	shortcut?: string;
	placement?: 'top' | 'bottom';
	/** One element that can take the focus. */
	children: ReactElement;
}

/** Names a control while the pointer rests on it or it has the keyboard's focus. */
export const Tooltip = ({ text, shortcut, placement = 'bottom', children }: TooltipProps) => (
	<Aria.TooltipTrigger delay={700}>
		<Aria.Focusable>{children as ComponentProps<typeof Aria.Focusable>['children']}</Aria.Focusable>
		<Aria.Tooltip placement={placement} offset={4} className="components-tooltip">
			{text}
			{shortcut && <kbd>{shortcut}</kbd>}
		</Aria.Tooltip>
	</Aria.TooltipTrigger>
);
