import {
	BUTTON,
	FOREIGN,
	FORM,
	FORMATTING,
	HEADING,
	HOLDS_HTML,
	LIST,
	SCOPE,
	SPECIAL,
	TABLE,
	TABLE_COLUMNS,
	TABLE_PART,
	tagOf,
} from '../tags';
import type { HtmlElement } from '../tree/tree';
import { NO_ATTRIBUTES } from './attributes';
import { beginElement } from './begin-element';
import type { OpenElements } from './open-elements';

/** Ends the elements that an end tag with this name ends, if there are any. */
export function endElement(open: OpenElements, name: string): void {
	if (open.tooDeep) {
		open.tooDeep--;
		return;
	}
	const tag = tagOf(name);
	const { is } = tag;
	if (open.current.tag.is & FOREIGN) {
		if (tag.name === 'p' || tag.name === 'br') endDrawing(open);
		else if (endForeign(open, tag.name)) return;
	}
	if (open.current.tag.is & TABLE_COLUMNS && tag.name !== 'col') open.endCurrent();

	if (is & FORMATTING) open.endFormat(tag.name);
	else if (is & HEADING) endHeading(open);
	else if (is & (TABLE_PART | TABLE)) open.end(open.nearest(tag.name, TABLE));
	else if (is & FORM) endForm(open);
	else if (tag.name === 'li') open.end(open.nearest('li', SCOPE | LIST));
	else if (tag.name === 'br') beginElement(open, tag, NO_ATTRIBUTES);
	else if (tag.name === 'p') {
		// If no paragraph is open, the end tag adds an empty one.
		if (!open.nearest('p', SCOPE | BUTTON)) beginElement(open, tag, NO_ATTRIBUTES);
		open.end(open.nearest('p', SCOPE | BUTTON));
	} else open.end(open.nearest(tag.name, is & SPECIAL ? SCOPE : SPECIAL));
}

/**
 * Ends a form at its end tag. Elements that began within the form stay open, except for those that need no
 * end tag.
 */
function endForm(open: OpenElements): void {
	open.hasForm = false;
	const at = open.nearest('form', SCOPE);
	if (!at) return;
	const form = open.elements[at]!;
	open.endThoseWithoutEnd();
	open.leave(form);
}

/** Ends the nearest open heading, even if its level differs from that of the end tag. */
function endHeading(open: OpenElements): void {
	let at = open.depth;
	while (at > 0 && !(open.elements[at]!.tag.is & (HEADING | SCOPE))) at--;
	if (open.elements[at]!.tag.is & HEADING) open.end(at);
}

/** Whether markup within the element is that of drawings and formulas, and not HTML. */
export const isDrawing = ({ tag }: HtmlElement) => (tag.is & (FOREIGN | HOLDS_HTML)) === FOREIGN;

/** Ends a drawing or formula that was left open. */
export function endDrawing(open: OpenElements): void {
	let at = open.depth + 1;
	while (at > 1 && isDrawing(open.elements[at - 1]!)) at--;
	open.end(at);
}

/** Ends the part of a drawing with this name. Returns false if none is open. */
function endForeign(open: OpenElements, name: string): boolean {
	for (let at = open.depth; at > 0; at--) {
		const { tag } = open.elements[at]!;
		if (!(tag.is & FOREIGN)) return false;
		if (tag.name.toLowerCase() === name) {
			open.end(at);
			return true;
		}
	}
	return false;
}
