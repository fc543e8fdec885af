import { type BlockDeprecation, earlierVersion, objectOf } from '@veltrane/blocks';

const supports = { customClassName: false, html: false, inserter: false, renaming: false };
const ref = { type: 'number' } as const;

type Entries = Record<string, { values?: unknown } | null>;

const isRecord = (value: unknown): boolean =>
	typeof value === 'object' && value !== null && !Array.isArray(value);

/** The earlier versions of the block, which saved the overrides of a pattern in another form. */
export const deprecated: readonly BlockDeprecation[] = [
	earlierVersion({
		attributes: { ref, content: { type: objectOf<Entries>() } },
		supports,
		isEligible({ content }) {
			const entries = Object.values(content ?? {}).filter((entry) => entry !== null);
			return entries.length > 0 && entries.every(({ values }) => isRecord(values));
		},
		migrate: ({ content, ...attributes }) => ({
			...attributes,
			content:
				content &&
				Object.fromEntries(
					Object.entries(content).map(([name, entry]) => [name, entry?.values ?? entry]),
				),
		}),
	}),
	earlierVersion({
		attributes: { ref, overrides: { type: 'object' } },
		supports,
		isEligible: ({ overrides }) => Boolean(overrides),
		migrate: ({ overrides, ...attributes }) => ({ ...attributes, content: { ...overrides } }),
	}),
];
