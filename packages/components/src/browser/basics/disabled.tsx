import { clsx } from 'clsx';
import { type ComponentProps, createContext } from 'react';

const Context = createContext(false);

/**
 * Shows its children, but they take no input. `Disabled.Context` tells the views inside whether they are
 * disabled.
 */
export const Disabled = Object.assign(
	({
		isDisabled = true,
		className,
		...props
	}: ComponentProps<'div'> & { isDisabled?: boolean }) => (
		<Context value={isDisabled}>
			<div
				{...props}
				inert={isDisabled}
				className={clsx(isDisabled && 'components-disabled', className)}
			/>
		</Context>
	),
	{ Context, Consumer: Context.Consumer },
);
