import { report } from './report';

/** Views need a page. */
report(import.meta.glob('../packages/*/bench/*.tsx', { eager: true }));
