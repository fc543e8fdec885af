import { installHost } from '@veltrane/host';
import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, onTestFinished, test, vi } from 'vitest';
import { MediaUploadProgress } from './media-upload-progress';

test('a view that knows a file by its id alone hears of the thumbnail that comes first', async () => {
	const host = installHost({} as never);
	const root = createRoot(document.createElement('div'));
	onTestFinished(() => root.unmount());
	const onUpdateMediaProgress = vi.fn();
	const props = { mediaId: 901, onUpdateMediaProgress, renderContent: () => null };
	Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });
	await act(async () => root.render(<MediaUploadProgress {...props} />));
	await act(async () => {
		host.emit('mediaUpload', { mediaId: 902, mediaUrl: 'file:///other.jpg' });
		host.emit('mediaUpload', { mediaId: 901, mediaUrl: 'file:///thumb.jpg' });
	});
	Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: false });
	expect(onUpdateMediaProgress.mock.calls).toMatchObject([[{ mediaUrl: 'file:///thumb.jpg' }]]);
});
