import { useContext } from 'react';
import type { ReactNode } from 'react';
import { View } from 'react-native';
import type { GestureResponderEvent } from 'react-native';

import { Button, ButtonView, useSameHandlers } from './button';
import type { ButtonProps } from './button';
import { createStyles, HAIRLINE } from '../style';
import { ToolbarContext } from './toolbar-context';
import { ToolbarItem } from './toolbar-item';

/** One button of a toolbar; what else a `Button` takes may stand beside these. */
export interface ToolbarControl extends Omit<ButtonProps, 'onClick'> {
	/** A collapsed group calls it without an event, once its menu has closed. */
	onClick?: (event?: GestureResponderEvent) => void;
	title?: string;
	isActive?: boolean;
	isDisabled?: boolean;
	subscript?: string;
	/** What the button is given besides; the entry's own fields win. */
	extraProps?: ButtonProps;
	/** "has-left-divider" sets the button apart from those before it. */
	containerClassName?: string;
}

export function ToolbarButton({
	title,
	isActive,
	isDisabled,
	subscript,
	extraProps,
	containerClassName,
	children,
	...props
}: ToolbarControl) {
	const isItem = useContext(ToolbarContext) !== undefined;
	const state: ButtonProps = { label: title, isPressed: isActive, disabled: isDisabled };
	const button = useSameHandlers({
		...state,
		'data-subscript': subscript,
		...extraProps,
		...props,
		children,
	});
	if (isItem) {
		return (
			<ToolbarItem<Omit<ButtonProps, 'children'>> {...extraProps} {...props}>
				{(item) => (
					<Button {...state} {...item}>
						{children}
					</Button>
				)}
			</ToolbarItem>
		);
	}
	return containerClassName === 'has-left-divider' ? (
		<Divided>
			<ButtonView {...button} />
		</Divided>
	) : (
		<ButtonView {...button} />
	);
}

function Divided({ children }: { children: ReactNode }) {
	return <View style={useStyles().divided}>{children}</View>;
}

const useStyles = createStyles((colors) => ({
	divided: { borderLeftWidth: HAIRLINE, borderLeftColor: colors.outline },
}));
