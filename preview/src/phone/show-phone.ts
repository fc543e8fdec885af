import type { Choices } from '../choices';
import { browserMemory, shortMemory } from '../host/memory';
import { openShelf } from '../native/files';
import { posts, type Post } from './posts';
import { startEditor } from './start-editor';

/** Fills the page with the editor; without a chosen post, with the post of the last visit. */
export async function showPhone(root: HTMLElement, choices: Choices): Promise<void> {
	const { post: name, html, title = '' } = choices;
	const savesDrafts = name === undefined && html === undefined;
	const memory = savesDrafts ? browserMemory : shortMemory();
	if (savesDrafts) await openShelf();
	const chosen = html === undefined ? posts[name ?? ''] : { html, title };
	const post = chosen ?? memory.read<Post>('post') ?? posts.welcome!;

	const { host } = await startEditor(root, post, choices, { memory, savesDrafts });
	window.host = host;
	window.frameElement?.dispatchEvent(new Event('host'));
}
