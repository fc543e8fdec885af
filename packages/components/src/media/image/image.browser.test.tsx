import { installHost } from '@veltrane/host';
import { addPicture } from '@veltrane/preview/testing/pictures';
import type { ComponentProps } from 'react';
import { Image as NativeImage, Pressable, Text, View } from 'react-native';
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { page as browser, userEvent } from 'vitest/browser';

import { draw, page } from '../../testing';
import { Image } from './index';
import { MediaEdit } from './media-edit';

let host: ReturnType<typeof installHost>;
beforeEach(() => void (host = installHost({ requestConnectionStatus() {} })));

const picture = () => page.querySelector<HTMLElement>('[data-testid^=network-image]');
const box = () => picture()!.getBoundingClientRect();
const button = browser.getByRole('button', { name: 'Edit image' });

const Screen = (props: ComponentProps<typeof Image>) => (
	<View style={{ width: 300 }}>
		<Image {...props} />
	</View>
);

it('shows an upload fail and succeed at the second try, without ever going blank', async () => {
	const file = await addPicture(600, 400);
	const missing = 'https://tessaro.example/missing.png';
	const upload = { url: file, isSelected: true, openMediaOptions: () => {} };

	await draw(<Screen {...upload} isUploadInProgress />);
	await expect.poll(picture).toBeTruthy();
	expect(box()).toMatchObject({ width: 300, height: 200 });
	expect(button.query()).toBeNull();

	await draw(<Screen {...upload} isUploadFailed retryMessage="Failed" />);
	await expect.element(browser.getByText('Failed')).toBeVisible();
	await userEvent.click(button);
	await expect.element(browser.getByText('Replace')).toBeVisible();
	expect(browser.getByText('Edit', { exact: true }).query()).toBeNull();

	const shown = picture();
	await draw(<Screen {...upload} url={missing} />);
	await new Promise((resolve) => setTimeout(resolve, 200));
	expect(picture()!.dataset.testid).toBe(`network-image-${file}`);

	const copy = await addPicture(600, 400, 'https://tessaro.example/copy.png');
	await draw(<Screen {...upload} url={copy} />);
	await expect.poll(() => picture()!.dataset.testid).toBe(`network-image-${copy}`);
	expect(picture()).toBe(shown);
});

it('says what it would show where the picture is gone', async () => {
	const url = 'https://tessaro.example/gone.png';
	await draw(<Screen url={url} alt="Dunes" />);
	await expect.element(browser.getByText('Dunes')).toBeVisible();
	await draw(<Screen url={url} />);
	const missing = browser.getByText('Image file not found.');
	await expect.element(missing).toBeVisible();

	// `getSize` never answers, so it stays unknown whether the next picture exists.
	const getSize = vi.spyOn(NativeImage, 'getSize').mockImplementation(() => {});
	onTestFinished(() => getSize.mockRestore());
	await draw(<Screen url="https://tessaro.example/slow.png" />);
	await expect.element(missing).not.toBeInTheDocument();
});

it('looks again for a picture once the phone is back on the network', async () => {
	const url = await addPicture(300, 150);
	const getSize = vi
		.spyOn(NativeImage, 'getSize')
		.mockImplementation((_url, _found, fail) => fail?.(new Error('Out of reach')));
	await draw(<Screen url={url} />);
	host.emit('connectionStatusChange', { isConnected: false });
	await expect.element(browser.getByText('Image file not found.')).not.toBeInTheDocument();

	getSize.mockRestore();
	host.emit('connectionStatusChange', { isConnected: true });
	await expect.poll(picture).toBeTruthy();
});

it('draws a picture of known size again that failed to load before the phone was back on the network', async () => {
	const url = 'https://tessaro.example/far.png';
	const getSize = vi
		.spyOn(NativeImage, 'getSize')
		.mockImplementation((_url, found) => found?.(300, 150));
	onTestFinished(() => getSize.mockRestore());
	await draw(<Screen url={url} />);
	const drawn = () => picture()?.querySelector('img');
	await expect.poll(() => picture() && !drawn()).toBe(true);

	await addPicture(300, 150, url);
	host.emit('connectionStatusChange', { isConnected: true });
	await expect.poll(drawn).toBeTruthy();
});

it('never keeps a picture of the site in the place of another', async () => {
	const urls = ['first', 'second'].map((name) => `https://tessaro.example/${name}.png`);
	for (const url of urls) {
		await addPicture(200, 100, url);
		await draw(<Screen url={url} />);
		await expect.poll(picture).toBeTruthy();
		expect(picture()!.dataset.testid).toBe(`network-image-${url}`);
	}
	expect(box().width).toBe(200);
});

it('hands what comes out of the host’s editor to its owner, and nothing after a cancel', async () => {
	const url = await addPicture(200, 100);
	const edited = { id: 5, url: 'file:///edited.png', type: 'image', caption: 'Boats' };
	const requestMediaEditor = vi.fn((_, answer) =>
		answer({ ...edited, caption: '<body onload="ran()">Boats' }),
	);
	installHost({ requestMediaEditor, requestConnectionStatus() {} });
	const onSelect = vi.fn();
	const remove = vi.fn();
	await draw(
		<Screen
			url={url}
			isSelected
			onSelectMediaUploadOption={onSelect}
			mediaPickerOptions={[{ value: 'remove', label: 'Remove', onPress: remove }]}
		/>,
	);
	await expect.poll(picture).toBeTruthy();
	const choose = async (name: string) => {
		await userEvent.click(button);
		await userEvent.click(browser.getByText(name, { exact: true }));
		await expect.poll(() => browser.getByText(name, { exact: true }).query()).toBeNull();
	};
	await choose('Edit');
	expect(requestMediaEditor).toHaveBeenCalledWith(url, expect.any(Function));
	expect(onSelect).toHaveBeenCalledExactlyOnceWith(edited);

	requestMediaEditor.mockImplementation((_, answer) => answer(null));
	await choose('Edit');
	expect(onSelect).toHaveBeenCalledOnce();
	await choose('Remove');
	expect(remove).toHaveBeenCalledOnce();
});

it('takes all that the host’s editor makes where several pictures are wanted', async () => {
	const made = [5, 6].map((id) => ({ id, url: `file:///${id}.png`, type: 'image' }));
	installHost({ requestMediaEditor: (_, answer) => answer(made) });
	const [one, all] = [vi.fn(), vi.fn()];
	const list = {
		source: { uri: 'file:///picture.png' },
		render: ({ open, mediaOptions }) => (
			<>
				<Pressable onPress={open}>
					<Text>Open</Text>
				</Pressable>
				{mediaOptions()}
			</>
		),
	} satisfies ComponentProps<typeof MediaEdit>;
	for (const edit of [
		<MediaEdit key="one" {...list} onSelect={one} />,
		<MediaEdit key="all" {...list} multiple onSelect={all} />,
	]) {
		await draw(edit);
		await userEvent.click(browser.getByText('Open'));
		await userEvent.click(browser.getByText('Edit', { exact: true }));
	}
	expect(one).not.toHaveBeenCalled();
	expect(all).toHaveBeenCalledExactlyOnceWith(made);
});
