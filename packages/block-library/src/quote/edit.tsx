import {
	AlignmentControl,
	BlockControls,
	InnerBlocks,
	type InnerBlocksOptions,
} from '@veltrane/block-editor';
import type { Block } from '@veltrane/blocks';
import { BlockQuotation } from '@veltrane/components';
import { __ } from '@veltrane/i18n';
import { verse } from '@veltrane/icons';
import type { ReactNode } from 'react';
import { Caption } from '../caption';
import type { TextEditProps } from '../text-edit';
import { useMarkupMigration } from '../use-markup-migration';
import { migrateToQuoteV2 } from './migrate';

const inside: InnerBlocksOptions = {
	template: [['core/paragraph']],
	templateInsertUpdatesSelection: true,
	renderAppender: false,
	__experimentalCaptureToolbars: true,
};

interface QuoteEditProps extends TextEditProps {
	insertBlocksAfter?: (blocks: Block[]) => void;
	isSelected: boolean;
}

export function QuoteEdit(props: QuoteEditProps): ReactNode {
	const { attributes, insertBlocksAfter, isSelected, setAttributes, style } = props;
	const { textAlign } = attributes;
	useMarkupMigration(props, 'value', migrateToQuoteV2);
	return (
		<>
			<BlockControls group="block">
				<AlignmentControl
					value={textAlign}
					onChange={(value) => setAttributes({ textAlign: value })}
				/>
			</BlockControls>
			<BlockQuotation style={style}>
				<InnerBlocks {...inside} />
				<Caption
					{...{ attributes, insertBlocksAfter, isSelected, setAttributes, textAlign }}
					attributeKey="citation"
					tagName="p"
					__unstableMobileNoFocusOnMount
					icon={verse}
					label={__('Quote citation')}
					placeholder={__('Add citation')}
					addLabel={__('Add citation')}
					removeLabel={__('Remove citation')}
				/>
			</BlockQuotation>
		</>
	);
}
