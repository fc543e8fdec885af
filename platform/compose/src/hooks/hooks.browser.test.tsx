import { installHost } from '@veltrane/host';
import { act, StrictMode } from 'react';
import type { ReactNode } from 'react';
import { createRoot } from 'react-dom/client';
import { Text, View } from 'react-native';
import { afterEach, beforeEach, expect, it } from 'vitest';

import {
	useDebounce,
	useMergeRefs,
	useNetworkConnectivity,
	usePreferredColorSchemeStyle,
	useRefEffect,
	useResizeObserver,
	withPreferredColorScheme,
} from '../index';
import type { ColorSchemeProps } from '../index';

let root: ReturnType<typeof createRoot>;
let page: HTMLElement;
let log: string[];

const draw = (content: ReactNode) => act(async () => root.render(content));

beforeEach(() => {
	(globalThis as { IS_REACT_ACT_ENVIRONMENT?: boolean }).IS_REACT_ACT_ENVIRONMENT = true;
	page = document.body.appendChild(document.createElement('div'));
	root = createRoot(page);
	log = [];
});

afterEach(async () => {
	await act(async () => root.unmount());
	page.remove();
});

it('merges refs and exchanges only the one that changed', async () => {
	const plain: { current: View | null } = { current: null };
	function Merged({ version }: { version: number }) {
		const steady = useRefEffect<View>(() => {
			log.push('steady on');
			return () => log.push('steady off');
		}, []);
		const changing = useRefEffect<View>(() => {
			log.push(`on ${version}`);
			return () => log.push(`off ${version}`);
		}, [version]);
		return <View ref={useMergeRefs([steady, undefined, plain, changing])} />;
	}
	await draw(<Merged version={1} />);
	expect(plain.current).not.toBeNull();
	await draw(<Merged version={2} />);
	expect(log).toEqual(['steady on', 'on 1', 'off 1', 'on 2']);
	await draw(null);
	expect(log.slice(4)).toEqual(['steady off', 'off 2']);
	expect(plain.current).toBeNull();
});

it('keeps a debounced call across drawings, and runs it at the end when asked to', async () => {
	let save: (() => void) | undefined;
	function Saving({ text }: { text: string }) {
		const debounced = useDebounce(() => log.push(text), 10_000, { onUnmount: 'flush' });
		expect(save ?? debounced).toBe(debounced);
		save = debounced;
		return null;
	}
	await draw(<Saving text="a" />);
	save?.();
	await draw(<Saving text="ab" />);
	expect(log).toEqual([]);
	await draw(null);
	expect(log).toEqual(['ab']);
});

it('measures the view in which it stands', async () => {
	function Measured() {
		const [measure, size] = useResizeObserver();
		return (
			<View style={{ width: 120, height: 30 }}>
				{measure}
				<Text>{size ? `${size.width} x ${size.height}` : 'unknown'}</Text>
			</View>
		);
	}
	await draw(<Measured />);
	await expect.poll(() => page.textContent).toBe('120 x 30');
});

it('follows the connection and the colour scheme that the host reports', async () => {
	let answer: ((isConnected: boolean) => void) | undefined;
	const host = installHost({ requestConnectionStatus: (callback) => void (answer = callback) });
	const light = { color: 'black', height: 2 };
	const dark = { color: 'white' };
	const Wrapped = withPreferredColorScheme(
		({
			getStylesFromColorScheme,
			preferredColorScheme,
			name,
		}: ColorSchemeProps & { name: string }) => (
			<Text>{`${name} ${preferredColorScheme} ${getStylesFromColorScheme(light, dark).color}`}</Text>
		),
	);
	function Status() {
		const { color, height } = usePreferredColorSchemeStyle(light, dark);
		return <Text>{`${useNetworkConnectivity().isConnected} ${color} ${height} `}</Text>;
	}
	await draw(
		<StrictMode>
			<Status />
			<Wrapped name="wrapped" />
		</StrictMode>,
	);
	expect(page.textContent).toBe('true black 2 wrapped light black');
	await act(async () => answer?.(false));
	await act(async () => host.emit('preferredColorScheme', { isPreferredColorSchemeDark: true }));
	expect(page.textContent).toBe('false white 2 wrapped dark white');
	await act(async () => host.emit('connectionStatusChange', { isConnected: true }));
	expect(page.textContent).toContain('true white');
});
