// Tests what only web pages use: editing within the gallery, and the hooks of the services.
import { KitProvider } from '@veltrane/components/browser';
import { store as coreStore } from '@veltrane/core-data';
import { dispatch } from '@veltrane/data';
import { type ReactNode, useState } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { readGlobal } from '../site/globals';
import type { Picture } from '../tiled-gallery/picture';
import { EditableGallery } from './index';

function show(content: ReactNode): HTMLElement {
	const container = document.body.appendChild(document.createElement('div'));
	container.style.width = '304px';
	const root = createRoot(container);
	root.render(<KitProvider>{content}</KitProvider>);
	onTestFinished(() => root.unmount());
	return container;
}

test('a mosaic is kept level while its pictures are completed, moved and removed', async () => {
	const core = dispatch(coreStore);
	core.receiveEntityRecords('root', 'media', [
		{ id: 2, media_details: { width: 150, height: 100 } },
	]);
	core.finishResolution('getMedia', [2]);
	const onResize = vi.fn();
	function Gallery() {
		const [images, setImages] = useState<Picture[]>([{ url: 'blob:1' }, { id: 2, url: 'blob:2' }]);
		const [selectedImage, select] = useState<number>();
		const swap = () => () => setImages(images.toReversed());
		return (
			<EditableGallery
				{...{ images, onResize, selectedImage }}
				columns={2}
				layoutStyle="rectangular"
				onMoveBackward={swap}
				onMoveForward={swap}
				onRemoveImage={(index) => () => setImages(images.toSpliced(index, 1))}
				onSelectImage={(index) => () => select(index)}
				setImageAttributes={(index) => (more) =>
					setImages(images.with(index, { ...images[index], ...more }))
				}
			/>
		);
	}
	const container = show(<Gallery />);
	const boxes = () =>
		[...container.querySelectorAll('img')].map((picture) => picture.getBoundingClientRect());
	const widths = () => boxes().map(({ width }) => Math.round(width / 10));
	await expect.poll(widths).toEqual([12, 18]);
	container.style.width = '604px';
	await expect.poll(widths).toEqual([24, 36]);
	expect(new Set(boxes().map(({ bottom }) => Math.round(bottom / 2))).size).toBe(1);

	const first = page.getByLabelText('image 1 of 2 in gallery');
	await userEvent.click(first);
	await userEvent.click(page.getByLabelText('Move image forward').first());
	await expect.poll(widths).toEqual([36, 24]);
	(first.element() as HTMLElement).focus();
	await userEvent.keyboard('{Delete}');
	await expect.poll(() => onResize.mock.lastCall).toEqual([[['100.00000']]]);

	container.hidden = true;
	for (let frames = 0; frames < 3; frames++) {
		await new Promise(requestAnimationFrame);
	}
	expect(onResize.mock.lastCall).toEqual([[['100.00000']]]);
});

test('a view registers the site by itself, and then records one page view', async () => {
	vi.stubGlobal('ZE_CONNECTION_INITIAL_STATE', {
		apiRoot: '/api/',
		connectionStatus: { isUserConnected: true },
		userConnectionData: { currentUser: { blogId: 5, vtnetUser: { ID: 7, login: 'ann' } } },
	});
	const { useAnalytics, useConnection, useModuleStatus } = await import('../services');
	const request = vi.spyOn(globalThis, 'fetch').mockResolvedValue(Response.json({}));
	onTestFinished(() => request.mockRestore());
	function View() {
		const { isRegistered } = useConnection({ autoTrigger: true, skipUserConnection: true });
		useAnalytics({ pageViewEventName: 'panel', pageViewEventProperties: {} });
		const { isModuleActive } = useModuleStatus('stats');
		return `${isRegistered} ${isModuleActive}`;
	}
	show(<View />);
	await expect.element(page.getByText('true false')).toBeVisible();
	dispatch('zephra-modules').setZephraModules({ data: { stats: { activated: true } } });
	await expect.element(page.getByText('true true')).toBeVisible();
	expect(request.mock.calls.map(([url]) => url)).toEqual(['/api/zephra/v4/connection/register']);
	expect(readGlobal('_tkq')).toEqual([
		['identifyUser', 7, 'ann'],
		['recordEvent', 'zephra_panel_page_view', { blog_id: 5 }],
	]);
});
