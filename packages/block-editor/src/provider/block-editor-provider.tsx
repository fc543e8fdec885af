import type { Registry } from '@veltrane/data';
import { withSubRegistry } from '@veltrane/data/react';
import { type ReactNode, useEffect } from 'react';
import { store } from '../store';
import type { BlockEditorSettings } from '../store/settings';
import { BlockRefsProvider } from './block-refs-provider';
import type { BlocksOwner } from './blocks-sync';
import { useControlledBlocksSync } from './use-controlled-blocks-sync';

export interface BlockEditorProviderProps extends BlocksOwner {
	settings: Partial<BlockEditorSettings>;
	registry: Registry;
	children?: ReactNode;
}

function Provider(props: BlockEditorProviderProps): ReactNode {
	const { children, settings, registry } = props;
	useControlledBlocksSync(props);
	useEffect(() => {
		registry.dispatch(store).updateSettings(settings);
	}, [settings, registry]);
	return <BlockRefsProvider>{children}</BlockRefsProvider>;
}

/**
 * The root of a block editor. It shows the blocks in `value`, and passes every change of them to `onChange`
 * or `onInput`.
 */
export const ExperimentalBlockEditorProvider = withSubRegistry([store])(Provider);
