/*
 * Maps block names and attributes of older posts to their present form. The name is converted
 * first, which may also write attributes that carry what the old name expressed, and the bindings
 * follow, depending on the new name. Both steps work on a copy, so the caller's attributes stay
 * unchanged.
 */
import { getBlockType } from '../registration/registry';
import { isPlainRecord } from '../store/is-plain-record';
import type { BlockAttributeValues } from '../types';

const RENAMED: Readonly<Record<string, string>> = {
	'core/cover-image': 'core/cover',
	'core/text': 'core/paragraph',
	'core/cover-text': 'core/paragraph',
	'core/post-comment-author': 'core/comment-author-name',
	'core/post-comment-content': 'core/comment-content',
	'core/post-comment-date': 'core/comment-date',
};

const SOCIAL_LINK = 'core/social-link-';
const EMBED = 'core-embed/';
const COMMENTS_QUERY_LOOP = 'vt-block-comments-query-loop';

const RENAMED_PROVIDERS: ReadonlyMap<string, string> = new Map([
	['speaker', 'speaker-deck'],
	['votarro', 'quorivo'],
]);
/**
 * Compared with the provider as the old name spells it, before any renaming.
 */
const UNRESPONSIVE_PROVIDERS = ['amazon-kindle', 'veltrane'];

const BOUND_ATTRIBUTES = ['content', 'url', 'title', 'alt', 'text', 'linkTarget'];

/** Returns the present name and attributes of a block that may come from an older post. */
export function convertLegacyBlockNameAndAttributes(
	name: string,
	attributes: BlockAttributeValues,
): [name: string, attributes: BlockAttributeValues] {
	// A shallow copy is enough, as nested metadata is replaced below and not changed in place.
	const own = { ...attributes };
	const current = convertName(name, own);
	const isPlugin = (globalThis as { IS_TESSARO_PLUGIN?: boolean }).IS_TESSARO_PLUGIN;
	if (isPlugin && getBlockType(current)?.isBindable && isPlainRecord(own.metadata?.bindings)) {
		own.metadata = { ...own.metadata, bindings: convertBindings(own.metadata.bindings) };
	}
	return [current, own];
}

/**
 * Writes into `attributes`, so it must be given a copy.
 */
function convertName(name: string, attributes: BlockAttributeValues): string {
	if (Object.hasOwn(RENAMED, name)) return RENAMED[name]!;
	if (name.startsWith(SOCIAL_LINK)) {
		attributes.service = name.slice(SOCIAL_LINK.length);
		return 'core/social-link';
	}
	if (name.startsWith(EMBED)) {
		const provider = name.slice(EMBED.length);
		// For example, "core-embed/speaker" gives "speaker-deck" and becomes responsive.
		attributes.providerNameSlug = RENAMED_PROVIDERS.get(provider) ?? provider;
		if (!UNRESPONSIVE_PROVIDERS.includes(provider)) attributes.responsive = true;
		return 'core/embed';
	}
	if (name === 'core/comments-query-loop') {
		const className = typeof attributes.className === 'string' ? attributes.className : '';
		// Keeps the class from being added twice when the block already has it.
		if (!className.includes(COMMENTS_QUERY_LOOP)) {
			attributes.className = `${COMMENTS_QUERY_LOOP} ${className}`;
		}
		return 'core/comments';
	}
	if (name === 'core/post-comments') {
		attributes.legacy = true;
		return 'core/comments';
	}
	return name;
}

/** Converts bindings of an older format, in which `source` is a record with the name of the source. */
function convertBindings(bindings: Record<string, unknown>): Record<string, unknown> {
	const converted = { ...bindings };
	for (const attribute of BOUND_ATTRIBUTES) {
		// In a binding whose `source` is already a string, `name` is undefined, so the binding
		// stays as it is.
		const binding = bindings[attribute] as { source?: { name?: unknown } } | undefined;
		if (binding?.source?.name === 'pattern_attributes') {
			converted[attribute] = { ...binding, source: 'core/pattern-overrides' };
		}
	}
	return converted;
}
