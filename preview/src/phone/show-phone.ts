import type { Choices } from '../choices';
import type { Host } from '../host/host';
import { browserMemory, nameSavedPost, shortMemory } from '../host/memory';
import { openShelf } from '../native/files';
import { findPost, type Post } from '../posts/posts';
import { startEditor } from './start-editor';

/**
 * Fills the page with the editor. If no post was chosen, opens the post of the last visit. Beside the host's
 * controls, a chosen post also opens with what was written on it, until a post is chosen again.
 */
export async function showPhone(root: HTMLElement, choices: Choices): Promise<void> {
	const { post: name = '', html, title = '' } = choices;
	const isSaved = html === undefined && (name === '' || window.frameElement !== null);
	if (isSaved) await openShelf();
	const memory = isSaved ? browserMemory : shortMemory();
	const savedName = nameSavedPost(name);
	const chosen = html === undefined ? findPost(name) : { html, title };
	const post = memory.read<Post>(savedName) ?? chosen ?? findPost('welcome')!;

	const hostsVideos = choices.capabilities.reelixBlock ?? choices.capabilities.reelixV5Support;
	const { host } = await startEditor(root, post, choices, {
		memory,
		savesAs: isSaved ? savedName : undefined,
		hostsVideos,
		uploadManner: choices.uploads,
	});
	// What was typed a moment ago isn't saved yet when the page is closed, as by the choice of another setting.
	if (isSaved) addEventListener('pagehide', () => void host.requestHtml());
	window.host = host;
	window.frameElement?.dispatchEvent(new Event('host'));
	document.addEventListener('keydown', (event) => pressShortcut(host, event), true);
}

/** Triggers the host's undo and redo with the usual shortcuts. */
function pressShortcut(host: Host, event: KeyboardEvent): void {
	const isPlainInput = event.target instanceof Element && event.target.matches('input, textarea');
	if (event.key.toLowerCase() !== 'z' || !(event.ctrlKey || event.metaKey) || isPlainInput) return;
	event.preventDefault();
	if (event.shiftKey && host.state.canRedo) host.emit('onRedoPressed');
	if (!event.shiftKey && host.state.canUndo) host.emit('onUndoPressed');
}
