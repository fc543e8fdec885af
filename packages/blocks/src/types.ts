import type { ComponentClass, ComponentType, ReactElement, ReactNode } from 'react';

/** Shaped by the block type's attribute schemas, which only the running editor knows. */
// oxlint-disable-next-line typescript/no-explicit-any
export type BlockAttributeValues = Record<string, any>;

/** One node of a post's content. Blocks are never changed in place. */
export interface Block<A extends BlockAttributeValues = BlockAttributeValues> {
	/** Fresh for every instance, never saved. */
	clientId: string;
	name: string;
	isValid: boolean;
	attributes: A;
	innerBlocks: Block[];
	/** The block's own HTML as it was read. */
	originalContent?: string;
	validationIssues?: ValidationIssue[];
	/** Only on a block that stayed invalid: what it was read from. */
	__unstableBlockSource?: RawBlock;
}

export interface ValidationIssue {
	log: (format: string, ...values: unknown[]) => void;
	args: unknown[];
}

/** A node of the post's grammar, before block types come into play. */
export interface RawBlock {
	/** Absent (null) for HTML outside any block. */
	blockName: string | null;
	/** Null when the delimiter's JSON does not parse. */
	attrs: BlockAttributeValues | null;
	/** The attribute text as it was read, kept only when it does not parse. */
	rawAttributes?: string;
	innerBlocks: RawBlock[];
	/** The block's own HTML, without that of its inner blocks. */
	innerHTML: string;
	/** The pieces of `innerHTML`, with null where an inner block stands. */
	innerContent: (string | null)[];
}

export type AttributeSource =
	| 'raw'
	| 'attribute'
	| 'property'
	| 'html'
	| 'text'
	| 'rich-text'
	| 'children'
	| 'node'
	| 'query'
	| 'tag';

/** Where an attribute's value lives and what it may be. */
export interface BlockAttributeSchema {
	type?: string | readonly string[];
	/** Absent: the value stands in the block comment's JSON. */
	source?: AttributeSource;
	/** Absent: the block's whole HTML. */
	selector?: string;
	attribute?: string;
	multiline?: string;
	query?: Record<string, BlockAttributeSchema>;
	default?: unknown;
	enum?: readonly unknown[];
	items?: unknown;
	/** From here on, what only sites and other editors read. */
	minimum?: number;
	maximum?: number;
	min?: number;
	max?: number;
	enabled?: unknown;
	__unstableMultilineWrapperTags?: readonly string[];
	__unstablePreserveWhiteSpace?: boolean;
	/**
	 * Optional, for speed: lets blocks be read without running `save`. For an attribute of which `save` asks only
	 * whether it is set, and then writes it.
	 */
	gap?: AttributeGap;
	__experimentalRole?: string;
}

/** How the place of an attribute's value is found in saved markup. */
export interface AttributeGap {
	/** A value whose text stands nowhere else in the markup. */
	sample: unknown;
	/** The text that is saved for a value, where that isn't the value itself. */
	write?: (value: never) => string;
	/** A value for which nothing is saved. */
	unsaved?: unknown;
}

export type BlockAttributeSchemas = Record<string, BlockAttributeSchema>;

export type IconSource = string | ReactElement | ComponentType<Record<string, unknown>>;

export interface IconRecord {
	src: IconSource;
	background?: string;
	foreground?: string;
	shadowColor?: string;
}

export interface BlockStyle {
	name: string;
	label?: string;
	isDefault?: boolean;
	source?: string;
}

export type VariationScope = 'block' | 'inserter' | 'transform';

export interface BlockVariation {
	name: string;
	title?: string;
	description?: string;
	category?: string;
	icon?: IconSource | IconRecord;
	attributes?: BlockAttributeValues;
	innerBlocks?: BlockTemplate;
	example?: BlockExample;
	keywords?: readonly string[];
	/** Absent: "block" and "inserter". */
	scope?: readonly VariationScope[];
	isDefault?: boolean;
	isActive?:
		| readonly string[]
		| ((
				blockAttributes: BlockAttributeValues,
				variationAttributes: BlockAttributeValues,
		  ) => unknown);
	source?: string;
	/** The addresses that an embed of this kind shows. */
	patterns?: readonly RegExp[];
}

