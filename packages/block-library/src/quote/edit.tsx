import {
	type BlockEditProps,
	AlignmentControl,
	BlockControls,
	InnerBlocks,
	type InnerBlocksOptions,
	OnBackground,
	getBackground,
} from '@veltrane/block-editor';
import { BlockQuotation } from '@veltrane/components';
import { __ } from '@veltrane/i18n';
import { verse } from '@veltrane/icons';
import type { ReactNode } from 'react';
import { Caption } from '../media/caption';
import { useMarkupMigration } from '../containers/use-markup-migration';
import { useThemeTextColor } from '../text/style';
import { migrateToQuoteV2 } from './migrate';
import type { QuoteAttributes } from './index';

const inside: InnerBlocksOptions = {
	template: [['core/paragraph']],
	templateInsertUpdatesSelection: true,
	renderAppender: false,
	__experimentalCaptureToolbars: true,
};

export function QuoteEdit(props: BlockEditProps<QuoteAttributes>): ReactNode {
	const { attributes, insertBlocksAfter, isSelected, setAttributes, style } = props;
	const { textAlign } = attributes;
	const lineColor = useThemeTextColor(style);
	useMarkupMigration(props, 'value', migrateToQuoteV2);
	return (
		<>
			<BlockControls group="block">
				<AlignmentControl
					value={textAlign}
					onChange={(value) => setAttributes({ textAlign: value })}
				/>
			</BlockControls>
			<BlockQuotation
				style={{
					...style,
					backgroundColor: getBackground(style).backgroundColor,
					baseColors: { color: { text: lineColor } },
				}}
			>
				<OnBackground style={style}>
					<InnerBlocks {...inside} />
				</OnBackground>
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
