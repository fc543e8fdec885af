export { ExternalLink } from './external-link';
export type { ExternalLinkProps } from './external-link';
