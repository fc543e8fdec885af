export { BlockTitle } from './block-title';
export { useBlockDisplayInformation } from './use-block-display-information';
export { useBlockDisplayTitle } from './use-block-display-title';
