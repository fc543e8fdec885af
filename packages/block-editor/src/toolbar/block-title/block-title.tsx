import type { ReactNode } from 'react';
import { type BlockTitleOptions, useBlockDisplayTitle } from './use-block-display-title';

/** The name of a block as bare text, to stand inside a text view. */
export const BlockTitle = (props: BlockTitleOptions): ReactNode => useBlockDisplayTitle(props);
