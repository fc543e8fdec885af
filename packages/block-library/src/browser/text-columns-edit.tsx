import {
	BlockAlignmentToolbar,
	BlockControls,
	type BlockEditProps,
	RichText,
} from '@veltrane/block-editor';
import { InspectorControls } from '@veltrane/block-editor/browser';
import { PanelBody } from '@veltrane/components/browser';
import { deprecated } from '@veltrane/deprecated';
import { __, sprintf } from '@veltrane/i18n';
import { type TextColumnsAttributes, listColumns } from '../text-columns';
import './blocks.css';
import { controlsOf } from './settings';

const WIDTHS = ['center', 'wide', 'full'];

export function TextColumnsEdit(props: BlockEditProps<TextColumnsAttributes>) {
	deprecated('The Text Columns block', { since: '5.3', alternative: 'the Columns block' });
	const {
		attributes: { columns, content, width },
		setAttributes,
	} = props;
	const write = (index: number, children: string) =>
		setAttributes({
			content: Array.from({ length: Math.max(content.length, index + 1) }, (_, place) =>
				place === index ? { children } : (content[place] ?? {}),
			),
		});
	return (
		<div className={`vt-block-text-columns align${width} columns-${columns}`}>
			<BlockControls>
				<BlockAlignmentToolbar
					value={width}
					controls={WIDTHS}
					onChange={(chosen) => setAttributes({ width: chosen })}
				/>
			</BlockControls>
			<InspectorControls>
				<PanelBody>{controlsOf(props).range('columns', __('Columns'), 2, 4)}</PanelBody>
			</InspectorControls>
			{listColumns(props.attributes).map((index) => (
				<div key={index} className="vt-block-column">
					<RichText
						identifier={`content.${index}.children`}
						tagName="p"
						value={content[index]?.children}
						onChange={(html) => write(index, html)}
						accessibilityLabel={
							/* translators: %d: the number of a column. */ sprintf(
								__('Column %d text'),
								index + 1,
							)
						}
						placeholder={__('New Column')}
						// A new column appears while the user is still choosing the number of columns, and
						// must not take the focus.
						__unstableMobileNoFocusOnMount
					/>
				</div>
			))}
		</div>
	);
}
