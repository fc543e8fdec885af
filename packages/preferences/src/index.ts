export { store } from './store';
export type { PersistenceLayer, Preferences } from './store';
