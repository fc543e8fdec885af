import {
	type BlockEditProps,
	AlignmentControl,
	BlockControls,
	InnerBlocks,
	type InnerBlocksOptions,
	IsInPage,
	OnBackground,
	getBackground,
} from '@veltrane/block-editor';
import { store } from '@veltrane/block-editor/store';
import { BlockQuotation } from '@veltrane/components';
import { useSelect } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { verse } from '@veltrane/icons';
import { type ReactNode, useContext } from 'react';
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
	const { attributes, clientId, insertBlocksAfter, isSelected, setAttributes, style } = props;
	const { textAlign } = attributes;
	const isInPage = useContext(IsInPage);
	// The button of the citation is also in the toolbar of the quoted texts there.
	const isTextSelected = useSelect(
		(select) => isInPage && select(store).hasSelectedInnerBlock(clientId),
		[isInPage, clientId],
	);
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
					{...{ attributes, insertBlocksAfter, setAttributes, textAlign }}
					isSelected={isSelected || isTextSelected}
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
