export { FooterMessageLink } from './footer-message-link';
export type { FooterMessageLinkProps } from './footer-message-link';
