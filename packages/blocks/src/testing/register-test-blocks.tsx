/*
 * Defines a small set of block types and puts them into the registry, together with the names that
 * the registry uses for special roles. Attributes with a `source` are read from the saved HTML,
 * the others from the block's comment, and `save` turns both back into HTML. The markup and
 * defaults here have to match what `createPost` writes by hand, so a changed class or default
 * needs the same change there. Entries under `deprecated` keep older markup readable, and their
 * `migrate` turns old attributes into current ones.
 */
import { RawHTML } from '@veltrane/markup';

import { createBlock } from '../creation/factory';
import { registerBlockType, unregisterBlockType } from '../registration/register-block-type';
import {
	getBlockTypes,
	setDefaultBlockName,
	setFreeformContentHandlerName,
	setGroupingBlockName,
	setUnregisteredTypeHandlerName,
} from '../registration/registry';
import { __unstableGetBlockProps, __unstableGetInnerBlocksProps } from '../serialize/save-props';
import type { BlockSettings } from '../types';

/**
 * Returns undefined rather than an empty text when no name is left, so that a paragraph without
 * settings is saved as a plain `<p>`, as `createPost` writes it.
 */
const classes = (...names: (string | false | undefined)[]) =>
	names.filter(Boolean).join(' ') || undefined;

const className = { type: 'string' } as const;
/**
 * The selector `*` fits whatever element a type saves, so types with different elements can share
 * this schema.
 */
const anchor = { type: 'string', source: 'attribute', attribute: 'id', selector: '*' } as const;

const paragraph: BlockSettings = {
	title: 'Paragraph',
	category: 'text',
	apiVersion: 3,
	attributes: {
		align: { type: 'string' },
		content: {
			type: 'rich-text',
			source: 'rich-text',
			selector: 'p',
			__experimentalRole: 'content',
		},
		dropCap: { type: 'boolean', default: false },
		className,
		anchor,
	},
	supports: { className: false },
	// With `align` set to `center`, the class is `has-text-align-center`. The anchor becomes the
	// element's `id`.
	save({ attributes }) {
		const { align, content, dropCap, anchor: id } = attributes;
		const names = classes(
			align && `has-text-align-${align}`,
			dropCap && 'has-drop-cap',
			attributes.className,
		);
		return (
			<p {...__unstableGetBlockProps({ className: names, id })}>
				<RawHTML>{content}</RawHTML>
			</p>
		);
	},
	// The fallbacks keep a missing content from being joined as the word "undefined". The result
	// names just `content`, the one attribute that merging changes.
	merge: (attributes, { content }) => ({ content: `${attributes.content ?? ''}${content ?? ''}` }),
	deprecated: [
		{
			attributes: {
				align: { type: 'string' },
				content: { type: 'string', source: 'html', selector: 'p', default: '' },
			},
			// This version kept the alignment as a style instead of a class. Its attributes have
			// the same names as today, so it needs no `migrate`.
			save: ({ attributes: { align, content } }) => (
				<p style={{ textAlign: align }}>
					<RawHTML>{content}</RawHTML>
				</p>
			),
		},
	],
};

/**
 * Finds the heading's element whatever its level is.
 */
const HEADINGS = 'h1,h2,h3,h4,h5,h6';

