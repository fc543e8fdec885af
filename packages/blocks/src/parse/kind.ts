import type { Block, BlockDeprecation, BlockType } from '../types';
import { createContainerTest } from '../validation/keeps-content';
import { createAttributeReader } from './attribute-reader';
import { FormReader } from './forms';
import { TextBlockReader } from './text-blocks';

/** What the parser needs to know about all blocks that have the same name in a post. */
export interface Kind {
	type: BlockType;
	/**
	 * The name of the block type. It's copied because reading it from `type` is slow on a phone, whose script
	 * engine is slow with objects of many different shapes.
	 */
	name: string;
	/** Whether these blocks consist only of the HTML that they contain, as classic content does. */
	isHolder: boolean;
	/** Whether the post uses an earlier name of the block type, with other attributes. */
	isRenamed: boolean;
	reader: FormReader | TextBlockReader;
	/** The versions of the type that other editors still write today. */
	otherForms: readonly BlockDeprecation[];
	earlierVersions: readonly BlockDeprecation[];
	/** The earlier versions that can migrate valid blocks too. */
	eligible: readonly BlockDeprecation[];
	holdsBlocks: (block: Block) => boolean;
}

export function createKind(type: BlockType, isRenamed: boolean, isHolder: boolean): Kind {
	const readOwn = createAttributeReader(type);
	const deprecated = type.deprecated ?? [];
	const earlierVersions = deprecated.filter((version) => !version.isStillWritten);
	return {
		type,
		name: type.name,
		isHolder,
		isRenamed,
		// `FormReader` reads the types whose blocks differ in more than their text. `TextBlockReader` would
		// hardly find two of these blocks that are alike.
		reader: FormReader.create(type, readOwn) ?? new TextBlockReader(type, readOwn),
		otherForms: deprecated.filter((version) => version.isStillWritten),
		earlierVersions,
		eligible: earlierVersions.filter((version) => version.isEligible),
		holdsBlocks: createContainerTest(type),
	};
}
