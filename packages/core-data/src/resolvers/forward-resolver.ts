import type { Args, Thunk } from '../actions/thunk';

/**
 * Returns a resolver that loads nothing itself. It calls another selector with the same arguments, and waits
 * for that selector's data.
 */
export const forwardResolver =
	<Name extends 'getCurrentTheme' | 'getEntityRecord'>(name: Name) =>
	(...args: Parameters<Args['resolveSelect'][Name]>): Thunk<Promise<unknown>> =>
	({ resolveSelect }) =>
		(resolveSelect[name] as (...args: unknown[]) => Promise<unknown>)(...args);
