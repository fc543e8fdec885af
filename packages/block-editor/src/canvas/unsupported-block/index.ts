export { UnsupportedBlockDetails } from './unsupported-block-details';
export type { UnsupportedBlockDetailsProps } from './unsupported-block-details';
export { useUnsupportedEditorCapabilities } from './use-unsupported-editor-capabilities';
