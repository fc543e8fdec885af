export { EntityProvider, type EntityProviderProps, useEntityId } from './entity-provider';
export { useEntityBlockEditor } from './use-entity-block-editor';
export { useEntityProp } from './use-entity-prop';
