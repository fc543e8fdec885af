import { BlockIcon } from '@veltrane/block-editor';
import { type BlockType, store as blocksStore } from '@veltrane/blocks';
import {
	Button,
	CheckboxControl,
	SearchControl,
	useAnnounceResults,
} from '@veltrane/components/browser';
import { useInstanceId } from '@veltrane/compose';
import { useSelect } from '@veltrane/data/react';
import { __, _n, sprintf } from '@veltrane/i18n';
import { store as preferencesStore } from '@veltrane/preferences';
import { useEffect, useState } from 'react';
import { useEditor, useEditorActions } from '../basics/use-editor';

const CLASS = 'editor-block-manager';

const namesOf = (types: readonly BlockType[]) => types.map(({ name }) => name);

const useHiddenNames = () =>
	(useSelect((select) => select(preferencesStore).get('core', 'hiddenBlockTypes'), []) ??
		[]) as readonly string[];

export const BlockTypesChecklist = ({
	blockTypes,
	value,
	onItemChange,
}: {
	blockTypes: readonly BlockType[];
	value: readonly string[];
	onItemChange: (name: string, isShown: boolean) => void;
}) => (
	<ul className={`${CLASS}__checklist`}>
		{blockTypes.map(({ name, title, icon }) => (
			<li key={name} className={`${CLASS}__checklist-item`}>
				<CheckboxControl
					label={title}
					checked={value.includes(name)}
					onChange={(isShown) => onItemChange(name, isShown)}
				/>
				<span aria-hidden>
					<BlockIcon icon={icon} />
				</span>
			</li>
		))}
	</ul>
);

export function BlockManagerCategory({
	title,
	blockTypes,
}: {
	title: string;
	blockTypes: readonly BlockType[];
}) {
	const { showBlockTypes, hideBlockTypes } = useEditorActions();
	const id = String(useInstanceId(BlockManagerCategory, `${CLASS}__category-title`));
	const allowedNames = useEditor((editor) => editor.getEditorSettings().allowedBlockTypes);
	const hidden = useHiddenNames();
	const allowed = blockTypes.filter(
		({ name }) =>
			allowedNames === true || (Array.isArray(allowedNames) && allowedNames.includes(name)),
	);
	if (allowed.length === 0) return null;
	const shown = namesOf(allowed).filter((name) => !hidden.includes(name));
	const isWhole = shown.length === allowed.length;
	const set = (names: string | string[], isShown: boolean) =>
		isShown ? showBlockTypes(names) : hideBlockTypes(names);
	return (
		<div role="group" aria-labelledby={id} className={`${CLASS}__category`}>
			<CheckboxControl
				className={`${CLASS}__category-title`}
				label={<span id={id}>{title}</span>}
				checked={isWhole}
				indeterminate={!isWhole && shown.length > 0}
				onChange={(isShown) => set(namesOf(blockTypes), isShown)}
			/>
			<BlockTypesChecklist blockTypes={allowed} value={shown} onItemChange={set} />
		</div>
	);
}

/** Lets the user hide block types from the inserter, and show them again. */
export function BlockManager() {
	const { showBlockTypes } = useEditorActions();
	const [search, setSearch] = useState('');
	const { hasBlockSupport, isMatchingSearchTerm } = useSelect(blocksStore);
	const { types, categories } = useSelect(
		(select) => ({
			types: select(blocksStore).getBlockTypes(),
			categories: select(blocksStore).getCategories(),
		}),
		[],
	);
	const hiddenCount = useHiddenNames().filter((name) =>
		types.some((type) => type.name === name),
	).length;
	const listed = types.filter(
		(type) =>
			hasBlockSupport(type, 'inserter', true) &&
			(!search || isMatchingSearchTerm(type, search)) &&
			(!type.parent || type.parent.includes('core/post-content')),
	);
	const announceResults = useAnnounceResults();
	useEffect(() => {
		if (search) announceResults(listed.length);
	}, [announceResults, search, listed.length]);
	return (
		<div className={`${CLASS}__content`}>
			{hiddenCount > 0 && (
				<div className={`${CLASS}__disabled-blocks-count`}>
					{
						/* translators: %d: the number of block types. */ sprintf(
							_n('%d block is hidden.', '%d blocks are hidden.', hiddenCount),
							hiddenCount,
						)
					}{' '}
					<Button variant="link" onClick={() => showBlockTypes(namesOf(listed))}>
						{__('Reset')}
					</Button>
				</div>
			)}
			<SearchControl
				className={`${CLASS}__search`}
				label={__('Search for a block')}
				placeholder={__('Search for a block')}
				value={search}
				onChange={setSearch}
			/>
			<div
				tabIndex={0}
				role="region"
				aria-label={__('Available block types')}
				className={`${CLASS}__results`}
			>
				{listed.length === 0 && <p className={`${CLASS}__no-results`}>{__('No blocks found.')}</p>}
				{categories.map(({ slug, title }) => (
					<BlockManagerCategory
						key={slug}
						title={title}
						blockTypes={listed.filter(({ category }) => category === slug)}
					/>
				))}
				<BlockManagerCategory
					title={__('Uncategorized')}
					blockTypes={listed.filter(({ category }) => !category)}
				/>
			</div>
		</div>
	);
}
