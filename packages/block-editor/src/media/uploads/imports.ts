import { type Block, getBlockType } from '@veltrane/blocks';
import { type Registry, withWeakMapCache } from '@veltrane/data';
import { requestMediaImport } from '@veltrane/host';
import { store } from '../../store';
import { deriveAttributes } from '../../store/derive-attributes';
import { type LocalFile, type UploadSettings, isOnPhone } from './local-files';

const holdsUnknownFile = ({ name, attributes: { id, url }, isValid }: Block) =>
	isOnPhone(url) && !id && isValid && (getBlockType(name) as UploadSettings)?.importsFile;

/** Looks into a block again only when it has changed. */
const holdersIn = withWeakMapCache((block: Block): readonly Block[] => {
	const inside = block.innerBlocks.flatMap(holdersIn);
	return holdsUnknownFile(block) ? [block, ...inside] : inside;
});

/**
 * Gives a function that has the host take on the files of the phone that came with the post or a paste, each
 * once, and gives their blocks what it has answered so far.
 */
export function createImporter(registry: Registry, onAnswer: () => void): () => void {
	const answers = new Map<string, LocalFile | undefined>();
	return () => {
		for (const { attributes, clientId } of registry.select(store).getBlocks().flatMap(holdersIn)) {
			const file: string = attributes.url;
			// Not by the address alone: hosts may put each pasted picture into the same file.
			const key = `${clientId} ${file}`;
			if (!answers.has(key)) {
				answers.set(key, undefined);
				requestMediaImport(file, (id, url) => {
					if (url) {
						answers.set(key, { id, url });
						onAnswer();
					}
				});
			}
			const answer = answers.get(key);
			if (answer?.id) {
				deriveAttributes(registry, clientId, { ...answer }, { isNews: true });
			}
		}
	};
}
