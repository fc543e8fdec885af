import { getBlockType } from '@veltrane/blocks';
import { fastDeepEqual } from '@veltrane/compose/plain';
import { __, _n, perLocale, sprintf } from '@veltrane/i18n';
import type { GlobalStylesConfig } from './types';

type Config = GlobalStylesConfig | null | undefined;
type Group = 'styles' | 'blocks' | 'elements' | 'settings';
type Change = readonly [group: Group, label: string];
type Members = Readonly<Record<string, unknown>>;

/** Whether two configurations have equal styles and settings. Their `_links` aren't compared. */
export const areGlobalStyleConfigsEqual = (one: Config, other: Config): boolean =>
	typeof one === 'object' && typeof other === 'object'
		? fastDeepEqual(one?.styles, other?.styles) && fastDeepEqual(one?.settings, other?.settings)
		: one === other;

const getLabels = perLocale((): Readonly<Record<string, string>> => ({
	'settings.color': __('Color'),
	'settings.typography': __('Typography'),
	'styles.color': __('Colors'),
	'styles.spacing': __('Spacing'),
	'styles.background': __('Background'),
	'styles.typography': __('Typography'),
	'elements.caption': __('Caption'),
	'elements.link': __('Link'),
	'elements.button': __('Button'),
	'elements.heading': __('Heading'),
	'elements.h1': __('H1'),
	'elements.h2': __('H2'),
	'elements.h3': __('H3'),
	'elements.h4': __('H4'),
	'elements.h5': __('H5'),
	'elements.h6': __('H6'),
}));

function labelOf(group: Group, name: string): string | undefined {
	if (group === 'blocks') return getBlockType(name)?.title || name;
	return getLabels()[`${group}.${name}`] ?? (group === 'elements' ? name : undefined);
}

const isObject = (value: unknown): value is Members => typeof value === 'object' && value !== null;

/** The keys whose values differ between two records. An empty record equals a missing one. */
function differingKeys(next: unknown, previous: unknown): string[] {
	const [one = {}, other = {}] = [next, previous].map((side) => (isObject(side) ? side : {}));
	return Object.keys({ ...one, ...other }).filter((key) =>
		isObject(one[key]) || isObject(other[key])
			? differingKeys(one[key], other[key]).length > 0
			: one[key] !== other[key],
	);
}

function compared(config: Config): Record<Group, unknown> {
	const { background, color, typography, spacing, blocks, elements } = config?.styles ?? {};
	const styles = { background, color, typography, spacing };
	return { styles, blocks, elements, settings: config?.settings };
}

const KEPT_RESULTS = 8;

/**
 * Earlier results by the JSON text of the two compared configurations, the latest last. The results hold
 * translated labels, so each locale has a map of its own.
 */
const getResults = perLocale(() => new Map<string, readonly Change[]>());

/** Lists the differences between two configurations, each with the label that the user interface gives it. */
export function getGlobalStylesChangelist(next: Config, previous: Config): readonly Change[] {
	const results = getResults();
	const key = JSON.stringify({ next, previous });
	const [one, other] = [compared(next), compared(previous)];
	const changes =
		results.get(key) ??
		(Object.keys(one) as Group[]).flatMap((group) =>
			differingKeys(one[group], other[group]).flatMap((name): Change[] => {
				const label = labelOf(group, name);
				return label ? [[group, label]] : [];
			}),
		);
	results.delete(key);
	results.set(key, changes);
	if (results.size > KEPT_RESULTS) results.delete(results.keys().next().value!);
	return changes;
}

const SENTENCES: Readonly<Record<Group, (count: number) => string>> = {
	// translators: %s: a list of block names separated by a comma.
	blocks: (count) => _n('%s block.', '%s blocks.', count),
	// translators: %s: a list of element names separated by a comma.
	elements: (count) => _n('%s element.', '%s elements.', count),
	// translators: %s: a list of setting names separated by a comma.
	settings: () => __('%s settings.'),
	// translators: %s: a list of style names separated by a comma.
	styles: () => __('%s styles.'),
};

/** Describes the differences between two configurations in sentences, one for each group of changes. */
export function getGlobalStylesChanges(
	next: Config,
	previous: Config,
	{ maxResults }: { maxResults?: number } = {},
): string[] {
	const changes = getGlobalStylesChangelist(next, previous).slice(0, maxResults || undefined);
	const groups = new Map<Group, Set<string>>();
	for (const [group, label] of changes) {
		groups.set(group, (groups.get(group) ?? new Set<string>()).add(label));
	}
	return Array.from(groups, ([group, labels]) =>
		sprintf(SENTENCES[group](labels.size), [...labels].join(__(', '))),
	);
}
