import type { Registry } from '@veltrane/data';
import { type MediaId, requestMediaImport } from '@veltrane/host';
import { store } from '../../store';
import { deriveAttributes } from '../../store/derive-attributes';
import { passOnDebts } from './debts';
import { getStanding, noteRefused } from './known-files';
import { getOwnAddress, isCancelled, sayFailure } from './ledger';
import { filesIn, getFileChanges, isFile } from './local-files';
import type { HeldFile, LocalFile } from './medium';

interface Import {
	answer?: LocalFile;
	isRefused?: boolean;
}

type Holder = HeldFile & { clientId: string };

/** Not by the address alone: hosts may put each pasted picture into the same file. */
const keyOf = ({ clientId, url }: Holder) => `${clientId} ${url}`;

/** Whether no upload of the host's is that of the file. One that was cancelled keeps its id until the host takes it on again. */
export const isLost = (file: HeldFile): boolean =>
	!file.id || (isCancelled(file.id) && getStanding(file) === 'uploading');

/**
 * Gives a function that has the host take on the files of the phone that came with a paste, that undo brought back
 * or that the writer chose to send, each once, and gives their blocks what it has answered so far.
 */
export function createImporter(
	registry: Registry,
	onAnswer: (mediaId: MediaId) => void,
): () => void {
	const imports = new Map<string, Import>();
	let former: readonly Holder[] = [];

	function ask(url: string): Import {
		const asked: Import = {};
		requestMediaImport(url, (id, importedUrl) => {
			if (id && importedUrl) {
				asked.answer = { id, url: importedUrl };
				onAnswer(id);
			} else {
				asked.isRefused = true;
				noteRefused(url);
				sayFailure();
			}
		});
		return asked;
	}

	return () => {
		const { getBlock, getBlocks } = registry.select(store);
		const holders = filesIn(getBlocks()).filter(isLost);
		const gone = former.filter(({ clientId }) => !getBlock(clientId));
		former = holders;
		/** A block that becomes another one hands on its file. */
		const inherit = (url: string) => {
			const index = gone.findIndex((one) => one.url === url);
			return index < 0 ? undefined : imports.get(keyOf(gone.splice(index, 1)[0]!));
		};
		for (const holder of holders) {
			const { clientId, url } = holder;
			let asked = imports.get(keyOf(holder)) ?? inherit(url);
			if ((!asked || asked.isRefused) && getStanding(holder) === 'uploading') {
				asked = ask(getOwnAddress(holder));
			}
			if (asked) {
				imports.set(keyOf(holder), asked);
			}
			const { attributes, isValid } = getBlock(clientId)!;
			if (asked?.answer && isValid) {
				const changes = getFileChanges(attributes, isFile(holder), asked.answer);
				deriveAttributes(registry, clientId, changes, { isNews: true });
				passOnDebts(holder, asked.answer);
			}
		}
	};
}
