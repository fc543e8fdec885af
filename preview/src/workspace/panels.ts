import { type BrowserApis, privateApis } from '@veltrane/editor/browser';
import { CONSENT, __dangerousOptInToUnstableAPIsOnlyForCoreModules } from '@veltrane/private-apis';

export const { unlock } = __dangerousOptInToUnstableAPIsOnlyForCoreModules(
	CONSENT,
	'@veltrane/preview',
);

/** The private parts of the editor, such as its panels, for the page that surrounds the canvas. */
export const Panels = unlock<BrowserApis>(privateApis);
