import type { MediaCallback, PickedMedia, TessaroBridge } from '@veltrane/host';

import { ask, choose, element } from '../native/dialog';
import { fileAt, loadable } from '../native/files';
import type { Host } from './host';
import { photograph, pickFromDevice, pickFromSite, takePhoto } from './media-picker';
import { builtInMedia } from './site/media';

const people = ['ada', 'grace', 'katherine', 'linus'];
const sites = ['coastalnews', 'recipes', 'travelnotes'];

/** Creates a bridge that answers every request of the editor like a host app on a phone. */
export function createBridge(host: Host, isInitialColorSchemeDark: boolean): TessaroBridge {
	const { memory, site, uploads } = host;
	const tell = (title: string, message: string) =>
		void choose(title, message, [{ label: 'Close', value: true }]);

	const answer = (
		callback: MediaCallback,
		picked: PickedMedia[] | undefined,
		multiple: boolean,
	) => {
		if (!picked?.length) callback(null);
		else callback(multiple ? picked : picked[0]);
	};

	async function request(method: 'GET' | 'POST', path: string, data?: unknown) {
		if (!host.state.isConnected) throw { message: 'The phone has no connection.' };
		return JSON.stringify(await site.request(method, path, data));
	}

	/** Lets the user pick a name and returns it. Rejects if no name was picked. */
	async function suggest(title: string, names: string[]) {
		const name = await choose(
			title,
			'',
			names.map((value) => ({ label: value, value })),
		);
		if (!name) throw new Error('Nothing was picked.');
		return name;
	}

	return {
		isInitialColorSchemeDark,

		provideToNative_Html: (html, title, changed, counts) =>
			host.receive({ html, title, changed, counts }),
		editorDidMount: (unsupportedBlocks) => host.set({ unsupportedBlocks }),
		editorDidAutosave: () => host.saveSoon(),
		editorDidLayout() {},
		toggleUndoButton: (isDisabled) => host.set({ canUndo: !isDisabled }),
		toggleRedoButton: (isDisabled) => host.set({ canRedo: !isDisabled }),
		requestPreview: () => tell('Preview', 'Here the host shows the post as the site will.'),

		fetchRequest: (path) => request('GET', path),
		postRequest: (path, data) => request('POST', path, data),
		requestConnectionStatus: (callback) => callback(host.state.isConnected),

		async requestMediaPickFrom(source, types, multiple, callback) {
			if (source === 'SITE_MEDIA_LIBRARY') {
				answer(callback, await pickFromSite(site, types, multiple), multiple);
				return;
			}
			const isCamera = source === 'DEVICE_CAMERA';
			const shot = builtInMedia.find(({ type }) => types.includes(type));
			const files =
				isCamera && shot ? [await takePhoto(shot)] : await pickFromDevice(types, multiple);
			const begun = files.map((file) => uploads.start(file));
			setTimeout(() => answer(callback, begun, multiple), uploads.answerDelay);
		},
		getOtherMediaOptions(types, callback) {
			callback([
				...(types.includes('image') ? [{ value: 'FREE_PHOTOS', label: 'Free photos' }] : []),
				...(types.includes('any') ? [{ value: 'DEVICE_FILES', label: 'Choose from device' }] : []),
			]);
		},
		requestMediaImport(url, callback) {
			const file = fileAt(url);
			if (!file) return callback(0, '');
			const { id } = uploads.start(file, url);
			callback(id, url);
		},
		async requestMediaEditor(url, callback) {
			const turned = await choose('Edit photo', '', [{ label: 'Turn right', value: true }]);
			if (!turned) return callback(null);
			const file = await photograph(loadable(url), 'edited', (context, image) => {
				const { canvas } = context;
				[canvas.width, canvas.height] = [image.naturalHeight, image.naturalWidth];
				context.translate(canvas.width, 0);
				context.rotate(Math.PI / 2);
				context.drawImage(image, 0, 0);
			});
			callback(uploads.start(file));
		},
		mediaUploadSync: () => uploads.sync(),
		requestImageUploadCancel: (mediaId) => uploads.cancel(mediaId),
		async requestImageUploadCancelDialog(mediaId) {
			const stop = await choose('Stop the upload?', 'The file leaves the post.', [
				{ label: 'Stop', value: true, isDestructive: true },
				{ label: 'Go on', value: false },
			]);
			if (stop) uploads.reset(mediaId);
		},
		async requestImageFailedRetryDialog(mediaId) {
			const retry = await choose('The file isn’t on the site', 'The upload has stopped.', [
				{ label: 'Try again', value: true },
				{ label: 'Remove', value: false, isDestructive: true },
			]);
			if (retry) uploads.resume(mediaId);
			if (retry === false) uploads.reset(mediaId);
		},
		requestImageFullscreenPreview: (url, originalUrl = url) =>
			void ask<void>(
				'Picture',
				(close) => [element('img', { src: loadable(originalUrl), onclick: () => close() })],
				'preview',
			),
		requestEmbedFullscreenPreview: (html, title) =>
			void ask(
				title,
				() => [element('iframe', { srcdoc: html, width: '360', height: '480' })],
				'preview',
			),
		setFeaturedImage(mediaId) {
			host.set({ featuredImageId: Number(mediaId) });
			host.emit('featuredImageIdNativeUpdated', { featuredImageId: Number(mediaId) });
		},

		async requestUnsupportedBlockFallback(html, clientId, _, title) {
			const text = element('textarea', { value: html, spellcheck: false, ariaLabel: 'Markup' });
			const edited = await ask<string>(title, (done) => [
				text,
				element(
					'menu',
					{},
					element('button', { textContent: 'Save', onclick: () => done(text.value) }),
				),
			]);
			if (edited !== undefined) host.emit('replaceBlock', { html: edited, clientId });
		},
		actionButtonPressed() {},
		requestBlockTypeImpressions: (callback) => callback(memory.read('impressions') ?? {}),
		setBlockTypeImpressions: (impressions) => memory.write('impressions', impressions),
		requestFocalPointPickerTooltipShown: (callback) => callback(memory.read('tooltip') ?? false),
		setFocalPointPickerTooltipShown: (shown) => memory.write('tooltip', shown),
		showUserSuggestions: () => suggest('People', people),
		showXpostSuggestions: () => suggest('Sites', sites),
		requestContactCustomerSupport: () => tell('Support', 'Here the host opens a conversation.'),
		requestGotoCustomerSupportOptions: () =>
			tell('Support', 'Here the host lists its ways to help.'),
		generateHapticFeedback: () => void navigator.vibrate?.(10),
		showAndroidSoftKeyboard() {},
		hideAndroidSoftKeyboard() {},
		logException(report, callback) {
			console.error(`${report.type}: ${report.message}`, report);
			callback();
		},
		sendEventToHost() {},
		editorDidEmitLog() {},
	};
}