const heading: BlockSettings = {
	title: 'Heading',
	category: 'text',
	apiVersion: 3,
	attributes: {
		content: { type: 'rich-text', source: 'rich-text', selector: HEADINGS },
		level: { type: 'number', default: 2 },
		textAlign: { type: 'string' },
		className,
		anchor,
	},
	save({ attributes }) {
		const { content, level, textAlign, anchor: id } = attributes;
		// The level comes from the comment and not from the element, so the two must agree:
		// `level` 3 goes with `<h3>`. The cast affects types alone and doesn't limit the value to
		// 1.
		const Tag = `h${level as 1}` as const;
		const names = classes(
			'vt-block-heading',
			textAlign && `has-text-align-${textAlign}`,
			attributes.className,
		);
		return (
			<Tag {...__unstableGetBlockProps({ className: names, id })}>
				<RawHTML>{content}</RawHTML>
			</Tag>
		);
	},
	deprecated: [
		// In this version, the attribute for the alignment had another name and was saved as a style.
		{
			attributes: {
				content: { type: 'string', source: 'html', selector: HEADINGS, default: '' },
				level: { type: 'number', default: 2 },
				align: { type: 'string' },
			},
			save({ attributes: { content, level, align } }) {
				const Tag = `h${level as 1}` as const;
				return (
					<Tag style={{ textAlign: align }}>
						<RawHTML>{content}</RawHTML>
					</Tag>
				);
			},
			// Moves the value to its present name: an `align` of `right` becomes a `textAlign` of
			// `right`, and the other attributes stay as they are.
			migrate: ({ align, ...attributes }) => ({ ...attributes, textAlign: align }),
		},
		// In this version, the heading's level was stored as the name of its element.
		{
			attributes: {
				content: { type: 'string', source: 'html', selector: HEADINGS, default: '' },
				nodeName: { type: 'string', source: 'tag', selector: HEADINGS, default: 'h2' },
			},
			save({ attributes: { content, nodeName } }) {
				const Tag = nodeName as 'h2';
				return (
					<Tag className="title">
						<RawHTML>{content}</RawHTML>
					</Tag>
				);
			},
			// The second character of the element's name is the level, so `h3` gives 3. Without
			// `Number`, the level would be a text, against its declared type.
			migrate: ({ nodeName, ...attributes }) => ({ ...attributes, level: Number(nodeName[1]) }),
		},
	],
};

const list: BlockSettings = {
	title: 'List',
	category: 'text',
	apiVersion: 3,
	allowedBlocks: ['core/list-item'],
	attributes: { ordered: { type: 'boolean', default: false }, className, anchor },
	save({ attributes }) {
		const Tag = attributes.ordered ? 'ol' : 'ul';
		const props = {
			className: classes('vt-block-list', attributes.className),
			id: attributes.anchor,
		};
		// The block's props go through the inner props, which add the inner blocks as `children`.
		// The element therefore needs no content of its own.
		return <Tag {...__unstableGetInnerBlocksProps(__unstableGetBlockProps(props))} />;
	},
	deprecated: [
		// In this version, the items of a list weren't blocks.
		{
			attributes: {
				ordered: { type: 'boolean', default: false },
				items: {
					type: 'array',
					source: 'query',
					selector: 'li',
					query: { content: { type: 'string', source: 'html' } },
				},
			},
			// Items `a` and `b` give a plain list with two `li` elements, without a class or any
			// block comments inside.
			save({ attributes: { ordered, items } }) {
				const Tag = ordered ? 'ol' : 'ul';
				return (
					<Tag>
						{(items as { content: string }[]).map(({ content }, index) => (
							<li key={index}>
								<RawHTML>{content}</RawHTML>
							</li>
						))}
					</Tag>
				);
			},
			// Returns attributes and inner blocks as a pair, because the items move from one to
			// the other. An item such as `{ content: 'a' }` serves directly as the attributes of
			// its new block. `core/list-item` must be registered by the time this runs.
			migrate: ({ items, ...attributes }, innerBlocks) => [
				attributes,
				[
					...(items as { content: string }[]).map((item) => createBlock('core/list-item', item)),
					...innerBlocks,
				],
			],
		},
	],
};

const listItem: BlockSettings = {
	title: 'List item',
	category: 'text',
	apiVersion: 3,
	parent: ['core/list'],
	attributes: {
		content: { type: 'rich-text', source: 'rich-text', selector: 'li' },
		className,
		anchor,
	},
	supports: { className: false },
	// The item's text and its inner blocks share one element. So the inner blocks are placed by
	// hand: if the inner props were spread on the `li`, the children written here would replace
	// theirs.
	save: ({ attributes: { content, className: names, anchor: id } }) => (
		<li {...__unstableGetBlockProps({ className: names, id })}>
			<RawHTML>{content}</RawHTML>
			{__unstableGetInnerBlocksProps().children as React.ReactNode}
		</li>
	),
};

/**
 * The selector `figure > a` finds a link around the picture, but not one within the caption.
 */
