/*
 * Opts this package in once, so that its modules share one pair of `lock` and `unlock`.
 */
import { CONSENT, __dangerousOptInToUnstableAPIsOnlyForCoreModules } from '@veltrane/private-apis';

export const { lock, unlock } = __dangerousOptInToUnstableAPIsOnlyForCoreModules(
	CONSENT,
	'@veltrane/preferences',
);
