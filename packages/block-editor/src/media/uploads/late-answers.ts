import type { BlockAttributeValues } from '@veltrane/blocks';
import type { Registry } from '@veltrane/data';
import { hasAction } from '@veltrane/hooks';
import type { MediaId } from '@veltrane/host';
import { store } from '../../store';
import { deriveAttributes } from '../../store/derive-attributes';

/** What the site told of media in the open post, by block and medium. */
const answers = new Map<string, () => void>();

/**
 * Writes into a block what follows from a late answer of the site about its medium, and again whenever undo or
 * redo brings the block back as it was before. `getChanges` gives nothing where the answer has been heeded.
 */
export function applyAnswer<Attributes = BlockAttributeValues>(
	registry: Registry,
	clientId: string,
	mediaId: MediaId,
	getChanges: (attributes: Attributes) => Partial<Attributes> | undefined,
): void {
	const read = () => {
		const attributes = registry.select(store).getBlockAttributes(clientId);
		return attributes?.id === mediaId ? getChanges(attributes as Attributes) : undefined;
	};
	const key = `${clientId} ${mediaId}`;
	const apply = () => {
		// A post that is typed as text finds its blocks again by what they were before.
		const changes = hasAction('native.amend-html') ? undefined : read();
		if (changes) {
			deriveAttributes(registry, clientId, changes, { isNews: true });
			// What can't be told from a block that has it already would be written over the user's own changes.
			if (read()) {
				answers.delete(key);
			}
		}
	};
	answers.set(key, apply);
	apply();
}

export const applyAnswersAgain = (): void => answers.forEach((apply) => apply());

/** For the next post. */
export const forgetAnswers = (): void => answers.clear();
