import {
	BaseControl,
	Button,
	FormTokenField,
	__experimentalVStack as VStack,
} from '@veltrane/components/browser';
import { useDebounce } from '@veltrane/compose';
import type { EntityRecord } from '@veltrane/core-data';
import { __, _x, sprintf } from '@veltrane/i18n';
import { useEffect, useRef, useState } from 'react';
import { getLabels } from '../../../store/labels';
import { useEditor } from '../basics/use-editor';
import { type Term, isSameTermName, termNamesToIds, unescapeTerms } from './terms';
import { announceAdded, describeAdded, useTaxonomy } from './use-taxonomy';

const NAMES = { _fields: 'id,name', context: 'view' };
const MOST_SUGGESTIONS = 20;
const MOST_USED = {
	per_page: 10,
	orderby: 'count',
	order: 'desc',
	hide_empty: true,
	_fields: 'id,name,count',
	context: 'view',
};
const FEWEST_MOST_USED = 3;
const CLASS = 'editor-post-taxonomies__flat-term-most-used';

/** Returns the terms that match a query. Without a query, no request is sent. */
const useTerms = (slug: string, query: object | false) =>
	useEditor((_editor, site) =>
		query ? site.getEntityRecords('taxonomy', slug, { ...query }) : null,
	) as readonly Term[] | null;

export function MostUsedTerms({
	taxonomy,
	onSelect,
}: {
	taxonomy: EntityRecord;
	onSelect: (term: Term) => void;
}) {
	const terms = unescapeTerms(useTerms(taxonomy.slug, MOST_USED));
	return (
		terms.length >= FEWEST_MOST_USED && (
			<div className={CLASS}>
				<BaseControl.VisualLabel as="h3" className={`${CLASS}-label`}>
					{getLabels(taxonomy).most_used}
				</BaseControl.VisualLabel>
				<ul role="list" className={`${CLASS}-list`}>
					{terms.map((term) => (
						<li key={term.id}>
							<Button variant="link" onClick={() => onSelect(term)}>
								{term.name}
							</Button>
						</li>
					))}
				</ul>
			</div>
		)
	);
}

/**
 * Edits the post's terms in a taxonomy without parent terms. The terms are tokens, and a name that the site
 * doesn't know becomes a new term.
 */
export function FlatTermSelector({ slug }: { slug: string }) {
	const { taxonomy, canAssign, canCreate, ids, change, create, complete } = useTaxonomy(slug);
	const [search, setSearch] = useState('');
	const searchSoon = useDebounce(setSearch, 500);
	const assigned = useTerms(
		slug,
		ids.length > 0 && { ...NAMES, per_page: -1, include: ids.join(',') },
	);
	const found = useTerms(slug, search !== '' && { ...NAMES, per_page: MOST_SUGGESTIONS, search });
	// The tokens are the names of the post's term ids, followed by typed names that aren't terms yet.
	const [met, setMet] = useState<readonly Term[]>([]);
	const [typed, setTyped] = useState<readonly string[]>([]);
	const wanted = useRef(typed);
	const [creating] = useState(() => new Set<string>());
	const meet = (terms: readonly Term[]) =>
		setMet((before) => [
			...terms,
			...before.filter(({ id }) => !terms.some((term) => term.id === id)),
		]);
	useEffect(() => meet(unescapeTerms(assigned)), [assigned]);
	if (!canAssign) return null;

	const known = [...unescapeTerms(assigned), ...unescapeTerms(found), ...met];
	const nameOf = (id: number) => known.find((term) => term.id === id)?.name;
	const labels = getLabels(taxonomy);
	const singular = labels.singular_name ?? (slug === 'post_tag' ? __('Tag') : __('Term'));
	function keepTyped(names: readonly string[]): void {
		wanted.current = names;
		setTyped(names);
	}

	async function findOrCreateTerm(name: string): Promise<Term> {
		try {
			return await create({ name });
		} catch (error) {
			const { code, data } = error as { code?: string; data: { term_id: number } };
			if (code !== 'term_exists') throw error;
			return { id: data.term_id, name };
		}
	}

	async function createAll(names: readonly string[]): Promise<void> {
		names.forEach((name) => creating.add(name));
		const terms = await Promise.all(names.map(findOrCreateTerm)).finally(() =>
			names.forEach((name) => creating.delete(name)),
		);
		meet(unescapeTerms(terms));
		// The user may have removed a token in the meantime. Its term isn't added then.
		const kept = terms.filter((_term, index) => wanted.current.includes(names[index]!));
		change((current) => [...current, ...kept.map(({ id }) => id)]);
		keepTyped(wanted.current.filter((name) => !names.includes(name)));
	}

	function setTokens(tokens: readonly string[]): void {
		const names = tokens.filter(
			(name, index) =>
				tokens.findIndex((other) => other.toLowerCase() === name.toLowerCase()) === index,
		);
		const unknown = names.filter((name) => !known.some((term) => isSameTermName(term.name, name)));
		const chosen = termNamesToIds(names, known);
		meet(known.filter(({ id }) => chosen.includes(id)));
		// An id whose name hasn't arrived yet has no token, so the user can't have removed it.
		change((current) => [...current.filter((id) => nameOf(id) === undefined), ...chosen]);
		// Includes names for which an earlier attempt to create the term has failed.
		const fresh = unknown.filter((name) => !creating.has(name));
		keepTyped(unknown);
		if (canCreate && fresh.length > 0) void complete(createAll(fresh));
	}

	function addMostUsed(term: Term): void {
		if (ids.includes(term.id)) return;
		announceAdded(singular);
		meet([term]);
		change((current) => [...current, term.id]);
	}

	return (
		<VStack spacing={4}>
			<FormTokenField
				label={
					labels.add_new_item ?? (slug === 'post_tag' ? __('Add new tag') : __('Add new Term'))
				}
				value={[...new Set([...ids.flatMap((id) => nameOf(id) ?? []), ...typed])]}
				suggestions={unescapeTerms(found).map(({ name }) => name)}
				maxSuggestions={MOST_SUGGESTIONS}
				onChange={setTokens}
				onInputChange={searchSoon}
				messages={{
					added: describeAdded(singular),
					/* translators: %s: what one term of a taxonomy is called. */
					removed: sprintf(_x('%s removed', 'term'), singular),
					/* translators: %s: what one term of a taxonomy is called. */
					remove: sprintf(_x('Remove %s', 'term'), singular),
				}}
			/>
			{taxonomy && <MostUsedTerms taxonomy={taxonomy} onSelect={addMostUsed} />}
		</VStack>
	);
}
