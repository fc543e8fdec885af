export { ContextSystemProvider, useComponentsContext } from './components-context';
export {
	contextConnect,
	contextConnectWithoutRef,
	getConnectNamespace,
	hasConnectNamespace,
} from './connect';
export { useContextSystem } from './use-context-system';
