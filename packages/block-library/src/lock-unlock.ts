import { CONSENT, __dangerousOptInToUnstableAPIsOnlyForCoreModules } from '@veltrane/private-apis';

export const { unlock } = __dangerousOptInToUnstableAPIsOnlyForCoreModules(
	CONSENT,
	'@veltrane/block-library',
);
