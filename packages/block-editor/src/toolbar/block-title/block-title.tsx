import type { ReactNode } from 'react';
import { type BlockTitleOptions, useBlockDisplayTitle } from './use-block-display-title';

/** Renders a block's title as plain text, for use inside a text view. */
export const BlockTitle = (props: BlockTitleOptions): ReactNode => useBlockDisplayTitle(props);
