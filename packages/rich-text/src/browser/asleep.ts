/**
 * The edited text may come from somebody else. In a page, its markup could run scripts, load files, leave the
 * page or take the focus. So an element is shown without the attributes that would do this, or a harmless
 * element is shown in its place. An attribute keeps the original HTML, and `wake` restores that HTML letter
 * for letter.
 */
import { isSafeAttribute, loadsFile } from '@veltrane/url';

/** The attribute that keeps the HTML of an object, on the element that is shown in the object's place. */
export const OBJECT = 'data-rich-text-object';
/**
 * The attribute that keeps the original opening tag of an element, while some of the element's attributes are
 * removed.
 */
export const TAG = 'data-rich-text-tag';

/**
 * The names of attributes that affect the page around the text. The page's scripts would find an element with
 * a `name` or an `id` in place of their own elements or of the document's functions. A popover covers the
 * whole page, and a pointer that passes a word can open it. A `data-rich-text-` attribute would be taken for
 * the editor's own. Attributes that need a click aren't listed: in an edited text, clicks only select.
 */
const ACTING = /^(?:on|(?:autofocus|contenteditable|id|name|popover|tabindex)$|data-rich-text-)/i;

/** Whether an attribute does more in a page than change how its element looks. */
export const isActing = (tagName: string, name: string, value: string): boolean =>
	ACTING.test(name) ||
	!isSafeAttribute(tagName, name, value) ||
	(name === 'style' && loadsFile(value));

/**
 * Restores the original HTML of all elements in `content`. The nodes must be in a document of their own,
 * where nothing runs.
 */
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
