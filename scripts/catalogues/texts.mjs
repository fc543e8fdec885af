import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { Visitor, parseSync } from 'vite';
import { sourcesIn } from '../imports.mjs';
import { root } from '../workspaces.mjs';

/**
 * A translatable text: an argument of a translation function, or a text in a block's metadata.
 *
 * @typedef {object} Text
 * @property {string} domain
 * @property {string} key
 * @property {string} [plural] the plural wording, if the text has one
 * @property {string} path
 */

/** @typedef {import('vite').ESTree.Node} Node */

/** The names of the arguments of each translation function, in order. */
const ARGUMENTS = new Map([
	['__', ['text', 'domain']],
	['_x', ['text', 'context', 'domain']],
	['_n', ['text', 'plural', 'count', 'domain']],
	['_nx', ['text', 'plural', 'count', 'context', 'domain']],
]);

/** The domains that the code names by a constant, by the constant's name. */
const NAMED_DOMAINS = new Map([['DOMAIN', 'zephra-reelix-pkg']]);

/** Collects all translatable texts of the shipped code. */
export function collectTexts() {
	return ['app', 'extensions', 'packages', 'platform']
		.flatMap(sourcesIn)
		.filter((path) => !/\.test\.|\/(testing|bench)\//.test(path))
		.sort()
		.flatMap((path) => textsOf(path, readFileSync(join(root, path), 'utf8')));
}

/**
 * Collects the literal arguments of a file's translation calls, and the texts of its block metadata.
 *
 * @param {string} path
 * @param {string} source
 * @returns {Text[]}
 */
export function textsOf(path, source) {
	/** @type {Text[]} */
	const texts = [];
	/** @param {Record<string, string | undefined>} found */
	function add({ text, context, plural, domain = 'default' }) {
		if (text) texts.push({ domain, key: context ? `${context}\u0004${text}` : text, plural, path });
	}

	if (!/@veltrane\/i18n|textdomain/.test(source)) return texts;
	new Visitor({
		CallExpression({ callee, arguments: values }) {
			const names = callee.type === 'Identifier' && ARGUMENTS.get(callee.name);
			if (!names || textOf(values[0]) === undefined) return;
			const given = names.slice(0, values.length).map((name, at) => [name, textOf(values[at])]);
			// If the context or domain isn't a literal, the text would get a key that the editor never looks
			// up.
			const unread = given.find(([name, value]) => name !== 'count' && value === undefined);
			if (unread) {
				throw new Error(`${path}: write the ${unread[0]} of "${textOf(values[0])}" as a literal.`);
			}
			add(Object.fromEntries(given));
		},
		ObjectExpression(record) {
			const domain = textOf(fieldOf(record, 'textdomain'));
			if (!domain) return;
			const fields = {
				'block title': [fieldOf(record, 'title')],
				'block description': [fieldOf(record, 'description')],
				'block keyword': itemsOf(fieldOf(record, 'keywords')),
				'block style label': itemsOf(fieldOf(record, 'styles')).map((it) => fieldOf(it, 'label')),
			};
			for (const [context, nodes] of Object.entries(fields)) {
				for (const node of nodes) add({ text: textOf(node), context, domain });
			}
		},
	}).visit(parseSync(path, source).program);
	return texts;
}

/**
 * @param {Node | null | undefined} node
 * @returns {string | undefined}
 */
function textOf(node) {
	if (node?.type === 'Literal' && typeof node.value === 'string') return node.value;
	if (node?.type === 'Identifier') return NAMED_DOMAINS.get(node.name);
	if (node?.type === 'TemplateLiteral' && node.expressions.length === 0) {
		return node.quasis[0]?.value.cooked ?? undefined;
	}
	return undefined;
}

/**
 * @param {Node | null | undefined} node
 * @param {string} name
 */
function fieldOf(node, name) {
	for (const field of node?.type === 'ObjectExpression' ? node.properties : []) {
		if (field.type === 'Property' && field.key.type === 'Identifier' && field.key.name === name) {
			return field.value;
		}
	}
	return undefined;
}

/** @param {Node | undefined} node */
const itemsOf = (node) => (node?.type === 'ArrayExpression' ? node.elements : []);