export interface BlockCategory {
	slug: string;
	title: string;
	icon?: IconSource | null;
}

export interface BlockCollection {
	title: string;
	icon?: IconSource | null;
}

export interface BlockBindingsSource {
	label?: string;
	getValue?: (...args: never[]) => unknown;
	setValue?: (...args: never[]) => unknown;
	setValues?: (...args: never[]) => unknown;
	getPlaceholder?: (...args: never[]) => unknown;
	lockAttributesEditing: (...args: unknown[]) => unknown;
}

/** Block name, attributes, template of the inner blocks. */
export type BlockTemplateEntry = readonly [
	name: string,
	attributes?: BlockAttributeValues,
	innerBlocks?: BlockTemplate,
];
export type BlockTemplate = readonly (BlockTemplateEntry | BlockTemplateRecord)[];

export interface BlockTemplateRecord {
	name: string;
	attributes?: BlockAttributeValues;
	innerBlocks?: BlockTemplate;
}

export interface BlockExample {
	attributes?: BlockAttributeValues;
	innerBlocks?: readonly (BlockExample & { name: string })[];
	viewportWidth?: number;
}

interface TransformFields {
	/** Where the phone offers few switches, other transforms stay only if they name kinds among these. */
	blocks?: readonly string[];
	priority?: number;
	// Each kind of transform calls these with arguments of its own.
	// oxlint-disable-next-line typescript/no-explicit-any
	isMatch?: (...args: any[]) => unknown;
	// oxlint-disable-next-line typescript/no-explicit-any
	transform?: (...args: any[]) => any;
	/** The type that declares it; on the copies that `getBlockTransforms` hands out. */
	blockName?: string;
}

/** Between the named kinds of blocks, or "*" for all. */
export interface SwitchTransform extends TransformFields {
	type: 'block';
	blocks: readonly string[];
	isMultiBlock?: boolean;
	// oxlint-disable-next-line typescript/no-explicit-any
	__experimentalConvert?: (...args: any[]) => any;
}

/** From an element of pasted HTML, which `selector` or `isMatch` knows. */
export interface RawTransform extends TransformFields {
	type: 'raw';
	selector?: string;
	// oxlint-disable-next-line typescript/no-explicit-any
	schema?: any;
}

export interface ShortcodeTransform extends TransformFields {
	type: 'shortcode';
	tag: string | readonly string[];
	// oxlint-disable-next-line typescript/no-explicit-any
	attributes?: any;
}

/** From a line that Enter ends. */
export interface EnterTransform extends TransformFields {
	type: 'enter';
	regExp: RegExp;
}

/** From a text that begins with `prefix` and a space. */
export interface PrefixTransform extends TransformFields {
	type: 'prefix';
	prefix: string;
}

export interface FilesTransform extends TransformFields {
	type: 'files';
}

export type BlockTransform =
	| SwitchTransform
	| RawTransform
	| ShortcodeTransform
	| EnterTransform
	| PrefixTransform
	| FilesTransform;

export interface BlockTransforms<A = BlockAttributeValues> {
	from?: readonly BlockTransform[];
	to?: readonly BlockTransform[];
	/** Gives the blocks that take the place of one that is ungrouped. */
	ungroup?: (attributes: A, innerBlocks: Block[]) => Block[];
	/** The block types among which the phone offers to switch. */
	supportedMobileTransforms?: readonly string[];
}

export interface BlockSaveProps<A = BlockAttributeValues> {
	attributes: A;
	innerBlocks: Block[];
}

