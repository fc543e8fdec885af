import type { BlockTemplate } from '@veltrane/blocks';
import type { BlockListProps } from '../block-list';
import type { Layout } from '../../styles/layout';
import type { BlocksOwner } from '../../provider';
import type { BlockListSettings, TemplateLock } from '../../store/state/types';

/** The options with which a container describes its inner blocks. */
export interface InnerBlocksOptions
	extends
		Partial<BlocksOwner>,
		Omit<BlockListSettings, 'templateLock'>,
		Omit<BlockListProps, 'rootClientId' | 'header' | 'withFooter' | 'orientation'> {
	/** The container; by default the current block. */
	clientId?: string;
	__experimentalDefaultBlock?: BlockListSettings['defaultBlock'];
	__experimentalDirectInsert?: boolean;
	template?: BlockTemplate;
	/** If undefined, the lock of the surrounding container applies. */
	templateLock?: TemplateLock;
	/**
	 * Whether the first block of the template is selected when the template fills the container while the
	 * container itself is selected.
	 */
	templateInsertUpdatesSelection?: boolean;
	layout?: Layout;
}
