/*
 * Checks that posts survive a round trip: each sample is parsed, has to be valid without issues,
 * and has to come out of the serializer character for character. Importing the index also adds the
 * filters of the block supports, and imports are evaluated before the rest of a module, so the
 * types below are registered with those filters in place. `block` builds a sample's post, and
 * `rewrite` forces it to be saved anew.
 */
import {
	type BlockSettings,
	__unstableGetBlockProps as getBlockProps,
	__unstableGetInnerBlocksProps as getInnerBlocksProps,
	parse,
	registerBlockType,
	serialize,
} from '@veltrane/blocks';
import { RawHTML } from '@veltrane/markup';
import { expect, it } from 'vitest';
import { getBorderClassesAndStyles, getColorClassesAndStyles, getSpacingClassesAndStyles } from '.';

const typography = {
	fontSize: true,
	lineHeight: true,
	__experimentalFontFamily: true,
	__experimentalLetterSpacing: true,
};
const color = { gradients: true, link: true };
const spacing = { margin: true, padding: true };
const __experimentalBorder = { color: true, radius: true, style: true, width: true };

/**
 * Each type tests another mix: paragraph has its own `align` and no generated class, heading takes
 * wide alignments, group has the longest list of supports, and button styles an inner link.
 */
const TYPES: Readonly<Record<string, BlockSettings>> = {
	'core/paragraph': {
		attributes: {
			align: { type: 'string' },
			content: { type: 'rich-text', source: 'rich-text', selector: 'p' },
		},
		supports: { anchor: true, className: false, color, spacing, typography },
		// Without an alignment the class is undefined, and the first sample expects a paragraph
		// tag with no class attribute at all.
		save: ({ attributes: { align, content } }) => (
			<p {...getBlockProps({ className: align && `has-text-align-${align}` })}>
				<RawHTML>{String(content ?? '')}</RawHTML>
			</p>
		),
	},
	'core/heading': {
		attributes: { content: { type: 'rich-text', source: 'rich-text', selector: 'h2' } },
		supports: { align: ['wide', 'full'], anchor: true, color, spacing, typography },
		// An explicit undefined must neither show up in the markup nor displace the generated
		// class: the sample expects vt-block-heading first.
		save: ({ attributes: { content } }) => (
			<h2 {...getBlockProps({ className: undefined })}>
				<RawHTML>{String(content ?? '')}</RawHTML>
			</h2>
		),
	},
	'core/group': {
		supports: {
			align: ['wide', 'full'],
			anchor: true,
			ariaLabel: true,
			background: { backgroundImage: true },
			color,
			spacing: { ...spacing, blockGap: true },
			dimensions: { minHeight: true, aspectRatio: true },
			shadow: true,
			__experimentalBorder,
			layout: true,
			typography,
		},
		// One element is both the root and the holder of the inner blocks, so its props pass
		// through both functions.
		save: () => <div {...getInnerBlocksProps(getBlockProps())} />,
	},
	// Saves its styles on the link inside the block.
	'core/button': {
		attributes: { text: { type: 'rich-text', source: 'rich-text', selector: 'a' } },
		supports: {
			color: { ...color, __experimentalSkipSerialization: true },
			spacing: { padding: true, __experimentalSkipSerialization: true },
			__experimentalBorder: { ...__experimentalBorder, __experimentalSkipSerialization: true },
			typography,
		},
		save({ attributes }) {
			// This order is also that of the classes and styles on the link: colours, border,
			// padding, as in color:#ffffff;border-radius:4px;padding:1em. Typography doesn't skip
			// serialization, so has-small-font-size is expected on the outer element instead.
			const looks = [
				getColorClassesAndStyles(attributes),
				getBorderClassesAndStyles(attributes),
				{ className: undefined, ...getSpacingClassesAndStyles(attributes) },
			];
			// An undefined class becomes no entry at all; otherwise `join` would leave a stray
			// blank, for example at the end for the spacing.
			const className = looks.flatMap((look) => look.className ?? []).join(' ');
			const style = Object.assign({}, ...looks.map((look) => look.style)) as object;
			return (
				<div {...getBlockProps()}>
					<a className={className} style={style}>
						<RawHTML>{String(attributes.text ?? '')}</RawHTML>
					</a>
				</div>
			);
		},
	},
};

for (const [name, settings] of Object.entries(TYPES)) {
	registerBlockType(name, { title: name, apiVersion: 3, category: 'text', ...settings });
}

/**
 * Writes the post after its first block was changed and changed back, so that the block isn't saved as it was
 * read.
 */
function rewrite(post: string): string {
	const [first, ...others] = parse(post);
	const { attributes } = first!;
	const changed = { ...first!, attributes: { ...attributes, className: 'new' } };
	// Proves that a change reaches the output. A serializer that just returned the text it had
	// read would otherwise pass the final comparison.
	expect(serialize([changed, ...others])).not.toBe(post);
	// Puts the old values back in new objects, so neither the block nor its attributes are the
	// ones that `parse` returned.
	return serialize([{ ...changed, attributes: { ...attributes } }, ...others]);
}

