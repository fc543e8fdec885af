export { registerTessaro } from './root-view';
/** @public */
export { initialHtmlTessaro } from './sample-post';
/** @public */
export { setupLocale } from './setup-locale';
