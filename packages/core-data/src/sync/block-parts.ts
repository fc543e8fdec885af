import {
	type Block,
	type BlockAttributeValues,
	getBlockType,
	getUndeclared,
	setUndeclared,
} from '@veltrane/blocks';
import { withWeakMapCache } from '@veltrane/data';
import { RichTextData } from '@veltrane/rich-text';

/**
 * A block in the pieces that several people can change at once without touching each other's, inner blocks
 * aside: "head" for what it is, ".align" for an attribute, and its texts by their path within the attributes:
 * `#["body",0,"cells",1,"content"]` for rich ones, `=["content"]` for plain ones.
 */
export type Parts = Readonly<Record<string, unknown>>;

export const isText = (part: string): boolean => part.startsWith('#') || part.startsWith('=');

/** Attributes that hold words, not names, numbers or addresses. */
const isWritten = (source: unknown) => source === 'html' || source === 'text' || source === 'raw';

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

	/** The value without its texts, which become parts of their own. */
	function takeTexts(value: unknown, path: readonly (string | number)[]): unknown {
		if (value instanceof RichTextData) {
			parts[`#${JSON.stringify(path)}`] = value.toHTMLString();
			return '';
		}
		if (Array.isArray(value)) {
			return value.map((item, index) => takeTexts(item, [...path, index]));
		}
		if (typeof value === 'object' && value !== null) {
			const members = Object.entries(value).filter(([, member]) => member !== undefined);
			return Object.fromEntries(
				members.map(([name, member]) => [name, takeTexts(member, [...path, name])]),
			);
		}
		return value;
	}

	for (const [name, value] of Object.entries(attributes)) {
		const schema = type?.attributes[name];
		if (typeof value === 'string' && (schema?.type === 'rich-text' || isWritten(schema?.source))) {
			parts[`${schema!.type === 'rich-text' ? '#' : '='}${JSON.stringify([name])}`] = value;
		} else if (value instanceof RichTextData) {
			takeTexts(value, [name]);
		} else if (value !== undefined && typeof value !== 'function') {
			parts[`.${name}`] = takeTexts(value, [name]);
		}
	}
	return parts;
});

/** The value with a text at the end of the path; the same value when there is no such place any more. */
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

/** The block that these are the parts of; `former`, an earlier state of it, lends what is still the same. */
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
