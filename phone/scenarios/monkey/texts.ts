/** What the screen shows is what the post holds, and what the host gets. */
import type { Block } from '@veltrane/blocks';
import type { Select } from '@veltrane/data';
import type * as Markup from '@veltrane/markup';
import { bundled, fault, fields, understood } from '@veltrane/phone';
import type * as RichText from '@veltrane/rich-text';

/** What the host got for each block, by the block's id in the editor. */
function pair(edited: readonly Block[], saved: readonly Block[]): [string, Block][] {
	// What stands in a shared block, for one, isn't saved with the post.
	if (edited.length !== saved.length) return [];
	return edited.flatMap(({ clientId, innerBlocks }, at) => {
		const other = saved[at]!;
		return [[clientId, other], ...pair(innerBlocks, other.innerBlocks)];
	});
}

/** A plain text is read back without them. */
const EDGES = /^(\s|<br>)+|(\s|<br>)+$/g;

/** Two links that only something unseen parts look like one. */
const PARTED = /(<a href="[^"]*">)([^<]*)<\/a>\1/g;

/** Filled in by the editor, and saved only when the block is changed. */
const FILLED_IN = 'downloadButtonText';

interface FieldProps {
	clientId?: string;
	/** The attribute that holds the text. */
	identifier?: string;
	preserveWhiteSpace?: boolean;
}

type Field = ReturnType<typeof fields>[number];

/** What the block says of a text. The title belongs to none. */
function propsOf({ view }: Field): FieldProps {
	let at = view.fiber;
	while (at && !at.pendingProps?.identifier) at = at.return ?? undefined;
	return at?.pendingProps ?? {};
}

function htmlOf({ attributes }: Block, identifier: string): unknown {
	if (identifier in attributes || typeof attributes.text !== 'string')
		return attributes[identifier];
	const { escapeEditableHTML } = bundled<typeof Markup>('platform/markup/src/index.ts');
	return escapeEditableHTML(attributes.text);
}

/** Compares each text on the screen, once everything has come to rest, with the post as it was saved. */
export function expectShown(title: string, saved: readonly Block[]): void {
	const { select } = bundled<{ select: Select }>('platform/data/src/index.ts');
	const { create, toHTMLString } = bundled<typeof RichText>('packages/rich-text/src/index.ts');
	const { getBlocks, getBlock } = select('core/block-editor')!;
	const handedOver = new Map(pair(getBlocks(), saved));

	for (const field of fields()) {
		const { clientId = '', identifier = '', preserveWhiteSpace } = propsOf(field);
		const spell = (html: unknown) =>
			understood(toHTMLString({ value: create({ html: String(html ?? ''), preserveWhiteSpace }) }))
				.replace(PARTED, '$1$2')
				.replace(preserveWhiteSpace ? EDGES : '', '');
		const shown = spell(field.html.replace(/^<[^>]*>|<\/[^>]*>$/g, ''));
		const block: Block | null = getBlock(clientId);
		if (identifier && !block) continue;
		const given = handedOver.get(clientId);
		const sides = {
			'the post holds': block ? htmlOf(block, identifier) : title,
			'the host gets': given && identifier !== FILLED_IN ? htmlOf(given, identifier) : undefined,
		};
		for (const [side, html] of Object.entries(sides)) {
			if (html === undefined || spell(html) === shown) continue;
			const place = block ? `The ${identifier} of ${block.name} (${clientId})` : 'The title';
			fault(`${place} shows "${shown}", but ${side} "${spell(html)}"`);
		}
	}
}
