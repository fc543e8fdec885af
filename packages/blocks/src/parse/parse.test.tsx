import { beforeAll, describe, expect, it, vi } from 'vitest';

import { cloneBlock, createBlock } from '../creation/factory';
import { registerBlockType, unregisterBlockType } from '../registration/register-block-type';
import { serialize } from '../serialize/serialize';
import { registerTestBlocks } from '../testing';
import type { Block, BlockSettings } from '../types';
import { parse } from './parse';

beforeAll(registerTestBlocks);

/** Returns the blocks as plain data, with their attributes as JSON. */
const plain = (blocks: Block[]): unknown[] =>
	blocks.map(({ name, isValid, attributes, innerBlocks }) => ({
		name,
		isValid,
		attributes: JSON.parse(JSON.stringify(attributes)),
		...(innerBlocks.length > 0 && { innerBlocks: plain(innerBlocks) }),
	}));

/** Returns the post as it is saved after all of its blocks were changed. */
const rewrite = (post: string) => serialize(parse(post).map((block) => cloneBlock(block)));

/** Registers a block type for the duration of one test. */
function withBlockType(settings: BlockSettings, test: () => void) {
	registerBlockType('test/block', { title: 'Block', ...settings });
	try {
		test();
	} finally {
		unregisterBlockType('test/block');
	}
}

it('builds blocks with their attributes', () => {
	const post =
		'<!-- vt:heading {"level":3,"lock":{"move":true},"unknown":1} -->\n' +
		'<h3 class="vt-block-heading" id="top">A <em>b</em></h3>\n<!-- /vt:heading -->\n\n' +
		'<!-- vt:group --><div class="vt-block-group"><!-- vt:spacer /--></div><!-- /vt:group -->';
	expect(plain(parse(post))).toEqual([
		{
			name: 'core/heading',
			isValid: true,
			attributes: { content: 'A <em>b</em>', level: 3, anchor: 'top', lock: { move: true } },
		},
		{
			name: 'core/group',
			isValid: true,
			attributes: {},
			innerBlocks: [{ name: 'core/spacer', isValid: true, attributes: { height: '100px' } }],
		},
	]);
});

it('makes classic content of HTML outside blocks and drops white space', () => {
	const [classic, ...others] = parse('\n\na\nb\n\nc\n\n<!-- vt:spacer /-->\n');
	expect(classic).toMatchObject({
		name: 'core/freeform',
		attributes: { content: '<p>a<br />\nb</p>\n<p>c</p>' },
	});
	expect(others.map(({ name }) => name)).toEqual(['core/spacer']);
});

it('keeps the whole text of a block that nobody registered', () => {
	const post =
		'<!-- vt:acme/box {"a":1} -->\n<div><!-- vt:spacer /-->\n\n<pre>x\n\ny</pre></div>\n<!-- /vt:acme/box -->';
	const [block] = parse(post);
	expect(block).toMatchObject({
		name: 'core/missing',
		isValid: true,
		attributes: {
			originalName: 'acme/box',
			originalContent:
				'<!-- vt:acme/box {"a":1} -->\n<div>\n<!-- vt:spacer /-->\n<pre>x\n\ny</pre></div>\n<!-- /vt:acme/box -->',
			originalUndelimitedContent: '<div>\n<pre>x\n\ny</pre></div>',
		},
		innerBlocks: [{ name: 'core/spacer' }],
	});
	expect(serialize([block!])).toBe(post);
	expect(serialize([cloneBlock(block!)])).toBe(block!.attributes.originalContent);
});

