import type { Block, BlockDeprecation, BlockType } from '../types';
import { createContainerTest } from '../validation/keeps-content';
import { createAttributeReader } from './attribute-reader';
import { FormReader } from './forms';
import { TextBlockReader } from './text-blocks';

/** What is the same for all blocks of a name in one post. */
export interface Kind {
	type: BlockType;
	/** The type's: a phone's engine takes its time to read from objects of many shapes, as types are. */
	name: string;
	/** Whether such blocks are nothing but the text that they hold. */
	isHolder: boolean;
	/** Whether such blocks had another name, and other attributes, when they were saved. */
	isRenamed: boolean;
	reader: FormReader | TextBlockReader;
	/** The forms in which other editors save such blocks today. */
	otherForms: readonly BlockDeprecation[];
	earlierVersions: readonly BlockDeprecation[];
	/** Those that may bring blocks up to date that are valid already. */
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
		// Blocks that fill in a form are no texts, and too different to share a frame.
		reader: FormReader.create(type, readOwn) ?? new TextBlockReader(type, readOwn),
		otherForms: deprecated.filter((version) => version.isStillWritten),
		earlierVersions,
		eligible: earlierVersions.filter((version) => version.isEligible),
		holdsBlocks: createContainerTest(type),
	};
}
