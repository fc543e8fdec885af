import { report } from './report';

/** Runs the benches of the views, which need a browser page. */
report(import.meta.glob('../packages/*/bench/*.tsx', { eager: true }));
