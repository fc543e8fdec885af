import type { ComponentClass, ComponentType, ReactElement, ReactNode } from 'react';

/**
 * A block's attributes by name. Their types follow from the block type's schemas, which only exist at run
 * time.
 */
// oxlint-disable-next-line typescript/no-explicit-any
export type BlockAttributeValues = Record<string, any>;

/** A block of a post. Blocks are never changed in place: a change creates a new object. */
export interface Block<A extends BlockAttributeValues = BlockAttributeValues> {
	/** A new id for every instance of the block, never saved. */
	clientId: string;
	name: string;
	isValid: boolean;
	attributes: A;
	innerBlocks: Block[];
	/** The block's own HTML as it was read. */
	originalContent?: string;
	validationIssues?: ValidationIssue[];
	/** The raw block from which an invalid block was read. Valid blocks have none. */
	__unstableBlockSource?: RawBlock;
}

export interface ValidationIssue {
	log: (format: string, ...values: unknown[]) => void;
	args: unknown[];
}

/** A block as it stands in the post's text, before a block type interprets it. */
export interface RawBlock {
	/** Null for HTML outside any block. */
	blockName: string | null;
	/** The attributes in the block's comment; null if their JSON doesn't parse. */
	attrs: BlockAttributeValues | null;
	/** The text of the attributes, kept only if it doesn't parse. */
	rawAttributes?: string;
	innerBlocks: RawBlock[];
	/** The block's own HTML, without that of its inner blocks. */
	innerHTML: string;
	/** The pieces of `innerHTML`, with null in the place of each inner block. */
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

/** Says where the value of an attribute is stored, and which values it may have. */
export interface BlockAttributeSchema {
	type?: string | readonly string[];
	/**
	 * Where in the block's HTML the value is stored. Without a source, it is in the JSON of the block's
	 * comment.
	 */
	source?: AttributeSource;
	/** The element that holds the value. Without a selector, it is the block's whole HTML. */
	selector?: string;
	attribute?: string;
	multiline?: string;
	query?: Record<string, BlockAttributeSchema>;
	default?: unknown;
	enum?: readonly unknown[];
	items?: unknown;
	/**
	 * This field and the next ones, up to `__unstableMultilineWrapperTags`, are read by sites and other
	 * editors only.
	 */
	minimum?: number;
	maximum?: number;
	min?: number;
	max?: number;
	enabled?: unknown;
	__unstableMultilineWrapperTags?: readonly string[];
	__unstablePreserveWhiteSpace?: boolean;
	/**
	 * Optional, for speed: lets the parser read blocks without running `save`. Allowed only if `save` does
	 * nothing with the attribute but check whether it is set, and then write it.
	 */
	gap?: AttributeGap;
	__experimentalRole?: string;
}

/** Tells the parser how to find an attribute's value in saved markup. */
export interface AttributeGap {
	/** A value whose text occurs nowhere else in the block's markup. */
	sample: unknown;
	/** Returns the text that is saved for a value, if that isn't the value itself. */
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
	/** Where the variation is offered; by default in "block" and "inserter". */
	scope?: readonly VariationScope[];
	isDefault?: boolean;
	isActive?:
		| readonly string[]
		| ((
				blockAttributes: BlockAttributeValues,
				variationAttributes: BlockAttributeValues,
		  ) => unknown);
	source?: string;
	/** Match the addresses that this variation of an embed shows. */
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

/** A block of a template: its name, its attributes and its inner blocks. */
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
	/**
	 * The block types that the transform converts from or to. If its own type has
	 * `supportedMobileTransforms`, the phone offers the transform only if that list includes all of them.
	 */
	blocks?: readonly string[];
	priority?: number;
	// The arguments of `isMatch` and `transform` depend on the kind of transform.
	// oxlint-disable-next-line typescript/no-explicit-any
	isMatch?: (...args: any[]) => unknown;
	// oxlint-disable-next-line typescript/no-explicit-any
	transform?: (...args: any[]) => any;
	/** The block type that declares the transform. Set on the copies that `getBlockTransforms` returns. */
	blockName?: string;
}

/** Converts blocks into blocks of another type. `blocks` names the other types, or "*" for all. */
export interface SwitchTransform extends TransformFields {
	type: 'block';
	blocks: readonly string[];
	isMultiBlock?: boolean;
	// oxlint-disable-next-line typescript/no-explicit-any
	__experimentalConvert?: (...args: any[]) => any;
}

/** Converts an element of pasted HTML that matches `selector` or `isMatch` into a block. */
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

/** Converts a text that matches `regExp` into a block when the user presses Enter. */
export interface EnterTransform extends TransformFields {
	type: 'enter';
	regExp: RegExp;
}

/** Converts a text into a block when the user begins it with `prefix` and a space. */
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
	/** Returns the blocks that replace this block when the user ungroups it. */
	ungroup?: (attributes: A, innerBlocks: Block[]) => Block[];
	/** Limits the transforms that the phone offers for this block to those from and to these block types. */
	supportedMobileTransforms?: readonly string[];
}

export interface BlockSaveProps<A = BlockAttributeValues> {
	attributes: A;
	innerBlocks: Block[];
}

/** Returns the elements that a block saves as its HTML. */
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
	/** Receives the attributes of the block's comment, without defaults. */
	isEligible?: (
		attributes: Partial<A>,
		innerBlocks: Block[],
		read: { blockNode: RawBlock; block: Block },
	) => boolean;
	apiVersion?: number;
	/**
	 * Whether other editors still save blocks in this version. A block that was read through it is then saved
	 * in the same form until it is changed.
	 */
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
	/** The block types into which a transform splits the block, with one new block for each of its parts. */
	splitsInto?: readonly string[];
	/** The frame of the selected block on a phone, if the default for the block's category doesn't fit. */
	outline?: 'none' | 'compact' | 'full';
	/**
	 * Whether a container shows something besides its inner blocks. If so, it doesn't count as empty when
	 * they are.
	 */
	showsItself?: (attributes: A) => boolean;
	/**
	 * Whether the phone can show a gradient as the block's background. Assumed of all blocks whose name
	 * doesn't begin with "core/".
	 */
	showsGradient?: boolean;
	/** Whether the block's attributes can be bound to values that are stored outside of the post's content. */
	isBindable?: boolean;
}

/** Further fields of a block type. Other packages declare theirs here, by interface merging. */
// oxlint-disable-next-line typescript/no-empty-object-type, no-unused-vars
export interface BlockTypeExtensions<A = BlockAttributeValues> {}

/** A registered block type. */
export interface BlockType extends BlockTypeFields, BlockTypeExtensions {
	[other: string]: unknown;
}

/**
 * What a block's label is used for. With "kind", the label leaves out the block's text, which a screen reader
 * speaks anyway.
 */
export type BlockLabelContext = 'visual' | 'accessibility' | 'list-view' | 'kind';

/** The settings with which a block type is registered. The icon may have any accepted form. */
export interface BlockSettings<A = BlockAttributeValues>
	extends Partial<Omit<BlockTypeFields<A>, 'icon'>>, BlockTypeExtensions<A> {
	icon?: IconSource | Partial<IconRecord> | null;
}

/** The description of a block type as plain data. */
export interface BlockMetadata extends BlockSettings {
	name: string;
	/** The text domain in which the block type's texts are translated. Without one, they stay as they are. */
	textdomain?: string;
	version?: string;
	/** This field and the next ones name the scripts and style sheets that a site loads for the block. */
	script?: string;
	editorScript?: string;
	viewScript?: string;
	style?: string;
	editorStyle?: string;
}
