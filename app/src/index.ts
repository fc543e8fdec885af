export { registerTessaro } from './root-view';
export { initialHtmlTessaro } from './sample-post';
export { setupLocale } from './setup-locale';
