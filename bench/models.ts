import { report } from './report';

/**
 * Runs the benches of the models, which need no browser page: they run in plain Node and on the phone's
 * engine.
 */
report(import.meta.glob('../{packages,platform}/*/bench/*.ts', { eager: true }));
