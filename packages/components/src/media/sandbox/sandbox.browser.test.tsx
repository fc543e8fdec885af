import { Linking, View } from 'react-native';
import { beforeEach, expect, it, vi } from 'vitest';
import { page as browser, userEvent } from 'vitest/browser';

import { draw } from '../../testing';
import { SandBox } from './index';
import type { SandBoxProps } from './index';

const openURL = vi.fn<(address: string) => Promise<void>>();
beforeEach(() => {
	openURL.mockReset().mockResolvedValue();
	vi.spyOn(Linking, 'openURL').mockImplementation(openURL);
});

const show = (props: SandBoxProps) =>
	draw(
		<View style={{ width: 300 }}>
			<SandBox testID="page" {...props} />
		</View>,
	);
const height = () => browser.getByTestId('page').element().getBoundingClientRect().height;
const post = (message: unknown) =>
	`<script>window.ReactNativeWebView.postMessage(${JSON.stringify(JSON.stringify(message))})</script>`;
const wait = (time: number) => new Promise((resolve) => setTimeout(resolve, time));

it('is as high as its page, square until that has told', async () => {
	await show({ html: '<div id="box" style="height:200.4px"></div>' });
	expect(height()).toBe(300);
	// The height is rounded down: below the end of the page, the white of the view would be visible.
	await expect.poll(height).toBe(200);
	// A size relative to the window would make the page and its view grow endlessly.
	await show({ html: '<div style="height:100vh"><div style="height:80px"></div></div>' });
	await expect.poll(height).toBe(80);
	await show({
		html: '<div style="height:50px"></div><script>addEventListener("resize", () => { if (innerHeight === 50) document.querySelector("div div").style.height = "90px"; })</script>',
	});
	await expect.poll(height).toBe(90);
});

it('keeps its shape whatever a page posts', async () => {
	const onTick = vi.fn(() => {
		throw new Error('not what was expected');
	});
	const wild = [
		{ action: 'resize', height: 1e12 },
		{ action: 'resize', height: -5 },
		null,
		[],
		'x',
	];
	await show({
		customJS: '',
		onWindowEvents: { tick: onTick, '");alert("': vi.fn() },
		html: [
			'<script>window.ReactNativeWebView.postMessage("{")</script>',
			...wild.map(post),
			post({ type: 'toString' }),
			post({ type: 'tick', action: 'resize', height: 120 }),
		].join(''),
	});
	await expect.poll(height).toBe(120);
	expect(onTick).toHaveBeenCalledOnce();
});

it('hands on the window’s events that it was asked for', async () => {
	const onMessage = vi.fn();
	await show({
		onWindowEvents: { message: onMessage },
		html: '<script>setTimeout(() => postMessage({ event: "play", time: 3 }, "*"), 300)</script>',
	});
	await expect
		.poll(() => onMessage.mock.calls)
		.toContainEqual([{ type: 'message', event: 'play', time: 3 }]);
});

it('opens links outside once it is touched, and starts nothing in other apps', async () => {
	const click = (address: string, target = '') => `<a href="${address}" target="${target}">x</a>`;
	const onMessage = vi.fn();
	await show({
		onWindowEvents: { message: onMessage },
		providerUrl: 'https://reelix.test',
		html: [
			click('https://other.test/one'),
			click('https://other.test/two', '_blank'),
			click('bank://pay?to=me'),
			click('bank://pay?to=me', '_blank'),
			click('intent://scan/#Intent;scheme=zxing;end'),
			click('javascript:alert(1)'),
			`<script>
				function act() {
					document.querySelectorAll("a").forEach((link) => link.click());
					window.open("bank://pay");
					window.open("mailto:a@other.test");
				}
				act();
				addEventListener("click", (event) => event.isTrusted && act());
				setInterval(() => postMessage({ event: "ready" }, "*"), 50);
			</script>`,
		].join(''),
	});
	await expect.poll(() => onMessage.mock.calls.length).toBeGreaterThan(0);
	await wait(200);
	expect(openURL).not.toHaveBeenCalled();
	await userEvent.click(document.querySelector('iframe')!);
	await expect.poll(() => openURL.mock.calls.length).toBeGreaterThanOrEqual(3);
	await wait(200);
	expect(openURL.mock.calls.flat()).toEqual([
		'https://other.test/one',
		'https://other.test/two',
		'mailto:a@other.test',
	]);
});
