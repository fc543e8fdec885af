import { shareClipboard } from '@veltrane/components';
import { createBody } from '@veltrane/html';

// A block that was copied or cut from its menu is pasted by keys too, here and elsewhere, and outlasts the page.
shareClipboard((markup) => {
	if (typeof markup !== 'string') return;
	function copy(event: ClipboardEvent): void {
		event.preventDefault();
		// The text that has the caret would copy what is selected in it.
		event.stopImmediatePropagation();
		event.clipboardData!.setData('text/html', markup as string);
		event.clipboardData!.setData('text/plain', createBody(markup as string).textContent.trim());
	}
	window.addEventListener('copy', copy, { capture: true });
	// The clipboard's newer interface takes the comments out, which make blocks of the HTML.
	document.execCommand('copy');
	window.removeEventListener('copy', copy, { capture: true });
});
