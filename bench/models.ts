import { report } from './report';

/** Models load without a page, in plain Node and on the phone's engine. */
report(import.meta.glob('../{packages,platform}/*/bench/*.ts', { eager: true }));
