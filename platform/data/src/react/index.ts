export { RegistryProvider, useRegistry } from './registry-context';
export { useDispatch } from './use-dispatch';
export { useSelect } from './use-select';
export { useToldBeforePress } from './use-told-before-press';
export { withDispatch, withRegistry, withSelect } from './wrappers';
export { withSubRegistry } from './with-sub-registry';
