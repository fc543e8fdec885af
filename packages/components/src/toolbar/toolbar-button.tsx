import { useContext } from 'react';
import type { ReactNode } from 'react';
import { View } from 'react-native';
import type { GestureResponderEvent } from 'react-native';

import { Button, ButtonView, useSameHandlers } from './button';
import type { ButtonProps } from './button';
import { createStyles, HAIRLINE } from '../style';
import { ToolbarContext } from './toolbar-context';
import { ToolbarItem } from './toolbar-item';

/** A button of a toolbar. It also accepts the other properties of `Button`. */
export interface ToolbarControl extends Omit<ButtonProps, 'onClick'> {
	/** Called without an event if the button's group is collapsed into a menu. */
	onClick?: (event?: GestureResponderEvent) => void;
	title?: string;
	isActive?: boolean;
	isDisabled?: boolean;
	subscript?: string;
	/** Further properties of the button. The other fields of this object take precedence. */
	extraProps?: ButtonProps;
	/** "has-left-divider" puts a line between the button and the one before it. */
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
