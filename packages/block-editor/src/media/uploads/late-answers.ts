import type { Block, BlockAttributeValues } from '@veltrane/blocks';
import { type Registry, withWeakMapCache } from '@veltrane/data';
import { hasAction } from '@veltrane/hooks';
import type { MediaId } from '@veltrane/host';
import { store } from '../../store';
import { deriveAttributes } from '../../store/derive-attributes';
import { findingIn } from './finding-in';

/** What the site told of media in the open post, by the block and medium that it was asked about. */
let answers = new Map<string, () => void>();

const holdersIn = findingIn((block) => (block.attributes.id ? [block] : []));

/** The blocks with media by their ids, found once for all answers. */
const sortHolders = withWeakMapCache((blocks: readonly Block[]) => {
	const holders = new Map<unknown, Block[]>();
	for (const block of holdersIn(blocks)) {
		const { id } = block.attributes;
		holders.set(id, [...(holders.get(id) ?? []), block]);
	}
	return holders;
});

/** Gives nothing where the answer has been heeded. */
type GetChanges<Attributes> = (
	attributes: Attributes,
	clientId: string,
) => Partial<Attributes> | undefined;

/**
 * To be called before the site is asked about the medium of a block. The returned function writes what follows
 * from the answer into the block and into those that were copied from it, and does so again whenever undo or redo
 * brings them back as they were before.
 */
export function expectAnswer<Attributes = BlockAttributeValues>(
	registry: Registry,
	clientId: string,
	mediaId: MediaId,
): (getChanges: GetChanges<Attributes>) => void {
	const { getBlocks } = registry.select(store);
	const findHolders = () => sortHolders(getBlocks()).get(mediaId) ?? [];
	// The same medium may have been in the post before: nobody asked about that.
	const others = new Set(findHolders().map((holder) => holder.clientId));
	others.delete(clientId);
	const ofPost = answers;
	return (getChanges) => {
		if (ofPost !== answers) return;
		const findChanges = () =>
			findHolders().flatMap((holder) => {
				const changes =
					!others.has(holder.clientId) &&
					getChanges(holder.attributes as Attributes, holder.clientId);
				return changes ? [{ clientId: holder.clientId, changes }] : [];
			});
		const key = `${clientId} ${mediaId}`;
		const apply = () => {
			// A post that is typed as text finds its blocks again by what they were before.
			const found = hasAction('native.amend-html') ? [] : findChanges();
			for (const { clientId: holder, changes } of found) {
				deriveAttributes(registry, holder, changes, { isNews: true });
			}
			// What can't be told from a block that has it already would be written over the user's own changes.
			if (found.length > 0 && findChanges().length > 0) {
				answers.delete(key);
			}
		};
		answers.set(key, apply);
		apply();
	};
}

export const applyAnswersAgain = (): void => answers.forEach((apply) => apply());

/** For the next post. */
export function forgetAnswers(): void {
	answers = new Map();
}
