import { defaultRegistry, once } from '@veltrane/data';
import { addAction, addFilter } from '@veltrane/hooks';
import type { Endpoints } from '../fetch-handler';
import { installErrorHandler } from './error-handler';
import { trackEvents } from './tracked-events';
import { addUnsupportedBlockTexts } from './unsupported-block-texts';

/** @public */
export { initialHtmlZephra } from './sample-blocks';

const NAMESPACE = 'tessaro-mobile';

/** Adds what only the phone edition has to the editor. Called once, before the first mount. */
export default function setUpMobile(): void {
	defaultRegistry.use(trackEvents);
	// These filters are added at the first mount, so that they run after those of the plug-ins on the same
	// texts.
	addAction('native.pre-render', NAMESPACE, once(addUnsupportedBlockTexts));
	addFilter('native.supported_endpoints', NAMESPACE, ({ GET, POST }: Endpoints) => ({
		GET: [...GET, /rest\/v1.1\/videos/i, /vtnet\/v2\/reelix\/\w*\/check-ownership\//i],
		POST: [...POST, /vtnet\/v2\/media\//i, /vtnet\/v2\/reelix\/meta/i],
	}));
	addFilter('native.disabled_caching_endpoints', NAMESPACE, (endpoints: readonly RegExp[]) => [
		...endpoints,
		/rest\/v1.1\/videos/i,
	]);
	installErrorHandler();
}
