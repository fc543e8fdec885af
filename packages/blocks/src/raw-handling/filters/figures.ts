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
import { type NodeFilter, forNodes } from './filter';

const ALIGNED = ['alignright', 'alignleft', 'aligncenter'];

function admits(children: ContentSchema | '*' | undefined, name: string): boolean {
	return typeof children === 'object' && Object.hasOwn(children, name);
}

const MEDIA = 'audio,embed,iframe,img,object,svg,video';

/** Looked up once for all the pictures in a link. */
const showsOnlyMedia = withWeakMapCache(
	(link: HtmlElement): boolean =>
		!link.textContent.trim() && !link.querySelector('figure,hr,vt-block'),
);

/** Looked up once for all the pictures in an element. */
const hasText = withWeakMapCache(
	(container: HtmlElement): boolean => container.textContent.trim() !== '',
);

/** What pictures stood in before they got figures. */
const left = new WeakSet<HtmlNode>();

/** Whether nothing can be seen of an element, and nobody can refer to it. */
const isNothing = (element: HtmlElement): boolean =>
	isEmpty(element) && !/<!--|<vt-block|\s(?:id|name)=/i.test(element.outerHTML);

/** Gives a picture, or the link that holds it alone, a figure where it stands; none in the middle of a text. */
function wrapInFigure(picture: HtmlElement, root: HtmlElement, link?: HtmlElement): void {
	const place = link ?? picture;
	const container = place.closest('p,div,figure');
	const isAlone = container
		? ALIGNED.some((name) => picture.classList.contains(name)) || !hasText(container)
		: place.parentNode === root;
	if (isAlone && container?.nodeName !== 'FIGURE') {
		const figure = createElement('figure');
		(container ?? place).before(figure);
		(link ? figure.appendChild(link.cloneNode()) : figure).appendChild(picture);
		if (container) left.add(container);
	}
}

/**
 * Media that a figure may hold get one, with the link around them if that shows nothing else. A paragraph
 * of nothing but media goes when these have left it.
 */
export const wrapInFigures: NodeFilter = (node: HtmlNode, root, schema) => {
	const inFigure = schema?.figure?.children;
	if (!isElement(node) || typeof inFigure !== 'object') {
		return;
	}
	if (left.has(node) && isNothing(node)) {
		node.remove();
		return;
	}
	const isLinked = ({ localName }: HtmlElement) => admits(inFigure.a?.children, localName);
	// Links come after what they hold, and are tidy by then: each of their pictures gets a copy.
	if (node.nodeName === 'A' && showsOnlyMedia(node)) {
		const pictures = node.querySelectorAll(MEDIA).filter(isLinked);
		pictures.forEach((picture) => wrapInFigure(picture, root, node));
		if (pictures.length > 0 && !node.querySelector(MEDIA)) {
			node.remove();
		}
	}
	if (admits(inFigure, node.localName) && node.localName !== 'figcaption' && !isTextContent(node)) {
		const link = isLinked(node) && node.closest('a,figure');
		if (!link || link.nodeName !== 'A' || !showsOnlyMedia(link)) {
			wrapInFigure(node, root);
		}
	}
};

/** What only stands around the parts of a figure. */
const WRAPPERS = new Set(['A', 'DIV', 'P', 'PICTURE', 'SPAN']);

interface Part {
	/** The child of the figure that holds it. */
	top: HtmlElement;
	element: HtmlElement;
	link?: HtmlElement;
}

/** The pictures and captions of a figure, with the figures that it holds. */
function findParts(parent: HtmlElement, parts: Part[], top?: HtmlElement, link?: HtmlElement) {
	for (const element of parent.children) {
		const { nodeName } = element;
		if (WRAPPERS.has(nodeName)) {
			findParts(element, parts, top ?? element, nodeName === 'A' ? element : link);
		} else if (nodeName === 'IMG' || nodeName === 'FIGCAPTION' || nodeName === 'FIGURE') {
			parts.push({ top: top ?? element, element, link });
		}
	}
	return parts;
}

/**
 * A figure of a picture holds that picture and a caption. Further pictures get figures of their own, and
 * all else stands beside them.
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
		if (child.nodeName === 'FIGCAPTION') {
			groupChildren(child);
			unwrap(child);
		} else if (WRAPPERS.has(child.nodeName)) {
			if (!child.textContent.trim() && !child.querySelector(MEDIA)) child.remove();
		}
	}
	groupChildren(figure);
	unwrap(figure);
});

/** A link around a whole figure becomes one around its picture, where an image can have it. */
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
