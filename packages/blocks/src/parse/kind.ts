import type { Block, BlockDeprecation, BlockType } from '../types';
import { createContainerTest } from '../validation/keeps-content';
import { createAttributeReader } from './attribute-reader';
import { FormReader } from './forms';
import { TextBlockReader } from './text-blocks';

/** What the parser needs to know of all blocks that have the same name in a post. */
export interface Kind {
	type: BlockType;
	/** The type's name. A phone's engine takes its time to read it from the types, which are objects of many shapes. */
	name: string;
	/** Whether such blocks are nothing but the text that they hold, as classic content is. */
	isHolder: boolean;
	/** Whether the post has such blocks by an earlier name, with other attributes. */
	isRenamed: boolean;
	reader: FormReader | TextBlockReader;
	/** The versions of the type that other editors still write today. */
	otherForms: readonly BlockDeprecation[];
	earlierVersions: readonly BlockDeprecation[];
	/** The earlier versions that may also bring valid blocks up to date. */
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
		// Blocks that fill gaps in a form are no texts, and too different to share a frame.
		reader: FormReader.create(type, readOwn) ?? new TextBlockReader(type, readOwn),
		otherForms: deprecated.filter((version) => version.isStillWritten),
		earlierVersions,
		eligible: earlierVersions.filter((version) => version.isEligible),
		holdsBlocks: createContainerTest(type),
	};
}
