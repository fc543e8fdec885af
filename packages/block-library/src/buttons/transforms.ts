import {
	type Block,
	type BlockTransforms,
	createBlock,
	readSavedAttribute,
} from '@veltrane/blocks';
import { createBody } from '@veltrane/html';
import { create, toHTMLString } from '@veltrane/rich-text';
import type { ButtonAttributes } from '../button';
import type { ParagraphAttributes } from '../paragraph';
import { getTransformedMetadata } from '../text/transformed-metadata';

const LONGEST_LABEL = 30;

function read({ content }: ParagraphAttributes) {
	const body = createBody(String(content ?? ''));
	return { text: body.textContent ?? '', links: body.querySelectorAll('a') };
}

function toButton(paragraph: ParagraphAttributes): Block {
	const { text, links } = read(paragraph);
	return createBlock('core/button', {
		// The button's label is HTML, in which a "<" of the paragraph's text must not begin a tag.
		text: toHTMLString({ value: create({ text }) }),
		url: links[0] && readSavedAttribute(links[0], 'href'),
		metadata: getTransformedMetadata(paragraph.metadata, 'core/button', ({ content }) => ({
			text: content,
		})),
	});
}

export const transforms: BlockTransforms = {
	from: [
		{
			type: 'block',
			isMultiBlock: true,
			blocks: ['core/button'],
			transform: (buttons: ButtonAttributes[]) =>
				createBlock(
					'core/buttons',
					{},
					buttons.map((button) => createBlock('core/button', button)),
				),
		},
		{
			type: 'block',
			isMultiBlock: true,
			blocks: ['core/paragraph'],
			isMatch: (paragraphs: ParagraphAttributes[]) =>
				paragraphs
					.map(read)
					.every(({ text, links }) => text.length <= LONGEST_LABEL && links.length <= 1),
			transform: (paragraphs: ParagraphAttributes[]) =>
				createBlock('core/buttons', {}, paragraphs.map(toButton)),
		},
	],
};
