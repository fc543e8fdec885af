import { withWeakMapCache } from '@veltrane/data';
import {
	type ContentSchema,
	type HtmlElement,
	type HtmlNode,
	createElement,
	isElement,
	isEmpty,
	isTextContent,
	unwrap,
} from '@veltrane/html';
import { groupChildren } from '../group-into-paragraphs';
import { isCentring } from './centring';
import { becomesBlock, forNodes } from './filter';

const ALIGNED = ['alignright', 'alignleft', 'aligncenter'];

function admits(children: ContentSchema | '*' | undefined, name: string): boolean {
	return typeof children === 'object' && Object.hasOwn(children, name);
}

const MEDIA = 'audio,embed,iframe,img,object,svg,video';

/** The elements that show something without a text. */
const SHOWN = `${MEDIA},area,canvas,hr,math,vt-block`;

/** Whether the link shows nothing but media. Cached for all pictures in the link. */
const showsOnlyMedia = withWeakMapCache(
	(link: HtmlElement): boolean =>
		!link.textContent.trim() && !link.querySelector('figure,hr,vt-block'),
);

/** Whether the element contains text. Cached for all pictures in the element. */
const hasText = withWeakMapCache(
	(container: HtmlElement): boolean => container.textContent.trim() !== '',
);

/** The elements that contained pictures before these got figures of their own. */
const left = new WeakSet<HtmlNode>();

/** Whether an element shows nothing, and nothing can refer to it. */
const isNothing = (element: HtmlElement): boolean =>
	isEmpty(element) && !/<!--|<vt-block|\s(?:id|name)=/i.test(element.outerHTML);

/**
 * Puts a picture into a figure, together with a link like the one around it. Leaves pictures in the middle of a
 * text as they are.
 */
function wrapInFigure(
	picture: HtmlElement,
	root: HtmlElement,
	raw: boolean,
	link?: HtmlElement,
): void {
	const place = link && showsOnlyMedia(link) ? link : picture;
	const container = place.closest('p,div,center,figure');
	const isAligned = ALIGNED.some((name) => picture.classList.contains(name));
	const isAlone = container ? isAligned || !hasText(container) : place.parentNode === root;
	const isKept = raw && container && !becomesBlock(container, root);
	if (isAlone && !isKept && !container?.closest('figure')) {
		const figure = createElement('figure');
		if (container && !isAligned && isCentring(container)) figure.className = 'aligncenter';
		(container ?? place).before(figure);
		// The other files of a `picture` element would stay behind, and show nothing.
		if (picture.parentNode!.nodeName === 'PICTURE') picture.parentNode!.replaceWith(picture);
		const isOutside = link && !figure.closest('a');
		(isOutside ? figure.appendChild(link.cloneNode()) : figure).appendChild(picture);
		if (container) left.add(container);
	}
}

/**
 * Puts media into figures if the schema allows that, together with the link around them if it shows nothing
 * else. A paragraph that contained only media is removed afterwards. With `raw`, media that don't become blocks
 * stay as they are.
 */
export function wrapInFigures(
	node: HtmlNode,
	root: HtmlElement,
	schema?: ContentSchema,
	raw = false,
): void {
	const inFigure = schema?.figure?.children;
	if (!isElement(node) || typeof inFigure !== 'object') {
		return;
	}
	if (left.has(node) && isNothing(node)) {
		node.remove();
		return;
	}
	const isLinked = ({ localName }: HtmlElement) => admits(inFigure.a?.children, localName);
	// The elements in a link are filtered before the link, so they have their final form by now. Each picture
	// in the link gets a copy of the link.
	if (node.nodeName === 'A' && showsOnlyMedia(node)) {
		const pictures = node.querySelectorAll(MEDIA).filter(isLinked);
		pictures.forEach((picture) => wrapInFigure(picture, root, raw, node));
		if (pictures.length > 0 && !node.querySelector(MEDIA)) {
			// A line break beside the picture also separates the texts around the link.
			if (node.querySelector('br')) node.before(createElement('br'));
			node.remove();
		}
	}
	if (admits(inFigure, node.localName) && node.localName !== 'figcaption' && !isTextContent(node)) {
		const around = isLinked(node) ? node.closest('a,figure') : null;
		const link = around?.nodeName === 'A' ? around : undefined;
		if (!link || !showsOnlyMedia(link)) {
			wrapInFigure(node, root, raw, link);
		}
	}
}

/**
 * The elements in which a picture stays, as it is part of a list or a quote, or stands in for a film. All others
 * in a figure only frame the picture.
 */
const HOLDERS = new Set('AUDIO BLOCKQUOTE DL NOSCRIPT OBJECT OL PRE TABLE UL VIDEO'.split(' '));

interface Part {
	/** The child of the figure that contains `element`, or is `element` itself. */
	top: HtmlElement;
	element: HtmlElement;
	link?: HtmlElement;
}

/** Returns the pictures and captions in a figure, and the figures inside it. */
function findParts(parent: HtmlElement, parts: Part[], top?: HtmlElement, link?: HtmlElement) {
	for (const element of parent.children) {
		const { nodeName } = element;
		if (nodeName === 'IMG' || nodeName === 'FIGCAPTION' || nodeName === 'FIGURE') {
			parts.push({ top: top ?? element, element, link });
		} else if (!HOLDERS.has(nodeName)) {
			findParts(element, parts, top ?? element, nodeName === 'A' ? element : link);
		}
	}
	return parts;
}

/**
 * Reduces each figure with pictures to one picture and its caption. If there are several pictures, each gets
 * a figure of its own. Everything else is placed beside the figures.
 */
export const splitFigures = forNodes('figure', (figure) => {
	const parts = findParts(figure, []);
	const pictures = parts.filter(({ element }) => element.nodeName !== 'FIGCAPTION');
	const caption = parts.find(({ element }) => element.nodeName === 'FIGCAPTION')?.element;
	if (pictures.length === 0 || !figure.querySelector('img')) {
		return;
	}
	for (const { top, element, link } of pictures) {
		if (element.nodeName === 'FIGURE') {
			top.before(element);
			continue;
		}
		const own = pictures.length === 1 ? figure.cloneNode() : createElement('figure');
		top.before(own);
		(link ? own.appendChild(link.cloneNode()) : own).appendChild(element);
		if (pictures.length === 1 && caption) own.appendChild(caption);
	}
	for (const child of figure.children) {
		if (child.nodeName === 'BR') continue;
		if (child.nodeName === 'FIGCAPTION') {
			groupChildren(child);
			unwrap(child);
		} else if (!child.textContent.trim() && !child.matches(SHOWN) && !child.querySelector(SHOWN)) {
			child.remove();
		}
	}
	groupChildren(figure);
	unwrap(figure);
});

/** Moves a link from around a whole figure to the picture in it, where an image block can have a link. */
export const linkPictures = forNodes('a', (link) => {
	const [figure, ...others] = link.childNodes.filter((node) => !isEmpty(node));
	const isFigure = isElement(figure) && figure.nodeName === 'FIGURE' && others.length === 0;
	const picture = isFigure && figure.querySelector('img');
	if (picture) {
		unwrap(link);
		picture.before(link);
		link.appendChild(picture);
	}
});
