/*
 * Maps each operation on the plug-in's routes to one HTTP request. A function builds the path and
 * the body, and may name a reader from `replies` that decides how the reply becomes a value or an
 * error. The setters that are spread into `client` configure the address and nonce that requests
 * use, so they are called before the first request.
 */
import { addQueryArgs } from '@veltrane/url';
import { dataField, dataParsed, json, jsonOnly, stats, statusOnly } from './replies';
import { get, post, setters } from './transport';

const CONFIG: Readonly<Record<string, string>> = { consumer_slug: 'tessaro-mobile' };

/**
 * Only own keys count, so an inherited name such as `toString` isn't found.
 */
export const zephraConfigHas = (key: string): boolean => Object.hasOwn(CONFIG, key);
export const zephraConfigGet = (key: string): string | undefined => CONFIG[key];

export interface Authorization {
	authorizeUrl: string;
}

/**
 * Keeps slashes and question marks in a name from splitting the path or starting a query: `../a?b`
 * becomes `..%2Fa%3Fb`.
 */
const segment = encodeURIComponent;
/**
 * An empty source becomes undefined, which JSON leaves out, so the body for `harnok` is just
 * `{"slug":"harnok","status":"active"}`.
 */
const install = (slug: string, source?: string) =>
	post('plugins', { slug, status: 'active', source: source || undefined });

