import {
	Button,
	CheckboxControl,
	SearchControl,
	TextControl,
	TreeSelect,
	__experimentalVStack as VStack,
	useAnnounceResults,
} from '@veltrane/components/browser';
import { EMPTY_ARRAY } from '@veltrane/data';
import { decodeEntities } from '@veltrane/html';
import { __ } from '@veltrane/i18n';
import { useMemo, useState } from 'react';
import { getLabels } from '../../../store/labels';
import { useEditor } from '../basics/use-editor';
import { useWork } from '../basics/use-work';
import {
	type Term,
	type TermNode,
	buildTermsTree,
	countNodes,
	findTerm,
	getFilterMatcher,
	sortBySelected,
	unescapeString,
} from './terms';
import { announceAdded, useTaxonomy } from './use-taxonomy';

const QUERY = {
	per_page: -1,
	orderby: 'name',
	order: 'asc',
	_fields: 'id,name,parent',
	context: 'view',
};
const EMPTY_ENTRY = { name: '', parent: '' };
const FEWEST_TO_FILTER = 8;
const CLASS = 'editor-post-taxonomies__hierarchical-terms';

const Choices = ({
	tree,
	ids,
	onToggle,
}: {
	tree: readonly TermNode[];
	ids: readonly number[];
	onToggle: (id: number) => void;
}) =>
	tree.map(({ id, name, children }) => (
		<div key={id} className={`${CLASS}-choice`}>
			<CheckboxControl
				label={unescapeString(name)}
				checked={ids.includes(id)}
				onChange={() => onToggle(Number(id))}
			/>
			{children.length > 0 && (
				<div className={`${CLASS}-subchoices`}>
					<Choices tree={children} ids={ids} onToggle={onToggle} />
				</div>
			)}
		</div>
	));

/** Edits the post's terms in a taxonomy with parent terms: a tree of check boxes, and a form for a new term. */
export function HierarchicalTermSelector({ slug }: { slug: string }) {
	const { taxonomy, canAssign, canCreate, ids, change, create, complete } = useTaxonomy(slug);
	const terms = useEditor(
		(_editor, site) => site.getEntityRecords('taxonomy', slug, QUERY) ?? EMPTY_ARRAY,
	) as readonly Term[];
	const isLoading = useEditor((_editor, site) =>
		site.isResolving('getEntityRecords', ['taxonomy', slug, QUERY]),
	);
	const [idsAtArrival, setIdsAtArrival] = useState({ terms, ids });
	// The terms are sorted by the ids that were selected when the terms arrived, so that a term doesn't move
	// when the user selects it.
	if (idsAtArrival.terms !== terms) setIdsAtArrival({ terms, ids });
	const tree = useMemo(
		() => sortBySelected(buildTermsTree(idsAtArrival.terms), idsAtArrival.ids),
		[idsAtArrival],
	);
	const [filter, setFilter] = useState('');
	const [isFormShown, setIsFormShown] = useState(false);
	const [entry, setEntry] = useState(EMPTY_ENTRY);
	const announceResults = useAnnounceResults('assertive');

	const labels = getLabels(taxonomy);
	const isCategory = slug === 'category';
	const addNew = isCategory ? __('Add new category') : __('Add new term');
	const parentLabel =
		labels.parent_item ?? (isCategory ? __('Parent Category') : __('Parent Term'));
	async function add(): Promise<void> {
		const { name, parent } = entry;
		if (!name) return;
		const known = findTerm(terms, parent, name);
		const { id } = known ?? (await create({ name, ...(parent && { parent: Number(parent) }) }));
		if (!known) announceAdded(labels.singular_name ?? (isCategory ? __('Category') : __('Term')));
		change((current) => [...current, id]);
		// If the user has typed something else while the request was running, that is the next term, and
		// stays in the form.
		setEntry((current) => (current === entry ? EMPTY_ENTRY : current));
	}
	const [, submit] = useWork(() => complete(add()));
	if (!canAssign) return null;

	const narrow = (value: string) => tree.flatMap((node) => getFilterMatcher(value)(node) || []);
	function search(value: string): void {
		setFilter(value);
		announceResults(countNodes(narrow(value)));
	}
	const toggle = (id: number) =>
		change((current) =>
			current.includes(id) ? current.filter((each) => each !== id) : [...current, id],
		);
	return (
		<VStack spacing={4}>
			{terms.length >= FEWEST_TO_FILTER && (
				<SearchControl
					label={labels.search_items ?? __('Search Terms')}
					value={filter}
					onChange={search}
				/>
			)}
			<div
				tabIndex={0}
				role="group"
				aria-label={decodeEntities(taxonomy?.name ?? __('Terms'))}
				className={`${CLASS}-list`}
			>
				<Choices tree={narrow(filter)} ids={ids} onToggle={toggle} />
			</div>
			{!isLoading && canCreate && (
				<Button
					variant="link"
					className={`${CLASS}-add`}
					aria-expanded={isFormShown}
					onClick={() => setIsFormShown(!isFormShown)}
				>
					{labels.add_new_item ?? addNew}
				</Button>
			)}
			{isFormShown && (
				<VStack as="form" spacing={4} onSubmit={submit}>
					<TextControl
						required
						className={`${CLASS}-input`}
						autoFocus
						label={labels.new_item_name ?? addNew}
						value={entry.name}
						onChange={(name) => setEntry({ ...entry, name })}
					/>
					{terms.length > 0 && (
						<TreeSelect
							label={parentLabel}
							noOptionLabel={`— ${parentLabel} —`}
							tree={tree}
							selectedId={entry.parent}
							onChange={(parent) => setEntry({ ...entry, parent })}
						/>
					)}
					<Button type="submit" variant="secondary" className={`${CLASS}-submit`}>
						{labels.add_new_item ?? addNew}
					</Button>
				</VStack>
			)}
		</VStack>
	);
}
