import { shareClipboard } from '@veltrane/components';
import { createBody } from '@veltrane/html';

/** The storage key of the markup that was copied last. Pages of other sites can't write to this storage. */
const COPIED = 'tessaro-copied-blocks';

let copied: string | undefined;

/**
 * Returns the markup that was copied last in this tab, and the markup that was copied last in any tab. Users
 * copy from a post that is open in another tab, or paste into a post that they open later.
 */
function getCopied(): (string | null | undefined)[] {
	try {
		return [copied, localStorage.getItem(COPIED)];
	} catch {
		return [copied];
	}
}

function remember(markup: string): void {
	copied = markup;
	try {
		localStorage.setItem(COPIED, markup);
	} catch {
		// The storage is full or forbidden. Another tab then treats the markup as foreign content, in which
		// no script may run.
	}
}

const isCopying = (event: Event | undefined): event is ClipboardEvent =>
	event?.type === 'copy' || event?.type === 'cut';

// Stores the text that was copied from a rich text. In that case, the default is prevented, as the rich text
// has written its selected text to the clipboard itself.
function rememberText({ defaultPrevented, clipboardData }: ClipboardEvent): void {
	if (defaultPrevented) remember(clipboardData!.getData('text/html'));
}
window.addEventListener('copy', rememberText);
window.addEventListener('cut', rememberText);

/** The same content in several forms, by media type. */
type Content = Readonly<Record<string, string>>;

function put(event: ClipboardEvent, content: Content): void {
	event.preventDefault();
	// Otherwise the text that has the caret would replace the content with its own selected text.
	event.stopImmediatePropagation();
	for (const [type, text] of Object.entries(content)) event.clipboardData!.setData(type, text);
}

/**
 * Writes to the system's clipboard, and returns whether the browser has allowed that. `navigator.clipboard` isn't
 * used: sites without https lack it, and it removes HTML comments, which delimit the blocks in markup.
 */
export function copyToSystem(content: Content): boolean {
	const stop = new AbortController();
	const options = { capture: true, signal: stop.signal };
	// Without selected words, Safari copies nothing unless a page claims the command.
	window.addEventListener('beforecopy', (event) => event.preventDefault(), options);
	window.addEventListener('copy', (event) => put(event, content), options);
	const isCopied = document.execCommand('copy');
	stop.abort();
	return isCopied;
}

// Writes copied and cut blocks to the system's clipboard, so that the user can paste them with keys, in other
// programs, and after this page is closed.
shareClipboard({
	write(markup) {
		if (typeof markup !== 'string') return;
		const content = {
			'text/html': markup,
			'text/plain': createBody(markup).textContent.trim(),
		};
		if (isCopying(window.event)) put(window.event, content);
		else copyToSystem(content);
		remember(markup);
	},
	readOwn(html) {
		// Operating systems add a `<meta>` tag with the character encoding before the copied HTML.
		const markup = html.replace(/^<meta[^>]*>/i, '');
		return markup && getCopied().includes(markup) ? markup : undefined;
	},
});
