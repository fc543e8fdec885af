import { Fill, Slot } from '@veltrane/components';
import { Button, ButtonGroup, type ButtonProps } from '@veltrane/components/browser';
import { clsx } from 'clsx';
import { type ComponentType, type ElementType, type ReactNode, isValidElement } from 'react';

export interface MenuMarks {
	/** The name of the area that the item opens. */
	__unstableTarget?: string;
	/** Whether this menu item replaces the menu item that its area would add by itself. */
	__unstableExplicitMenuItem?: boolean;
}

interface ActionItemProps extends Omit<ButtonProps, 'name'>, MenuMarks {
	/** The name of the slot to fill. */
	name: string;
	as?: ComponentType<ButtonProps & MenuMarks>;
}

const marksOf = (node: ReactNode): MenuMarks => (isValidElement<MenuMarks>(node) ? node.props : {});

function ActionItemSlot({
	name,
	as: Group = ButtonGroup,
	fillProps,
	...props
}: {
	name: string;
	as?: ElementType;
	fillProps?: Pick<ButtonProps, 'onClick'>;
	label?: string;
}) {
	return (
		<Slot name={name} fillProps={fillProps}>
			{(fills) => {
				const explicit = fills
					.flat()
					.map(marksOf)
					.filter((marks) => marks.__unstableExplicitMenuItem);
				const isKept = (marks: MenuMarks) =>
					marks.__unstableExplicitMenuItem ||
					!marks.__unstableTarget ||
					!explicit.some((other) => other.__unstableTarget === marks.__unstableTarget);
				return (
					fills.length > 0 && (
						<Group {...props}>
							{fills.map((nodes) => nodes.filter((node) => isKept(marksOf(node))))}
						</Group>
					)
				);
			}}
		</Slot>
	);
}

/** A button in a slot. A click calls the button's own handler, and then that of the slot. */
export const ActionItem = Object.assign(
	({ name, as: Item = Button, onClick, ...props }: ActionItemProps) => (
		<Fill name={name}>
			{({ onClick: onSlotClick }: Pick<ButtonProps, 'onClick'>) => (
				<Item
					{...props}
					onClick={
						(onClick || onSlotClick) &&
						((event) => {
							onClick?.(event);
							onSlotClick?.(event);
						})
					}
				/>
			)}
		</Fill>
	),
	{ Slot: ActionItemSlot },
);

/** The buttons in a toolbar that open the areas of a scope. */
export const PinnedItems = Object.assign(
	({ scope, children }: { scope: string; children?: ReactNode }) => (
		<Fill name={`PinnedItems/${scope}`}>{children}</Fill>
	),
	{
		Slot: ({ scope, className }: { scope: string; className?: string }) => (
			<Slot name={`PinnedItems/${scope}`}>
				{(fills) =>
					fills.length > 0 && (
						<div className={clsx(className, 'interface-pinned-items')}>{fills}</div>
					)
				}
			</Slot>
		),
	},
);
