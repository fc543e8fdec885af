import { type Block, cloneBlock } from '@veltrane/blocks';
import { Disabled, ListBox, ListBoxItem } from '@veltrane/components/browser';
import { useSelect } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { memo, useMemo } from 'react';
import { ExperimentalBlockEditorProvider } from '../../provider';
import { store } from '../../store';
import type { ParsedPattern } from '../../store/selectors/patterns';
import { BlockList } from '../canvas/block-list';
import { OnPage } from '../canvas/page-colors';
import './block-patterns-list.css';

const ignore = () => {};

const titleOf = ({ title }: ParsedPattern) => title || __('(no title)');

/** A preview of the blocks as the canvas shows them, in a read-only editor of its own. */
const Preview = memo(function Preview({ blocks }: { blocks: readonly Block[] }) {
	const around = useSelect((select) => select(store).getSettings(), []);
	const settings = useMemo(
		() => ({ ...around, readOnly: true, __unstableIsPreviewMode: true }),
		[around],
	);
	const value = useMemo(() => blocks.map((block) => cloneBlock(block)), [blocks]);
	return (
		<Disabled className="editor-styles-wrapper">
			<ExperimentalBlockEditorProvider value={value} settings={settings} onChange={ignore}>
				<OnPage>
					<BlockList />
				</OnPage>
			</ExperimentalBlockEditorProvider>
		</Disabled>
	);
});

interface BlockPatternsListProps {
	blockPatterns: readonly ParsedPattern[];
	/** The patterns whose previews are rendered already. The list grows until all previews are shown. */
	shownPatterns: readonly ParsedPattern[];
	/** Called with the pattern and with copies of its blocks, which can be inserted as they are. */
	onClickPattern: (pattern: ParsedPattern, blocks: Block[]) => void;
}

/** A list of patterns to choose from, each with a preview of its blocks. */
export function BlockPatternsList({
	blockPatterns,
	shownPatterns,
	onClickPattern,
}: BlockPatternsListProps) {
	function choose(name: string): void {
		const pattern = blockPatterns.find((each) => each.name === name)!;
		onClickPattern(
			pattern,
			pattern.blocks.map((block) => cloneBlock(block)),
		);
	}
	return (
		<ListBox
			aria-label={__('Block patterns')}
			layout="grid"
			className="block-editor-block-patterns-list"
			onSelect={choose}
		>
			{blockPatterns.map((pattern) => (
				<ListBoxItem key={pattern.name} id={pattern.name} textValue={titleOf(pattern)}>
					<div aria-hidden className="block-editor-block-patterns-list__preview">
						{shownPatterns.includes(pattern) && <Preview blocks={pattern.blocks} />}
					</div>
					{titleOf(pattern)}
				</ListBoxItem>
			))}
		</ListBox>
	);
}
