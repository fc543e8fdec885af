import type { Block } from '@veltrane/blocks';
import type { Registry } from '@veltrane/data';
import { type MediaId, requestMediaImport } from '@veltrane/host';
import { store } from '../../store';
import { deriveAttributes } from '../../store/derive-attributes';
import { findingIn } from './finding-in';
import { forgetFile, isKnownFile } from './known-files';
import { type LocalFile, getFileChanges, getUnknownFiles, isFile } from './local-files';

/** A block with a file of the phone that the host has not taken on. */
interface Holder {
	block: Block;
	file: string;
}

interface Import {
	answer?: LocalFile;
	isRefused?: boolean;
}

const holdersIn = findingIn((block): Holder[] =>
	block.isValid ? getUnknownFiles(block.attributes).map((file) => ({ block, file })) : [],
);

/** Not by the address alone: hosts may put each pasted picture into the same file. */
const keyOf = ({ block, file }: Holder) => `${block.clientId} ${file}`;

/**
 * Gives a function that has the host take on the files of the phone that came with a paste or that the writer
 * chose to send, each once, and gives their blocks what it has answered so far.
 */
export function createImporter(
	registry: Registry,
	onAnswer: (mediaId: MediaId) => void,
): () => void {
	const imports = new Map<string, Import>();
	let former: readonly Holder[] = [];

	function ask(file: string): Import {
		const asked: Import = {};
		requestMediaImport(file, (id, url) => {
			if (id && url) {
				asked.answer = { id, url };
				onAnswer(id);
			} else {
				asked.isRefused = true;
				forgetFile(file);
			}
		});
		return asked;
	}

	return () => {
		const { getBlock, getBlocks } = registry.select(store);
		const holders = holdersIn(getBlocks());
		const gone = former.filter(({ block }) => !getBlock(block.clientId));
		former = holders;
		/** A block that becomes another one hands on its file. */
		const inherit = (file: string) => {
			const index = gone.findIndex((one) => one.file === file);
			return index < 0 ? undefined : imports.get(keyOf(gone.splice(index, 1)[0]!));
		};
		for (const holder of holders) {
			const { block, file } = holder;
			let asked = imports.get(keyOf(holder)) ?? inherit(file);
			if ((!asked || asked.isRefused) && isKnownFile(file)) {
				asked = ask(file);
			}
			if (asked) {
				imports.set(keyOf(holder), asked);
			}
			const answer = asked?.answer;
			if (answer) {
				const { attributes } = getBlock(block.clientId)!;
				const changes = getFileChanges(attributes, isFile({ url: file }), answer);
				deriveAttributes(registry, block.clientId, changes, { isNews: true });
			}
		}
	};
}
