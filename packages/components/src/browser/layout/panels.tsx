import { chevronDown, chevronUp } from '@veltrane/icons';
import { clsx } from 'clsx';
import type { ReactNode, Ref } from 'react';
import type { IconSource } from '../../basics/icon';
import { useControlledValue } from '../../composition/hooks';
import { Button } from '../basics/button';
import { Icon } from '../basics/icon';
import { type BoxProps, View, box } from './box';

export const Card = box('components-card');
export const CardHeader = box('components-card__header');
export const CardBody = box('components-card__body');
export const Panel = box('components-panel');
export const PanelRow = box('components-panel__row');
export const Item = box('components-item');

export const ItemGroup = ({
	isBordered,
	isSeparated,
	className,
	...props
}: BoxProps & { isBordered?: boolean; isSeparated?: boolean }) => (
	<View
		{...props}
		className={clsx(
			'components-item-group',
			isBordered && 'is-bordered',
			isSeparated && 'is-separated',
			className,
		)}
	/>
);

export interface PanelBodyProps {
	title?: ReactNode;
	icon?: IconSource;
	opened?: boolean;
	initialOpen?: boolean;
	onToggle?: (isOpen: boolean) => void;
	className?: string;
	children?: ReactNode;
	ref?: Ref<HTMLDivElement>;
}

/** A section that is opened and closed by its title. */
export function PanelBody({
	title,
	icon,
	opened,
	initialOpen = true,
	onToggle,
	className,
	children,
	ref,
}: PanelBodyProps) {
	const [isOpen, setIsOpen] = useControlledValue({
		value: opened,
		defaultValue: initialOpen,
		onChange: onToggle,
	});
	return (
		<div ref={ref} className={clsx('components-panel__body', isOpen && 'is-opened', className)}>
			{title && (
				<h2 className="components-panel__body-title">
					<Button
						aria-expanded={isOpen}
						icon={isOpen ? chevronUp : chevronDown}
						iconPosition="right"
						onClick={() => setIsOpen(!isOpen)}
					>
						<span>{title}</span>
						{icon && <Icon icon={icon} size={20} />}
					</Button>
				</h2>
			)}
			{isOpen && <div className="components-panel__body-content">{children}</div>}
		</div>
	);
}

export interface PlaceholderProps extends BoxProps {
	icon?: IconSource;
	label?: string;
	instructions?: string;
}

/** A box in place of a block that has nothing to show yet. */
export const Placeholder = ({
	icon,
	label,
	instructions,
	className,
	children,
	...props
}: PlaceholderProps) => (
	<View {...props} className={clsx('components-placeholder', className)}>
		{label && (
			<div className="components-placeholder__label">
				{icon && <Icon icon={icon} />}
				{label}
			</div>
		)}
		{instructions && <div className="components-placeholder__instructions">{instructions}</div>}
		<div className="components-placeholder__fieldset">{children}</div>
	</View>
);