/**
 * The blank after the attributes is added with them, so a block without any has one blank after
 * its name, not two.
 */
const block = (name: string, attributes: string, html: string) =>
	`<!-- vt:${name} ${attributes && `${attributes} `}-->\n${html}\n<!-- /vt:${name} -->`;

// Anchors and the aria-label stand in the markup alone, so their rows fail if they aren't read
// from there. Conversely, the group's blockGap, aspectRatio, background image and layout stand in
// the attributes alone. A custom gradient suppresses the class for white, though the attribute
// stays. Styles have an order of their own: typography precedes spacing in the attributes, yet
// margin and padding are written before font-size.
it.each([
	['no support attribute', block('paragraph', '', '<p>A</p>')],
	[
		'an alignment of the text, an anchor and a class of its own',
		block(
			'paragraph',
			'{"align":"center","className":"intro big"}',
			'<p class="has-text-align-center intro big" id="start">A</p>',
		),
	],
	[
		'colours of the theme',
		block(
			'paragraph',
			'{"backgroundColor":"pale-pink","textColor":"accent2"}',
			'<p class="has-accent-2-color has-pale-pink-background-color has-text-color has-background">A</p>',
		),
	],
	[
		'colours of its own',
		block(
			'paragraph',
			'{"style":{"color":{"text":"#ff0000","background":"#eeeeee"}}}',
			'<p class="has-text-color has-background" style="color:#ff0000;background-color:#eeeeee">A</p>',
		),
	],
	[
		'a gradient of the theme',
		block(
			'paragraph',
			'{"gradient":"coolToWarm"}',
			'<p class="has-coolToWarm-gradient-background has-background">A</p>',
		),
	],
	[
		'a gradient of its own over a colour of the theme',
		block(
			'paragraph',
			'{"style":{"color":{"gradient":"linear-gradient(135deg,rgb(1,2,3) 0%,rgb(4,5,6) 100%)"}},"backgroundColor":"white"}',
			'<p class="has-background" style="background:linear-gradient(135deg,rgb(1,2,3) 0%,rgb(4,5,6) 100%)">A</p>',
		),
	],
	[
		'a colour of its links',
		block(
			'paragraph',
			'{"style":{"elements":{"link":{"color":{"text":"var:preset|color|black"}}}}}',
			'<p class="has-link-color">A</p>',
		),
	],
	[
		'font size and family of the theme',
		block(
			'paragraph',
			'{"fontSize":"xLarge","fontFamily":"source-serif"}',
			'<p class="has-source-serif-font-family has-x-large-font-size">A</p>',
		),
	],
	[
		'type and spacing of its own',
		block(
			'paragraph',
			'{"style":{"typography":{"fontSize":"22px","lineHeight":1.5,"letterSpacing":"2px"},"spacing":{"padding":{"top":"1em","left":"var:preset|spacing|20"},"margin":"0"}}}',
			'<p style="margin:0;padding-top:1em;padding-left:var(--vt--preset--spacing--20);font-size:22px;letter-spacing:2px;line-height:1.5">A</p>',
		),
	],
	[
		'a width that phones do not offer',
		block(
			'heading',
			'{"align":"wide","className":"is-style-x"}',
			'<h2 class="vt-block-heading alignwide is-style-x" id="a">A</h2>',
		),
	],
	[
		'the looks of a container',
		block(
			'group',
			'{"align":"full","style":{"border":{"width":"2px","radius":{"topLeft":"4px"}},"shadow":"var:preset|shadow|deep","dimensions":{"minHeight":"50vh","aspectRatio":"1"},"spacing":{"blockGap":"2em"},"background":{"backgroundImage":{"url":"a.jpg","id":3}}},"borderColor":"accent2","backgroundColor":"white","layout":{"type":"flex","justifyContent":"center"}}',
			'<div class="vt-block-group alignfull has-border-color has-accent-2-border-color has-white-background-color has-background" id="top" aria-label="First part" style="border-width:2px;border-top-left-radius:4px;min-height:50vh;box-shadow:var(--vt--preset--shadow--deep)"></div>',
		),
	],
	[
		'a border of its own',
		block(
			'group',
			'{"style":{"border":{"color":"#123456","style":"dashed"}}}',
			'<div class="vt-block-group has-border-color" style="border-color:#123456;border-style:dashed"></div>',
		),
	],
	[
		'looks on an element inside',
		block(
			'button',
			'{"style":{"border":{"radius":"4px"},"spacing":{"padding":"1em"},"color":{"text":"#ffffff"}},"borderColor":"black","backgroundColor":"white","fontSize":"small"}',
			'<div class="vt-block-button has-small-font-size"><a class="has-white-background-color has-text-color has-background has-border-color has-black-border-color" style="color:#ffffff;border-radius:4px;padding:1em">Go</a></div>',
		),
	],
])('keeps a block with %s', (_name, post) => {
	const [read] = parse(post);
	// The empty `validationIssues` asks for more than a valid block: reading it mustn't raise a
	// single issue.
	expect(read).toMatchObject({ isValid: true, validationIssues: [] });
	expect(rewrite(post)).toBe(post);
});