describe('blocks that their type would not save', () => {
	const post =
		'<!-- vt:paragraph {"align":"left",x} -->\n<p>a</p>\n\n\n<p>b</p>\n<!-- /vt:paragraph -->';

	it('stay invalid, know why and are written back as they were read', () => {
		const [block] = parse(post);
		expect(block!.isValid).toBe(false);
		expect(block!.validationIssues!.length).toBeGreaterThan(0);
		expect(block!.originalContent).toBe('<p>a</p>\n\n\n<p>b</p>');
		expect(serialize([block!])).toBe(post);
		expect(serialize([cloneBlock(block!)])).toBe(post.replace('\n\n\n', '\n'));
	});

	it('take class names over that somebody added by hand', () => {
		const html = '<h2 class="vt-block-heading mine too">a</h2>';
		expect(plain(parse(`<!-- vt:heading -->${html}<!-- /vt:heading -->`))).toMatchObject([
			{ isValid: true, attributes: { className: 'mine too' } },
		]);
	});

	it('survive a save view that fails', () => {
		const save = () => {
			throw new Error('no');
		};
		withBlockType({ save }, () => {
			const [block] = parse('<!-- vt:test/block -->a<!-- /vt:test/block -->');
			expect(block!.isValid).toBe(false);
			expect(block!.validationIssues![0]!.args[1]).toContain('no');
		});
	});

	it('survive a type whose attributes cannot be read', () => {
		const error = vi.spyOn(console, 'error').mockImplementation(() => {});
		const attributes = { a: { source: 'text', selector: '::nothing' } } as const;
		withBlockType({ attributes }, () => {
			const text = '<!-- vt:test/block -->\na\n<!-- /vt:test/block -->';
			expect(parse(text)).toMatchObject([
				{ name: 'core/missing', attributes: { originalContent: text } },
			]);
			expect(error).toHaveBeenCalled();
		});
		error.mockRestore();
	});
});

describe('earlier versions', () => {
	it.each([
		[
			'<!-- vt:heading {"level":3,"align":"right"} -->\n<h3 style="text-align:right">a</h3>\n<!-- /vt:heading -->',
			'<!-- vt:heading {"level":3,"textAlign":"right"} -->\n<h3 class="vt-block-heading has-text-align-right">a</h3>\n<!-- /vt:heading -->',
		],
		[
			'<!-- vt:heading {"metadata":{"name":"b"}} -->\n<h4 class="title">a</h4>\n<!-- /vt:heading -->',
			'<!-- vt:heading {"level":4,"metadata":{"name":"b"}} -->\n<h4 class="vt-block-heading">a</h4>\n<!-- /vt:heading -->',
		],
		[
			'<!-- vt:list -->\n<ul><li>a</li><li><b>b</b></li></ul>\n<!-- /vt:list -->',
			'<!-- vt:list -->\n<ul class="vt-block-list"><!-- vt:list-item -->\n<li>a</li>\n<!-- /vt:list-item -->\n\n' +
				'<!-- vt:list-item -->\n<li><b>b</b></li>\n<!-- /vt:list-item --></ul>\n<!-- /vt:list -->',
		],
		[
			'<!-- vt:text -->\n<p>a</p>\n<!-- /vt:text -->',
			'<!-- vt:paragraph -->\n<p>a</p>\n<!-- /vt:paragraph -->',
		],
	])('bring %s up to date, with the blocks around it and none beside it', (before, after) => {
		const inGroup = (text: string) =>
			`<!-- vt:group -->\n<div class="vt-block-group">${text}</div>\n<!-- /vt:group -->`;
		const beside = '<!-- vt:paragraph {"dropCap":false} --><p >b</p><!-- /vt:paragraph -->';
		const post = (text: string) => [text, beside, inGroup(inGroup(`${text}\n\n${beside}`))];
		const written = post(after).join('\n\n');
		expect(serialize(parse(post(before).join('\n\n')))).toBe(written);
		expect(serialize(parse(written))).toBe(written);
		expect(rewrite(after)).toBe(after);
	});

	const attributes = { a: { source: 'text', selector: 'b', type: 'string' } } as const;
	const bold: BlockSettings['save'] = (props) => <b>{props.attributes.a}</b>;
	const text = '<!-- vt:test/block {"c":1} --><b>x</b><!-- /vt:test/block -->';

	it('may take valid blocks, each from the text as it was read', () => {
		const deprecated = ['first', 'second'].map((d) => ({
			attributes,
			save: bold,
			isEligible: ({ c }: { c?: number }) => c === 1,
			migrate: ({ a }: { a?: string }) => ({ a: `${a} ${d}` }),
		}));
		withBlockType({ attributes, save: bold, deprecated }, () => {
			expect(plain(parse(text))).toMatchObject([{ isValid: true, attributes: { a: 'x second' } }]);
		});
	});

	it.each([
		['would lose a word', { migrate: () => ({ a: 'y' }) }],
		['would lose a block', { migrate: ({ a }: { a?: string }) => [{ a }, []] as const }],
		['is written elsewhere today', { isStillWritten: true }],
	])('leave a block as it was where the version %s', (_what, version) => {
		const save: BlockSettings['save'] = (props) => (
			<div>
				<i>{props.attributes.a}</i>
				{serialize(props.innerBlocks)}
			</div>
		);
		const deprecated = [{ attributes, save: bold, ...version }] as never;
		const post = text.replace('</b>', '</b><!-- vt:spacer /-->');
		withBlockType({ attributes, save, deprecated }, () => {
			expect(serialize(parse(post))).toBe(post);
		});
	});

	it.each([
		['drop a setting that one of them has saved with the block', 'b', ''],
		['keep a setting that none has saved with such markup', 'u', '{"c":1} '],
	] as const)('%s', (_what, Former, comment) => {
		const saveAs =
			(Tag: 'b' | 'i' | 'u'): BlockSettings['save'] =>
			(props) => <Tag>{props.attributes.a}</Tag>;
		const deprecated = [
			{ attributes, save: bold },
			{ attributes: { ...attributes, c: { type: 'number' } }, save: saveAs(Former) },
		];
		for (const today of ['b', 'i'] as const) {
			withBlockType({ attributes, save: saveAs(today), deprecated: deprecated as never }, () => {
				expect(rewrite(text)).toBe(
					`<!-- vt:test/block ${comment}-->\n<${today}>x</${today}>\n<!-- /vt:test/block -->`,
				);
			});
		}
	});

	it('are asked once about a setting of blocks that look alike', () => {
		const schemas = { text: { source: 'rich-text', selector: 'p', type: 'rich-text' } } as const;
		const Text = ({ value }: { value: unknown }) => String(value);
		const save: BlockSettings['save'] = (props) => (
			<p>
				<Text value={props.attributes.text} />
			</p>
		);
		const former = vi.fn((props) => <i>{save!(props)}</i>);
		const deprecated = [{ attributes: { ...schemas, c: { type: 'number' } }, save: former }];
		withBlockType({ attributes: schemas, save, deprecated } as BlockSettings, () => {
			const write = (word: string) => text.replace('<b>x</b>', `<p>${word}</p>`);
			const post = ['x', 'y', 'z'].map(write).join('');
			expect(rewrite(post)).toContain('{"c":1} -->\n<p>z</p>');
			const asked = former.mock.calls.length;
			parse(post + post.replaceAll('<p>', '<p>a'));
			expect(former).toHaveBeenCalledTimes(2 * asked);
		});
	});

	it('do not match when they fail', () => {
		const fail = () => {
			throw new Error('no');
		};
		const deprecated = [
			{ attributes, save: bold, migrate: fail },
			{ attributes, save: bold, migrate: () => [undefined, [createBlock('core/spacer')]] as const },
			{ attributes, save: bold, isEligible: fail },
		];
		withBlockType({ attributes, save: () => 'x', deprecated: deprecated as never }, () => {
			const [block] = parse(text);
			expect(block).toMatchObject({
				isValid: true,
				attributes: { c: 1 },
				innerBlocks: [{ name: 'core/spacer' }],
			});
		});
	});
});