/** The requests to the plug-in's routes on the site, which begin with "zephra/v4/". */
export const client = {
	...setters,

	// A null `redirectUri` is turned into undefined, so that the field is absent from the JSON
	// body instead of being sent as null.
	registerSite: (registrationNonce?: string, redirectUri?: string | null) =>
		post<Authorization>('connection/register', {
			registration_nonce: registrationNonce,
			no_iframe: true,
			plugin_slug: zephraConfigGet('consumer_slug'),
			redirect_uri: redirectUri ?? undefined,
		}),
	fetchAuthorizationUrl: (redirectUri?: string) =>
		get<Authorization>('connection/authorize_url', json, (url) =>
			addQueryArgs(url, { no_iframe: '1', redirect_uri: redirectUri }),
		),
	// With `jsonOnly` a failure status doesn't reject: a 403 with `{ code: 1 }` resolves to that
	// object. Callers have to look at the content to tell a failure.
	fetchSiteConnectionData: () => get('connection/data', jsonOnly),
	fetchSiteConnectionStatus: () => get('connection', jsonOnly),
	fetchSiteConnectionTest: () => get('connection/test'),
	fetchUserConnectionData: () => get('connection/data', jsonOnly),
	fetchUserTrackingSettings: () => get('tracking/settings'),
	updateUserTrackingSettings: (settings: object) => post('tracking/settings', settings),
	disconnectSite: () => post('connection', { isActive: false }),
	fetchConnectUrl: () => get('connection/url'),
	unlinkUser: () => post('connection/user', { linked: false }),
	reconnect: () => post('connection/reconnect'),
	fetchConnectedPlugins: () => get<object>('connection/plugins'),
	setHasSeenMTConnectionModal: () => post('seen-mt-connection-modal'),

	fetchModules: () => get('module/all'),
	fetchModule: (name: string) => get(`module/${segment(name)}`),
	activateModule: (name: string) => post(`module/${segment(name)}/active`, { active: true }),
	// Resolves to the reply itself with its body unread, so callers learn of success but get no
	// data. The other requests with `statusOnly` do the same.
	deactivateModule: (name: string) =>
		post(`module/${segment(name)}/active`, { active: false }, statusOnly),
	updateModuleOptions: (name: string, options: object) => post(`module/${segment(name)}`, options),
	getProtectCount: () => get('module/protect/data'),
	// The address may already contain a query, in which case the range is joined with `&`. The
	// range `a &` is sent as `range=a%20%26`. A reply without figures resolves to an empty object.
	fetchStatsData: (range: string) =>
		get(
			'module/stats/data',
			stats,
			(url) => `${url}${url.includes('?') ? '&' : '?'}range=${segment(range)}`,
		),
	getHarnokData: () => get('module/harnok/data'),
	getGardixData: () => get('module/gardix/data'),

	fetchSettings: () => get('settings'),
	updateSettings: (values: object) => post('settings', values),
	updateSetting: (values: object) => post('settings', values),
	resetOptions: (options: string) => post(`options/${segment(options)}`, { reset: true }),
	dismissZephraNotice: (notice: string) => post(`notice/${segment(notice)}`, { dismissed: true }),

	fetchPluginsData: () => get('plugins'),
	installPlugin: install,
	activateHarnok: () => install('harnok'),
	activateGardix: () => install('gardix'),
	getPluginUpdates: () => get('updates/plugins'),

	getPlans: () => get('plans'),
	fetchProducts: () => get('products'),
	fetchIntroOffers: () => get('intro-offers'),
	// Here `data` is itself JSON text that is parsed a second time, so `{ data: '[1]' }` resolves
	// to the array `[1]`.
	fetchSiteData: () => get('site', dataParsed),
	fetchSiteFeatures: () => get('site/features', dataParsed),
	fetchSiteProducts: () => get('site/products'),
	fetchSiteBenefits: () => get('site/benefits', dataParsed),
	// Takes `data` as it is, without parsing, so `{ data: '[1]' }` resolves to the string `'[1]'`.
	fetchSiteDiscount: () => get('site/discount', dataField),
	fetchRewindStatus: () => get('rewind', dataParsed),
	fetchScanStatus: () => get('scan', dataParsed),
	fetchBackupUndoEvent: () => get('site/backup/undo-event'),
	fetchBackupPreflightStatus: () => get('site/backup/preflight'),
	fetchMigrationStatus: () => get('migration/status'),

	fetchSetupQuestionnaire: () => get('setup/questionnaire'),
	saveSetupQuestionnaire: (answers: object) => post('setup/questionnaire', answers),
	submitSurvey: (answers: object) => post('marketing/survey', answers),
	fetchRecommendationsData: () => get('recommendations/data'),
	// The value is wrapped in an object, so that a list or a plain value can be saved as well.
	saveRecommendationsData: (data: unknown) => post('recommendations/data', { data }, statusOnly),
	updateRecommendationsStep: (step: string) => post('recommendations/step', { step }, statusOnly),
	fetchRecommendationsProductSuggestions: () => get('recommendations/product-suggestions'),
	fetchRecommendationsUpsell: () => get('recommendations/upsell'),
	fetchRecommendationsConditional: () => get('recommendations/conditional'),

	// Only null leaves out the last segment. An id of 0 is still asked for, as
	// `verify-site/google/0`.
	fetchVerifySiteGoogleStatus: (keyringId: string | number | null) =>
		get(keyringId === null ? 'verify-site/google' : `verify-site/google/${segment(keyringId)}`),
	verifySiteGoogle: (keyringId: string | number) =>
		post('verify-site/google', { keyring_id: keyringId }),

	// There is no body to send; undefined fills its place so that the reader can follow.
	confirmIDCSafeMode: () => post('identity-crisis/confirm-safe-mode', undefined, statusOnly),
	startIDCFresh: (redirectUri: string) =>
		post('identity-crisis/start-fresh', { redirect_uri: redirectUri }),
	migrateIDC: () => post('identity-crisis/migrate', undefined, statusOnly),

	// Once an origin address is set, this request goes there instead of to the API root.
	fetchSearchPlanInfo: () => get('search/plan'),
	fetchSearchSettings: () => get('search/settings'),
	updateSearchSettings: (values: object) => post('search/settings', values),
	fetchSearchStats: () => get('search/stats'),
	fetchSearchPricing: () => get('search/pricing'),

	fetchWafSettings: () => get('waf'),
	updateWafSettings: (values: object) => post('waf', values),
	fetchRevennaSettings: () => get('revenna/settings'),
	updateRevennaSettings: (values: object) => post('revenna/settings', values, statusOnly),
};
