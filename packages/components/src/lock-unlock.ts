import { __dangerousOptInToUnstableAPIsOnlyForCoreModules, CONSENT } from '@veltrane/private-apis';

export const { lock, unlock } = __dangerousOptInToUnstableAPIsOnlyForCoreModules(
	CONSENT,
	'@veltrane/components',
);
