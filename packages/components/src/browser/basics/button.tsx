import { clsx } from 'clsx';
import type { ComponentProps, ElementType, MouseEvent } from 'react';
import type { IconSource } from '../../basics/icon';
import { Tooltip } from '../overlays/tooltip';
import { Icon } from './icon';

export interface ButtonProps extends ComponentProps<'button'> {
	variant?: 'primary' | 'secondary' | 'tertiary' | 'link';
	size?: 'default' | 'compact' | 'small';
	icon?: IconSource;
	iconSize?: number;
	iconPosition?: 'left' | 'right';
	/**
	 * The name of the button for screen readers. If the button has no children, the name is also its tooltip.
	 */
	label?: string;
	showTooltip?: boolean;
	shortcut?: string;
	isPressed?: boolean;
	isBusy?: boolean;
	isDestructive?: boolean;
	/** The address to open, which makes the button a link. */
	href?: string;
	target?: string;
	rel?: string;
}

const swallow = (event: MouseEvent) => event.preventDefault();

/**
 * A button, or a link that looks like a button. With `aria-disabled`, it can still have the focus, but does
 * nothing.
 */
export function Button({
	variant,
	size = 'default',
	icon,
	iconSize,
	iconPosition = 'left',
	label,
	children,
	showTooltip = Boolean(label) && !children,
	shortcut,
	isPressed,
	isBusy,
	isDestructive,
	className,
	href,
	onClick,
	...props
}: ButtonProps) {
	const isLink = href !== undefined && !props.disabled;
	const Tag: ElementType = isLink ? 'a' : 'button';
	const isOff = props['aria-disabled'] === true || props['aria-disabled'] === 'true';
	const drawing = icon && <Icon icon={icon} size={iconSize} />;
	const button = (
		<Tag
			{...(isLink
				? { href }
				: { type: 'button', 'aria-pressed': props.role ? undefined : isPressed })}
			aria-label={label}
			{...(props as object)}
			onClick={isOff ? swallow : (onClick as (event: MouseEvent) => void)}
			className={clsx('components-button', `is-${size}`, variant && `is-${variant}`, className, {
				'is-pressed': isPressed,
				'is-busy': isBusy,
				'is-destructive': isDestructive,
				'is-icon': icon && !children,
			})}
		>
			{iconPosition === 'left' && drawing}
			{children}
			{iconPosition === 'right' && drawing}
		</Tag>
	);
	return showTooltip && label && !props.disabled ? (
		<Tooltip text={label} shortcut={shortcut}>
			{button}
		</Tooltip>
	) : (
		button
	);
}

/** A group of buttons that belong together. */
export const ButtonGroup = ({ className, ...props }: ComponentProps<'div'>) => (
	<div role="group" {...props} className={clsx('components-button-group', className)} />
);
