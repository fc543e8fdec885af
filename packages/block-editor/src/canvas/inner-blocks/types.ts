import type { BlockTemplate } from '@veltrane/blocks';
import type { BlockListProps } from '../block-list';
import type { Layout } from '../../styles/layout';
import type { BlocksOwner } from '../../provider';
import type { BlockListSettings, TemplateLock } from '../../store/state/types';

/** What a container says about the blocks inside it. */
export interface InnerBlocksOptions
	extends
		Partial<BlocksOwner>,
		Omit<BlockListSettings, 'templateLock'>,
		Omit<BlockListProps, 'rootClientId' | 'header' | 'withFooter' | 'orientation'> {
	/** By default the block that the view stands in. */
	clientId?: string;
	__experimentalDefaultBlock?: BlockListSettings['defaultBlock'];
	__experimentalDirectInsert?: boolean;
	template?: BlockTemplate;
	/** Absent: the lock of the container around. */
	templateLock?: TemplateLock;
	/** Whether blocks that the template brings are selected with the container. */
	templateInsertUpdatesSelection?: boolean;
	layout?: Layout;
}
