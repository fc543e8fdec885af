import { clsx } from 'clsx';
import { type ComponentProps, createContext } from 'react';

const Context = createContext(false);

/** Content that is shown and takes no input; `Disabled.Context` tells the views inside. */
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
