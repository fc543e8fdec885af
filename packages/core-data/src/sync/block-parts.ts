import {
	type Block,
	type BlockAttributeSchema,
	type BlockAttributeValues,
	getBlockType,
	getUndeclared,
	setUndeclared,
} from '@veltrane/blocks';
import { withWeakMapCache } from '@veltrane/data';
import { RichTextData } from '@veltrane/rich-text';

/**
 * A block divided into parts, so that several people can change different parts of it at once. The part
 * "head" contains the block's type, and a part such as ".align" contains an attribute. Each text is a part of
 * its own, named after its path in the attributes: `#["body",0,"cells",1,"content"]` is a rich text,
 * `=["content"]` a plain one. Inner blocks aren't included, as they have their own parts.
 */
export type Parts = Readonly<Record<string, unknown>>;

export const isText = (part: string): boolean => part.startsWith('#') || part.startsWith('=');

/**
 * Returns how the name of a text's part begins, or undefined if the value isn't a text that people write, but
 * a name, a number or an address. A rich text is a string once somebody has typed into it, so the schema
 * decides.
 */
function markOf(value: unknown, schema: BlockAttributeSchema | undefined): '#' | '=' | undefined {
	if (value instanceof RichTextData) return '#';
	if (typeof value !== 'string' || !schema) return undefined;
	if (schema.type === 'rich-text') return '#';
	return ['html', 'text', 'raw'].includes(schema.source ?? '') ? '=' : undefined;
}

export const partsOf = withWeakMapCache((block: Block): Parts => {
	const {
		clientId: _id,
		innerBlocks: _inner,
		validationIssues: _issues,
		attributes,
		...head
	} = block;
	const type = getBlockType(block.name);
	const undeclared = type && getUndeclared(type, attributes);
	const parts: Record<string, unknown> = { head: undeclared ? { ...head, undeclared } : head };

	/** Adds the texts in the value to `parts`, and returns the value without them. */
	function takeTexts(
		value: unknown,
		path: readonly (string | number)[],
		schema: BlockAttributeSchema | undefined,
	): unknown {
		const mark = markOf(value, schema);
		if (mark) {
			parts[mark + JSON.stringify(path)] = String(value);
			return '';
		}
		if (Array.isArray(value)) {
			return value.map((item, index) => takeTexts(item, [...path, index], schema));
		}
		if (typeof value === 'object' && value !== null) {
			const members = Object.entries(value).filter(([, member]) => member !== undefined);
			return Object.fromEntries(
				members.map(([name, member]) => [
					name,
					takeTexts(member, [...path, name], schema?.query?.[name]),
				]),
			);
		}
		return value;
	}

	for (const [name, value] of Object.entries(attributes)) {
		const schema = type?.attributes[name];
		const rest = takeTexts(value, [name], schema);
		if (value !== undefined && typeof value !== 'function' && !markOf(value, schema)) {
			parts[`.${name}`] = rest;
		}
	}
	return parts;
});

/**
 * Returns a copy of the value with `text` at the end of the path. If the value no longer has such a path,
 * nothing is added.
 */
function putText(
	value: unknown,
	[step, ...path]: readonly (string | number)[],
	text: unknown,
): unknown {
	if (step === undefined) {
		return text;
	}
	if (typeof value !== 'object' || value === null || !Object.hasOwn(value, step)) {
		return value;
	}
	const copy = (Array.isArray(value) ? [...value] : { ...value }) as Record<string, unknown>;
	copy[step] = putText(copy[step], path, text);
	return copy;
}

/**
 * Creates a block from its parts. `former` is the block as it was before: its attributes are reused for texts
 * that haven't changed.
 */
export function toBlock(
	clientId: string,
	parts: Parts,
	innerBlocks: Block[],
	former: Block | undefined,
): Block {
	const { undeclared, ...head } = parts.head as Omit<
		Block,
		'clientId' | 'attributes' | 'innerBlocks'
	> & {
		undeclared?: BlockAttributeValues;
	};
	const known = former && partsOf(former);
	const type = getBlockType(head.name);
	const attributes: BlockAttributeValues = {};
	for (const [part, value] of Object.entries(parts)) {
		if (part.startsWith('.')) {
			attributes[part.slice(1)] = value;
		}
	}
	for (const [part, value] of Object.entries(parts)) {
		if (!isText(part)) {
			continue;
		}
		const [name, ...path] = JSON.parse(part.slice(1)) as [string, ...(string | number)[]];
		if (path.length === 0 && known?.[part] === value) {
			attributes[name] = former!.attributes[name];
			continue;
		}
		const preserveWhiteSpace = type?.attributes[name]?.__unstablePreserveWhiteSpace;
		const text = part.startsWith('#')
			? RichTextData.fromHTMLString(value as string, { preserveWhiteSpace })
			: value;
		attributes[name] = putText(attributes[name], path, text);
	}
	if (type) {
		setUndeclared(type, attributes, undeclared);
	}
	return { ...head, clientId, attributes, innerBlocks };
}
