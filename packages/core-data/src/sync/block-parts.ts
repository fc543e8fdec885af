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
 * A block in parts, so that several people can each change another one at once. The part "head" says what the block
 * is, and ".align" is an attribute. Texts are parts by their path within the attributes: rich ones such as
 * `#["body",0,"cells",1,"content"]`, plain ones such as `=["content"]`. Inner blocks have parts of their own.
 */
export type Parts = Readonly<Record<string, unknown>>;

export const isText = (part: string): boolean => part.startsWith('#') || part.startsWith('=');

/** Whether an attribute with this source holds words, not a name, a number or an address. */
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

	/** Returns the value without its texts, which become parts of their own. */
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

/** The value with a text at the end of the path; the same value when the path leads nowhere any more. */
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

/** Makes a block of its parts. It shares the texts that haven't changed with `former`, the block as it was. */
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
