/*
 * Runs the client and the connection store against a site started for each test, with replies set
 * beforehand. Tables of cases cover the requests sent, the errors raised and the values read; the
 * later tests follow the store's state through registering, connecting and failing. The client's
 * settings are shared, whereas each call of `connect` makes a new registry and so a fresh state.
 */
import { createRegistry, select } from '@veltrane/data';
import { expect, it, vi } from 'vitest';
import { type Reply, startSite } from '../testing';
import { client } from './client';
import { store } from './store';
import { StoreHolder } from './store-holder';

/**
 * The client must point to the new site before the store's actions run, because they send their
 * requests through it.
 */
async function connect(...replies: Reply[]) {
	const site = await startSite(...replies);
	client.setApiRoot(site.root);
	client.setVtnetOriginApiUrl(`${site.root}origin/`);
	client.setApiNonce('n1');
	const registry = createRegistry();
	registry.register(store);
	return { ...site, actions: registry.dispatch(store), state: registry.select(store) };
}

it.each<[string, () => Promise<unknown>, string?]>([
	['GET /zephra/v4/module/..%2Fa%3Fb?now', () => client.fetchModule('../a?b')],
	['GET /zephra/v4/module/stats/data?range=a%20%26&now', () => client.fetchStatsData('a &')],
	['GET /zephra/v4/verify-site/google?now', () => client.fetchVerifySiteGoogleStatus(null)],
	['GET /origin/zephra/v4/search/plan?now', client.fetchSearchPlanInfo],
	['POST /zephra/v4/connection/reconnect', client.reconnect],
	['POST /zephra/v4/plugins', client.activateHarnok, '{"slug":"harnok","status":"active"}'],
	[
		'POST /zephra/v4/connection/register',
		() => client.registerSite('r', null),
		'{"registration_nonce":"r","no_iframe":true,"plugin_slug":"tessaro-mobile"}',
	],
])('sends %s', async (line, call, body = '') => {
	const { requests } = await connect();
	const sent = call();
	// The nonce changes while the request is under way. The expected `n1` proves that a request
	// takes its nonce when it is called, not later.
	client.setApiNonce('n2');
	await sent;
	// Only a POST declares a content type, even if its body is empty.
	const type = line.startsWith('POST') ? 'application/json' : undefined;
	expect(requests).toEqual([{ line, body, nonce: 'n1', type }]);
});

const FAULT: Reply = [500, { message: 'Down' }];
const API_ERROR = { name: 'ApiError', message: 'Down (Status 500)', response: { message: 'Down' } };

// Each case lists the site's replies in order, the call and the fields its error must have. The
// same 404 yields different errors with and without a redirect before it. A 500 with `<p>` fails
// as a parse error, because the body of a failure is read as JSON for its message. The name `..`
// passes through `encodeURIComponent` unchanged, so it needs an error of its own.
it.each<[Reply[], () => Promise<unknown>, object]>([
	[[[404]], client.getPlans, { name: 'Api404Error' }],
	[[[302, '/b'], [404]], client.getPlans, { name: 'Api404AfterRedirectError', message: 'true' }],
	[[[500, '<p>']], client.getPlans, { name: 'JsonParseError' }],
	[[[200, '<p>']], client.getPlans, { name: 'JsonParseError' }],
	[
		[
			[302, '/login'],
			[200, '<p>'],
		],
		client.getPlans,
		{ name: 'JsonParseAfterRedirectError', message: expect.stringMatching(/\/login$/) },
	],
	[[FAULT], () => client.deactivateModule('a'), API_ERROR],
	[[FAULT], () => client.updateRevennaSettings({}), API_ERROR],
	[[], () => client.activateModule('..'), { message: expect.stringContaining('no route') }],
])('fails on %j', async (replies, call, error) => {
	await connect(...replies);
	await expect(call()).rejects.toMatchObject(error);
});