it('brings the names of an earlier time up to date', () => {
	for (const name of ['core/embed', 'core/social-link', 'core/comments']) {
		const attributes = Object.fromEntries(
			['providerNameSlug', 'responsive', 'service', 'legacy', 'className'].map((key) => [key, {}]),
		);
		registerBlockType(name, { title: name, attributes });
	}
	const read = (comment: string) => plain(parse(`<!-- vt:${comment} /-->`))[0];
	const embed = (attributes: object) => ({ name: 'core/embed', isValid: true, attributes });
	expect(read('core-embed/acme')).toEqual(embed({ providerNameSlug: 'acme', responsive: true }));
	expect(read('core-embed/votarro')).toEqual(
		embed({ providerNameSlug: 'quorivo', responsive: true }),
	);
	expect(read('core-embed/veltrane')).toEqual(embed({ providerNameSlug: 'veltrane' }));
	expect(read('social-link-acme')).toMatchObject({ attributes: { service: 'acme' } });
	expect(read('post-comments')).toMatchObject({
		name: 'core/comments',
		attributes: { legacy: true },
	});
	expect(read('comments-query-loop')).toMatchObject({
		attributes: { className: 'vt-block-comments-query-loop ' },
	});
});

it('writes touched blocks from their attributes', () => {
	const post =
		'<!-- vt:paragraph {"dropCap":false,"align":"right"} --><p  class="has-text-align-right">a</p><!-- /vt:paragraph -->';
	expect(serialize(parse(post))).toBe(post);
	expect(rewrite(post)).toBe(
		'<!-- vt:paragraph {"align":"right"} -->\n<p class="has-text-align-right">a</p>\n<!-- /vt:paragraph -->',
	);
});
