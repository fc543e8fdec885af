export { BlockContextProvider } from './block-context';
export type { BlockContextValue } from './block-context';
export { BlockEdit } from './block-edit';
export * from './context';
export {
	DeprecatedRecursionProvider,
	RecursionProvider,
	useDeprecatedHasRecursion,
	useHasRecursion,
} from './recursion-provider';
export { useSetting, useSettings } from './use-settings';
export { Warning } from './warning';
export { withClientId } from './with-client-id';
export { useBlockEditingMode } from './use-block-editing-mode';