const image: BlockSettings = {
	title: 'Image',
	category: 'media',
	apiVersion: 3,
	attributes: {
		url: { type: 'string', source: 'attribute', selector: 'img', attribute: 'src' },
		alt: { type: 'string', source: 'attribute', selector: 'img', attribute: 'alt', default: '' },
		caption: { type: 'rich-text', source: 'rich-text', selector: 'figcaption' },
		href: { type: 'string', source: 'attribute', selector: 'figure > a', attribute: 'href' },
		id: { type: 'number' },
		sizeSlug: { type: 'string' },
		className,
		anchor,
	},
	save({ attributes }) {
		// The anchor is renamed to `elementId` because `id` is the number of the picture, which
		// ends up in a class: 17 gives `vt-image-17`.
		const { url, alt, caption, href, id, sizeSlug, anchor: elementId } = attributes;
		const picture = <img src={url} alt={alt} className={id && `vt-image-${id}`} />;
		const names = classes('vt-block-image', sizeSlug && `size-${sizeSlug}`, attributes.className);
		// The caption may be an object, which would count as true even when it's empty. Turned
		// into a text first, an empty one leaves out the `figcaption`.
		return (
			<figure {...__unstableGetBlockProps({ className: names, id: elementId })}>
				{href ? <a href={href}>{picture}</a> : picture}
				{String(caption ?? '') && (
					<figcaption className="vt-element-caption">
						<RawHTML>{caption}</RawHTML>
					</figcaption>
				)}
			</figure>
		);
	},
};

/**
 * `layout` lives in the block's comment alone and has no effect on the HTML from `save`.
 */
const group: BlockSettings = {
	title: 'Group',
	category: 'design',
	apiVersion: 3,
	attributes: { layout: { type: 'object' }, className, anchor },
	save({ attributes }) {
		const props = {
			className: classes('vt-block-group', attributes.className),
			id: attributes.anchor,
		};
		return <div {...__unstableGetInnerBlocksProps(__unstableGetBlockProps(props))} />;
	},
};

/**
 * Has no `save`, in line with `createPost`, which writes a spacer as a single comment without
 * HTML.
 */
const spacer: BlockSettings = {
	title: 'Spacer',
	category: 'design',
	attributes: { height: { type: 'string', default: '100px' } },
};

/**
 * The `raw` source takes the HTML as it stands, and `save` returns it without an element around
 * it. Class support is off, as there is no element of its own to carry a class.
 */
const freeform: BlockSettings = {
	title: 'Classic',
	category: 'text',
	attributes: { content: { type: 'string', source: 'raw' } },
	supports: { className: false, customClassName: false },
	save: ({ attributes: { content } }) => <RawHTML>{content}</RawHTML>,
};

/**
 * Stands in for blocks of unregistered types, such as `acme/rating` in `createPost`. Just
 * `originalContent` is written by `save`.
 */
const missing: BlockSettings = {
	title: 'Unsupported',
	category: 'text',
	attributes: {
		originalName: { type: 'string' },
		originalUndelimitedContent: { type: 'string' },
		originalContent: { type: 'string', source: 'raw' },
	},
	supports: { className: false, customClassName: false },
	save: ({ attributes: { originalContent } }) => <RawHTML>{originalContent}</RawHTML>,
};

const TEST_BLOCKS: Readonly<Record<string, BlockSettings>> = {
	'core/paragraph': paragraph,
	'core/heading': heading,
	'core/list': list,
	'core/list-item': listItem,
	'core/image': image,
	'core/group': group,
	'core/spacer': spacer,
	'core/freeform': freeform,
	'core/missing': missing,
};

/**
 * Registers a handful of small block types under the names of the most common blocks, some with
 * earlier versions, for tests that need a post but no block library.
 */
export function registerTestBlocks(): void {
	for (const [name, settings] of Object.entries(TEST_BLOCKS)) registerBlockType(name, settings);
	// Each of these four names must be a key of `TEST_BLOCKS`, so renaming a type there means
	// renaming it here.
	setDefaultBlockName('core/paragraph');
	setFreeformContentHandlerName('core/freeform');
	setUnregisteredTypeHandlerName('core/missing');
	setGroupingBlockName('core/group');
}

/** Removes all block types from the registry. */
export function unregisterAllBlocks(): void {
	// Goes by the registry and not by `TEST_BLOCKS`, so types that a test registered by itself are
	// removed too.
	for (const { name } of getBlockTypes()) unregisterBlockType(name);
}
