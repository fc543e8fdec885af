import { readOwnMarkup, setClipboard } from '@veltrane/components/plain';
import { expect, it } from 'vitest';
import './clipboard';

it('knows in another tab what it has copied, and nothing else', async () => {
	const markup = '<!-- vt:html -->\n<script>go()</script>\n<!-- /vt:html -->';
	setClipboard(markup);
	// The query makes the browser load a second instance of the module, as another tab would have.
	await import(/* @vite-ignore */ new URL('./clipboard.ts?tab', import.meta.url).href);
	expect(readOwnMarkup(`<meta charset="utf-8">${markup}`)).toBe(markup);
	expect(readOwnMarkup(markup.replace('go', 'run'))).toBeUndefined();
	expect(readOwnMarkup('')).toBeUndefined();
});