/** Gives the elements that a block saves. */
export type BlockSave<A = BlockAttributeValues> =
	| ((props: BlockSaveProps<A>) => ReactNode)
	// oxlint-disable-next-line typescript/no-explicit-any
	| ComponentClass<any>;

/** An earlier version of a block type. */
export interface BlockDeprecation<A = BlockAttributeValues> {
	attributes?: BlockAttributeSchemas;
	supports?: BlockSupports;
	save?: BlockSave<A>;
	migrate?: (
		attributes: A,
		innerBlocks: Block[],
	) => BlockAttributeValues | [attributes?: BlockAttributeValues, innerBlocks?: Block[]];
	/** Gets what the comment holds, without defaults. */
	isEligible?: (
		attributes: Partial<A>,
		innerBlocks: Block[],
		read: { blockNode: RawBlock; block: Block },
	) => boolean;
	apiVersion?: number;
	/** Other editors save this form today: a block that is read by it is written so until it is changed. */
	isStillWritten?: boolean;
}

export type BlockSupports = Record<string, unknown>;

interface BlockTypeFields<A = BlockAttributeValues> {
	name: string;
	title: string;
	category?: string;
	icon: IconRecord;
	description?: string;
	keywords: readonly string[];
	attributes: BlockAttributeSchemas;
	providesContext: Record<string, string>;
	usesContext: readonly string[];
	selectors: Record<string, unknown>;
	supports: BlockSupports;
	styles: readonly BlockStyle[];
	blockHooks: Record<string, string>;
	variations: readonly BlockVariation[];
	save: BlockSave<A>;
	// oxlint-disable-next-line typescript/no-explicit-any
	edit?: ComponentType<any>;
	deprecated?: readonly BlockDeprecation[];
	apiVersion?: number;
	parent?: readonly string[];
	ancestor?: readonly string[];
	allowedBlocks?: readonly string[];
	transforms?: BlockTransforms<A>;
	example?: BlockExample;
	merge?: (attributes: A, attributesToMerge: A) => Partial<A>;
	getEditWrapperProps?: (attributes: A) => Record<string, unknown> | undefined;
	__experimentalLabel?: (attributes: A, options: { context: BlockLabelContext }) => unknown;
	/** The kinds of which it gives one for each of its parts. */
	splitsInto?: readonly string[];
	/** The frame of the selected block on a phone, where its category and content don't tell. */
	outline?: 'none' | 'compact' | 'full';
	/** Whether a container shows something besides what stands in it: then it isn't empty because its text is. */
	showsItself?: (attributes: A) => boolean;
	/** Whether a phone draws it with a gradient. It takes that for granted of blocks that aren't the core's. */
	showsGradient?: boolean;
	/** Whether its attributes can be bound to values from elsewhere. */
	isBindable?: boolean;
}

/** What a block type may say to the packages around it; each adds its own by merging. */
// oxlint-disable-next-line typescript/no-empty-object-type, no-unused-vars
export interface BlockTypeExtensions<A = BlockAttributeValues> {}

/** One registered kind of block. */
export interface BlockType extends BlockTypeFields, BlockTypeExtensions {
	[other: string]: unknown;
}

/** A `kind` is said where the block's words are heard anyway. */
export type BlockLabelContext = 'visual' | 'accessibility' | 'list-view' | 'kind';

/** What a registrant gives: anything of a block type, its icon in any accepted form. */
export interface BlockSettings<A = BlockAttributeValues>
	extends Partial<Omit<BlockTypeFields<A>, 'icon'>>, BlockTypeExtensions<A> {
	icon?: IconSource | Partial<IconRecord> | null;
}

/** A block's description as data. */
export interface BlockMetadata extends BlockSettings {
	name: string;
	/** The text domain its texts are translated in; without one they stay as they are. */
	textdomain?: string;
	version?: string;
	/** What a site loads for the block: names of its scripts and style sheets. */
	script?: string;
	editorScript?: string;
	viewScript?: string;
	style?: string;
	editorStyle?: string;
}
