import { afterEach, expect, it, vi } from 'vitest';

import { draw } from '../../testing';
import {
	contextConnect,
	ContextSystemProvider,
	getConnectNamespace,
	hasConnectNamespace,
	useComponentsContext,
	useContextSystem,
} from './index';

const flags = globalThis as { SCRIPT_DEBUG?: boolean };

afterEach(() => {
	delete flags.SCRIPT_DEBUG;
	vi.restoreAllMocks();
});

it('merges what providers give, the inner one first', async () => {
	let seen: unknown;
	function Reader() {
		seen = useComponentsContext();
		return null;
	}
	await draw(
		<ContextSystemProvider value={{ Menu: { variant: 'a', size: 1, list: [1, 2] }, Other: {} }}>
			<ContextSystemProvider value={{ Menu: { variant: 'b', list: [3] } }}>
				<ContextSystemProvider>
					<Reader />
				</ContextSystemProvider>
			</ContextSystemProvider>
		</ContextSystemProvider>,
	);
	expect(seen).toEqual({ Menu: { variant: 'b', size: 1, list: [3] }, Other: {} });
});

it('lays properties over defaults, and overrides over both', async () => {
	let seen: object = {};
	const Menu = contextConnect((props: { variant?: string; size?: number; className?: string }) => {
		seen = useContextSystem(props, 'DropdownMenu');
		return null;
	}, 'DropdownMenu');
	const value = {
		DropdownMenu: { variant: 'default', tone: 'calm', size: 1, _overrides: { size: 3 } },
	};
	await draw(
		<ContextSystemProvider value={value}>
			<Menu variant="own" size={2} className="mine" />
		</ContextSystemProvider>,
	);
	expect(seen).toMatchObject({
		variant: 'own',
		tone: 'calm',
		size: 3,
		className: 'components-dropdown-menu mine',
	});
	expect(getConnectNamespace(<Menu />)).toEqual(['DropdownMenu']);
	expect(hasConnectNamespace(Menu, ['Other'])).toBe(false);
});

it('tells a developer once that a value is made anew at every drawing', async () => {
	const errors = vi.spyOn(globalThis, 'Error');
	const reports = () =>
		errors.mock.calls.map(([text]) => text).filter((text) => text?.startsWith('Please memoize'));
	const show = () => draw(<ContextSystemProvider value={{ Menu: { variant: 'new' } }} />);
	await show();
	await show();
	expect(reports()).toEqual([]);
	flags.SCRIPT_DEBUG = true;
	await show();
	await show();
	expect(reports()).toEqual(['Please memoize your context: {"Menu":{"variant":"new"}}']);
});
