import { type BrowserApis, privateApis } from '@veltrane/editor/browser';
import { CONSENT, __dangerousOptInToUnstableAPIsOnlyForCoreModules } from '@veltrane/private-apis';

export const { unlock } = __dangerousOptInToUnstableAPIsOnlyForCoreModules(
	CONSENT,
	'@veltrane/preview',
);

/** The editor's panels, as a shell reaches them. */
export const Panels = unlock<BrowserApis>(privateApis);
