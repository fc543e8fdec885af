/** Checks that the screen, the editor's store and the saved post hold the same texts. */
import type { Block } from '@veltrane/blocks';
import type { Select } from '@veltrane/data';
import type * as Markup from '@veltrane/markup';
import { bundled, fault, fields, understood } from '@veltrane/phone';
import type * as RichText from '@veltrane/rich-text';

/** Pairs the client id of each edited block with the saved block at the same position. */
function pair(edited: readonly Block[], saved: readonly Block[]): [string, Block][] {
	// The lists differ if the inner blocks aren't saved with the post, for example those of a synced pattern.
	if (edited.length !== saved.length) return [];
	return edited.flatMap(({ clientId, innerBlocks }, at) => {
		const other = saved[at]!;
		return [[clientId, other], ...pair(innerBlocks, other.innerBlocks)];
	});
}

/** White space and line breaks at the edges of a text, which are lost when preformatted text is read back. */
const EDGES = /^(\s|<br>)+|(\s|<br>)+$/g;

/** Two links to the same address, separated only by something invisible: they look like one link. */
const PARTED = /(<a href="[^"]*">)([^<]*)<\/a>\1/g;

/** An attribute that the editor fills in by itself. It is saved only when the user changes the block. */
const FILLED_IN = 'downloadButtonText';

interface FieldProps {
	clientId?: string;
	/** The name of the block attribute that holds the text. */
	identifier?: string;
	preserveWhiteSpace?: boolean;
}

type Field = ReturnType<typeof fields>[number];

/** Returns the properties that the block's view passed to a text. The post's title has none. */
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

/**
 * Compares each text on the screen with the store and with the saved post. All events and texts must have
 * arrived.
 */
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
