export { UnsupportedBlockDetails } from './unsupported-block-details';
export { useUnsupportedEditorCapabilities } from './use-unsupported-editor-capabilities';
