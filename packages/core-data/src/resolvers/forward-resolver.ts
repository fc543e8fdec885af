import type { Args, Thunk } from '../actions/thunk';

/** A resolver that only waits for what another selector brings when it is asked the same. */
export const forwardResolver =
	<Name extends 'getCurrentTheme' | 'getEntityRecord'>(name: Name) =>
	(...args: Parameters<Args['resolveSelect'][Name]>): Thunk<Promise<unknown>> =>
	({ resolveSelect }) =>
		(resolveSelect[name] as (...args: unknown[]) => Promise<unknown>)(...args);
