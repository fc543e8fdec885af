export { RegistryProvider, useRegistry } from './registry-context';
export { useDispatch } from './use-dispatch';
export { useSelect } from './use-select';
export { useNotifyBeforePress } from './use-notify-before-press';
export { withDispatch, withRegistry, withSelect } from './wrappers';
export { withSubRegistry } from './with-sub-registry';