// The two cases with `'[1]'` differ only in the reader: one parses the text and the other returns
// it. A `response` within `general` marks a failure, so no figures are left and the result is
// empty.
it.each<[Reply, () => Promise<unknown>, unknown]>([
	[[403, { code: 1 }], client.fetchSiteConnectionStatus, { code: 1 }],
	[[200, { data: '[1]' }], client.fetchSiteData, [1]],
	[[200, { data: '[1]' }], client.fetchSiteDiscount, '[1]'],
	[[200, { general: { response: 1 } }], () => client.fetchStatsData('day'), {}],
	[[200, { week: { views: 1 } }], () => client.fetchStatsData('day'), { week: { views: 1 } }],
])('reads %j', async (reply, call, value) => {
	await connect(reply);
	expect(await call()).toEqual(value);
});

// The two kinds of request report a lost connection differently: a POST with the error class from
// `errors`, a GET with a `TypeError`.
it('tells of a site that is away', async () => {
	(await connect()).stop();
	await expect(client.reconnect()).rejects.toMatchObject({ name: 'FetchNetworkError' });
	await expect(client.getPlans()).rejects.toMatchObject({ name: 'TypeError' });
});

const AUTHORIZE: Reply = [200, { authorizeUrl: 'https://ex.org/allow?a=1' }];

it('registers the site at a second attempt, and connects its user without asking again', async () => {
	const { actions, state, requests } = await connect(FAULT, AUTHORIZE);
	await expect(actions.registerSite({})).rejects.toMatchObject(API_ERROR);
	expect([state.getRegistrationError(), state.getSiteIsRegistering()]).toMatchObject([
		API_ERROR,
		false,
	]);
	// Not awaited yet, so that the state can be seen during the request. Starting again has
	// already cleared the first attempt's error.
	const registering = actions.registerSite({});
	expect([state.getRegistrationError(), state.getSiteIsRegistering()]).toEqual([false, true]);
	await registering;
	actions.disconnectUserSuccess();
	expect(state.getConnectionStatus()).toEqual({ isRegistered: true, isUserConnected: false });

	const redirectFunc = vi.fn();
	// The address comes from the registration's reply, so the count of requests stays at two. `a
	// b` is encoded to `a%20b` and then to `a%2520b`.
	await actions.connectUser({ from: 'a b', redirectFunc });
	expect(redirectFunc).toHaveBeenCalledWith('https://ex.org/allow?a=1&from=a%2520b');
	// The user still counts as connecting after success, whereas a failure ends that state.
	expect([state.getUserIsConnecting(), requests.length]).toEqual([true, 2]);
});

it('is no longer connecting after a failure, and can try again', async () => {
	// The replies serve a failed and a successful request for the address, then a successful and a
	// failed one for the plug-ins.
	const { actions, state, requests } = await connect(FAULT, AUTHORIZE, [200, ['one']], FAULT);
	const options = { redirectUri: '/back', redirectFunc() {} };
	await expect(actions.connectUser(options)).rejects.toMatchObject(API_ERROR);
	expect(state.getUserIsConnecting()).toBe(false);
	// The failed attempt must not be remembered as an answer, or this call would send no request.
	expect(await actions.connectUser(options)).toBe('https://ex.org/allow?a=1');
	expect(requests[1]!.line).toContain('authorize_url?no_iframe=1&redirect_uri=%2Fback&now');

	await actions.refreshConnectedPlugins();
	await expect(actions.refreshConnectedPlugins()).rejects.toMatchObject(API_ERROR);
	// A failed refresh leaves the list from the last successful one in place.
	expect(state.getConnectedPlugins()).toEqual(['one']);
});

it('keeps the store that was made first', () => {
	// Neither the other name nor its reducer is used, as a store exists already.
	expect(StoreHolder.mayBeInit('other', { reducer: () => 0 })).toBe(store);
	expect([select('other'), select(store).getBlogId()]).toEqual([undefined, undefined]);
});
