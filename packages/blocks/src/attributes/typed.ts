// A block declares its attributes once, as schemas; their types are derived from that.
import type { RichTextData } from '@veltrane/rich-text';
import type { BlockAttributeSchemas, BlockAttributeValues, BlockDeprecation } from '../types';

declare const shape: unique symbol;
type Shaped<Type, Value> = Type & { readonly [shape]: Value };

/** A schema's `type` "object", with the shape that the compiler is to expect. */
export const objectOf = <Value>() => 'object' as Shaped<'object', Value>;

/** A schema's `type` "array", with the entries that the compiler is to expect. */
export const arrayOf = <Entry>() => 'array' as Shaped<'array', Entry[]>;

/** A text with formats: as it was read, or as the HTML that a field has reported. */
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

/** What a block gains by its `supports`. Sites add to the nested ones, so these stay open. */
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

/** The attributes of a block with these schemas: present with a default, a union with an `enum`. */
export type AttributesOf<Schemas> = Flat<
	Declared<Schemas> & Omit<SupportAttributes, keyof Schemas>
>;

/** The attributes of each block type by its name; a package of blocks adds its own by merging. */
// oxlint-disable-next-line typescript/no-empty-object-type
export interface AttributesByName {}

/** What may be given to a new block: any text may come as rich text. */
export type GivenAttributes<Name> = Name extends keyof AttributesByName
	? {
			[Key in keyof AttributesByName[Name]]?:
				| AttributesByName[Name][Key]
				| (string extends AttributesByName[Name][Key] ? RichTextData : never);
		}
	: BlockAttributeValues;

/** An earlier version of a block type, whose functions get the attributes of its own schemas. */
export const earlierVersion = <const Schemas extends BlockAttributeSchemas>(
	version: BlockDeprecation<AttributesOf<Schemas>> & { attributes: Schemas },
): BlockDeprecation => version as BlockDeprecation;
