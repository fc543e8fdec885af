import { deprecated } from '@veltrane/deprecated';
import type { State } from '../state';
import type { RootClientId } from '../state/types';
import {
	type ClientIdTree,
	getContentLockingParent as contentLockingParent,
	getDirectInsertBlock,
} from './editing';
import { getAllowedBlocks } from './inserter';
import { getTemporarilyEditingAsBlocks, getTemporarilyEditingFocusModeToRevert } from './interface';
import { getPatternsByBlockTypes, getReusableBlocks } from './patterns';
import { getBlockOrder, getBlocksByName } from './tree';

type Options = Parameters<typeof deprecated>[1];

/** Makes a deprecated selector that logs a notice with its replacement. */
const retired =
	<Args extends unknown[], Answer>(
		feature: string,
		options: Options,
		selector: (state: State, ...args: Args) => Answer,
	) =>
	(state: State, ...args: Args): Answer => {
		deprecated(feature, options);
		return selector(state, ...args);
	};

const doubleQuoted = (name: string) => `vt.data.select( "core/block-editor" ).${name}`;
const singleQuoted = (name: string) => `vt.data.select( 'core/block-editor' ).${name}`;

export const __experimentalGetDirectInsertBlock = retired(
	doubleQuoted('__experimentalGetDirectInsertBlock'),
	{ alternative: doubleQuoted('getDirectInsertBlock'), since: '6.3', version: '6.4' },
	getDirectInsertBlock,
);

export const __experimentalGetGlobalBlocksByName = retired(
	singleQuoted('__experimentalGetGlobalBlocksByName'),
	{ since: '6.5', alternative: singleQuoted('getBlocksByName') },
	(state: State, blockName?: string | readonly string[]) => getBlocksByName(state, blockName),
);

const readTree = (state: State, rootClientId?: RootClientId): ClientIdTree[] =>
	getBlockOrder(state, rootClientId).map((clientId) => ({
		clientId,
		innerBlocks: readTree(state, clientId),
	}));

export const __unstableGetClientIdWithClientIdsTree = retired(
	singleQuoted('__unstableGetClientIdWithClientIdsTree'),
	{ since: '6.3', version: '6.5' },
	(state: State, clientId: string): ClientIdTree => ({
		clientId,
		innerBlocks: readTree(state, clientId),
	}),
);

export const __unstableGetClientIdsTree = retired(
	singleQuoted('__unstableGetClientIdsTree'),
	{ since: '6.3', version: '6.5' },
	readTree,
);

export const __unstableGetTemporarilyEditingAsBlocks = retired(
	singleQuoted('__unstableGetTemporarilyEditingAsBlocks'),
	{ since: '6.1', version: '6.7' },
	getTemporarilyEditingAsBlocks,
);

export const __unstableGetTemporarilyEditingFocusModeToRevert = retired(
	singleQuoted('__unstableGetTemporarilyEditingFocusModeToRevert'),
	{ since: '6.5', version: '6.7' },
	getTemporarilyEditingFocusModeToRevert,
);

export const __unstableGetContentLockingParent = retired(
	singleQuoted('__unstableGetContentLockingParent'),
	{ since: '6.1', version: '6.7' },
	contentLockingParent,
);

export const isCaretWithinFormattedText = retired(
	doubleQuoted('isCaretWithinFormattedText'),
	{ since: '6.1', version: '6.3' },
	(_state: State) => false,
);

export const __experimentalGetAllowedBlocks = retired(
	doubleQuoted('__experimentalGetAllowedBlocks'),
	{ alternative: doubleQuoted('getAllowedBlocks'), since: '6.2', version: '6.4' },
	(state: State, rootClientId?: RootClientId) => getAllowedBlocks(state, rootClientId),
);

export const __experimentalGetPatternsByBlockTypes = retired(
	doubleQuoted('__experimentalGetPatternsByBlockTypes'),
	{ alternative: doubleQuoted('getPatternsByBlockTypes'), since: '6.2', version: '6.4' },
	(state: State, blockNames?: string | readonly string[], rootClientId?: RootClientId) =>
		getPatternsByBlockTypes(state, blockNames, rootClientId),
);

export const __experimentalGetReusableBlockTitle = retired(
	singleQuoted('__experimentalGetReusableBlockTitle'),
	{ since: '6.6', version: '6.8' },
	(state: State, id: number) =>
		getReusableBlocks(state).find((record) => record.id === id)?.title?.raw ?? null,
);
