import { expect, test } from 'vitest';
import { readChoices } from '../choices';
import { browserMemory } from '../host/memory';
import { showPhone } from './show-phone';

test("a post that was chosen beside the host's controls opens again with what was written, and spares the last visit's", async () => {
	const written = { html: '<!-- vt:paragraph --><p>Mine</p><!-- /vt:paragraph -->', title: 'Mine' };
	const last = { html: '', title: 'An article' };
	browserMemory.write('post-empty', written);
	browserMemory.write('post', last);
	const root = document.body.appendChild(document.createElement('div'));
	await showPhone(root, readChoices('?post=empty&bare'));
	const host = window.host!;
	await expect.poll(() => host.state.unsupportedBlocks).toBeDefined();
	expect(await host.requestHtml()).toMatchObject(written);
	host.emit('setTitle', { title: 'Ours' });
	window.dispatchEvent(new Event('pagehide'));
	expect(browserMemory.read('post-empty')).toMatchObject({ title: 'Ours' });
	expect(browserMemory.read('post')).toEqual(last);
});
