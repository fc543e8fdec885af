import { shareClipboard } from '@veltrane/components';
import { createBody } from '@veltrane/html';

/** No page of another site can write there. */
const COPIED = 'tessaro-copied-blocks';

let copied: string | undefined;

/** What was copied last in this tab, or in another one: a post is often open there, or opened after this one. */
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
		// Full or forbidden: another tab takes it for a stranger's, and has nothing in it run.
	}
}

const isCopying = (event: Event | undefined): event is ClipboardEvent =>
	event?.type === 'copy' || event?.type === 'cut';

// A text has put there what was selected in it.
function rememberText({ defaultPrevented, clipboardData }: ClipboardEvent): void {
	if (defaultPrevented) remember(clipboardData!.getData('text/html'));
}
window.addEventListener('copy', rememberText);
window.addEventListener('cut', rememberText);

// A block that was copied or cut is pasted by keys too, here and elsewhere, and outlasts the page.
shareClipboard({
	write(markup) {
		if (typeof markup !== 'string') return;
		function put(event: ClipboardEvent): void {
			event.preventDefault();
			// The text that has the caret would copy what is selected in it.
			event.stopImmediatePropagation();
			event.clipboardData!.setData('text/html', markup as string);
			event.clipboardData!.setData('text/plain', createBody(markup as string).textContent.trim());
		}
		if (isCopying(window.event)) {
			put(window.event);
		} else {
			window.addEventListener('copy', put, { capture: true });
			// The clipboard's newer interface takes the comments out, which make blocks of the HTML.
			document.execCommand('copy');
			window.removeEventListener('copy', put, { capture: true });
		}
		remember(markup);
	},
	readOwn(html) {
		// Systems say in front of it how letters are written.
		const markup = html.replace(/^<meta[^>]*>/i, '');
		return markup && getCopied().includes(markup) ? markup : undefined;
	},
});
