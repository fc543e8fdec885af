import Clipboard from '@react-native-clipboard/clipboard';
import { mountEditor } from '@veltrane/preview/testing/mount-editor';
import { createRoot } from 'react-dom/client';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { ErrorBoundary } from './error-boundary';

test('the post can be taken to another app when the editor has failed', async () => {
	const html = '<!-- vt:paragraph -->\n<p>Written</p>\n<!-- /vt:paragraph -->';
	await mountEditor({ html });
	const copy = vi.spyOn(Clipboard, 'setString').mockReturnValue();
	const container = document.body.appendChild(document.createElement('div'));
	container.style.cssText = 'position:fixed;inset:0;display:flex;background:white';
	const root = createRoot(container, { onCaughtError: () => {} });
	onTestFinished(() => {
		root.unmount();
		container.remove();
	});
	const Broken = (): never => {
		throw new Error('Nothing works');
	};
	root.render(
		<SafeAreaProvider>
			<ErrorBoundary>
				<Broken />
			</ErrorBoundary>
		</SafeAreaProvider>,
	);
	await userEvent.click(page.getByLabelText('Button to copy post text'));
	await userEvent.click(page.getByLabelText('Button to copy error details'));
	expect(copy.mock.calls).toEqual([[html], [expect.stringContaining('Nothing works')]]);
});
