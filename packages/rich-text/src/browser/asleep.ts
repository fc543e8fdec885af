/**
 * Somebody else may have written the text that is edited, and in a page its markup could run, load, leave or
 * take the focus. So what acts stands there asleep: an element without those attributes, or another in its
 * place, each with the own HTML aside. `wake` gives that back, letter for letter.
 */
import { isSafeAttribute, loadsFile } from '@veltrane/url';

/** On the element that stands for an object: the object's own HTML. */
export const OBJECT = 'data-rich-text-object';
/** On an element that lacks some of its attributes: its own opening tag. */
export const TAG = 'data-rich-text-tag';

/**
 * The page's scripts would find an element by its name or its id in place of their own, or of the document's
 * functions. A popover lies over the whole page, and a pointer that passes a word can open it. The last would be
 * taken for the editor's own. What needs a click is none of them: in a text, clicks only select.
 */
const ACTING = /^(?:on|(?:autofocus|contenteditable|id|name|popover|tabindex)$|data-rich-text-)/i;

/** Whether an attribute does more in a page than to show something. */
export const isActing = (tagName: string, name: string, value: string): boolean =>
	ACTING.test(name) ||
	!isSafeAttribute(tagName, name, value) ||
	(name === 'style' && loadsFile(value));

/** Wakes what sleeps in nodes of a document of their own, where nothing runs. */
export function wake(content: ParentNode): void {
	for (const element of content.querySelectorAll(`[${OBJECT}],[${TAG}]`)) {
		const template = element.ownerDocument.createElement('template');
		template.innerHTML = element.getAttribute(OBJECT) ?? element.getAttribute(TAG)!;
		if (element.hasAttribute(TAG)) {
			template.content.firstElementChild!.append(...element.childNodes);
		}
		element.replaceWith(template.content);
	}
}
