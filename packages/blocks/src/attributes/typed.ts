// A block declares its attributes once, as schemas; their types are derived from that.
import type { RichTextData } from '@veltrane/rich-text';
import type { BlockAttributeSchemas, BlockAttributeValues, BlockDeprecation } from '../types';

declare const shape: unique symbol;
type Shaped<Type, Value> = Type & { readonly [shape]: Value };

/** Returns the schema type "object", and tells the compiler which shape the object has. */
export const objectOf = <Value>() => 'object' as Shaped<'object', Value>;

/** Returns the schema type "array", and tells the compiler which type the entries have. */
export const arrayOf = <Entry>() => 'array' as Shaped<'array', Entry[]>;

/** A text with formats: rich text if it was parsed, HTML if a text field has reported it. */
export type RichTextContent = string | RichTextData;

interface ValuesByType {
	'rich-text': RichTextContent;
	string: string;
	number: number;
	integer: number;
	boolean: boolean;
	null: null;
	array: unknown[];
	object: Record<string, unknown>;
}

type ValueOfType<Type> = Type extends { readonly [shape]: infer Value }
	? Value
	: Type extends readonly (infer Each)[]
		? ValueOfType<Each>
		: Type extends keyof ValuesByType
			? ValuesByType[Type]
			: unknown;

type ValueOf<Schema> = Schema extends { type: { readonly [shape]: infer Value } }
	? Value
	: Schema extends { enum: readonly (infer Value)[] }
		? Value
		: Schema extends { query: infer Query }
			? Declared<Query>[]
			: Schema extends { type: infer Type }
				? ValueOfType<Type>
				: unknown;

type Present = { default: unknown } | { type: 'rich-text' };

type Flat<Value> = { [Key in keyof Value]: Value[Key] };

type Declared<Schemas> = Flat<
	{
		-readonly [Key in keyof Schemas as Schemas[Key] extends Present ? Key : never]: ValueOf<
			Schemas[Key]
		>;
	} & {
		-readonly [Key in keyof Schemas as Schemas[Key] extends Present ? never : Key]?: ValueOf<
			Schemas[Key]
		>;
	}
>;

/**
 * The attributes that a block gets through its `supports`. Nested values have an open type, as sites can add
 * further values to them.
 */
export type SupportAttributes = {
	align?: string;
	anchor?: string;
	ariaLabel?: string;
	backgroundColor?: string;
	borderColor?: string;
	className?: string;
	fontFamily?: string;
	fontSize?: string;
	gradient?: string;
	layout?: BlockAttributeValues;
	lock?: BlockAttributeValues;
	metadata?: BlockAttributeValues;
	style?: BlockAttributeValues;
	textColor?: string;
};

/**
 * The type of a block's attributes, derived from these schemas. An attribute with a default is always
 * present; one with an `enum` is a union of its choices.
 */
export type AttributesOf<Schemas> = Flat<
	Declared<Schemas> & Omit<SupportAttributes, keyof Schemas>
>;

/**
 * The types of the attributes of each block type, by its name. Packages with block types add theirs by
 * interface merging.
 */
// oxlint-disable-next-line typescript/no-empty-object-type
export interface AttributesByName {}

/** The attributes that may be passed to a new block. Each text may also be rich text. */
export type GivenAttributes<Name> = Name extends keyof AttributesByName
	? {
			[Key in keyof AttributesByName[Name]]?:
				| AttributesByName[Name][Key]
				| (string extends AttributesByName[Name][Key] ? RichTextData : never);
		}
	: BlockAttributeValues;

/** Declares an earlier version of a block type, whose functions receive attributes typed by its own schemas. */
export const earlierVersion = <const Schemas extends BlockAttributeSchemas>(
	version: BlockDeprecation<AttributesOf<Schemas>> & { attributes: Schemas },
): BlockDeprecation => version as BlockDeprecation;
