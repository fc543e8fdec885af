export { ContextSystemProvider, useComponentsContext } from './components-context';
export { contextConnect, getConnectNamespace, hasConnectNamespace } from './connect';
/** @public */
export { contextConnectWithoutRef } from './connect';
export { useContextSystem } from './use-context-system';
