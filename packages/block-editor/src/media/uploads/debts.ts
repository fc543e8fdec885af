/**
 * What is still to happen in the open post once a file or an answer is there. A debt belongs to a medium and not to
 * a block: whichever block holds the medium then gets it, and gets it again when undo brings it back without.
 */
import type { Block, BlockAttributeValues } from '@veltrane/blocks';
import { type Registry, withWeakMapCache } from '@veltrane/data';
import { type MediaUploadPayload, type SiteId, nextConnection } from '@veltrane/host';
import { store } from '../../store';
import { deriveAttributes } from '../../store/derive-attributes';
import { findingIn } from './finding-in';
import { getFileChanges, getLocalFiles, getUploadSettings, isFile } from './local-files';
import { type HeldFile, type LocalFile, mediumOf } from './medium';
import { findEnd } from './phone-files';
import { isSuccess } from './upload';

export type Debt =
	/** A file of the phone has reached the site, and is in the post that is owed this: others may have a copy of it. */
	| {
			when: 'uploaded';
			file: LocalFile;
			isOfPost: () => boolean;
			pay: (end: MediaUploadPayload) => void;
	  }
	/** What a block gets back if the file that took its place is given up. */
	| { when: 'given up'; file: LocalFile; changes: BlockAttributeValues }
	/** The post is shown as blocks, which a text may yet have to become; after each change of them if it `isLasting`. */
	| { when: 'in blocks'; pay: () => void; isLasting?: boolean };

/** Where no post is followed, there is none that is typed as text either: nothing has to wait. */
const payAtOnce = () => payDebts(false);

let debts = new Set<Debt>();
let tell = payAtOnce;

/**
 * Forgets what the last post was still to get, but for what follows once its files are there: it may be open again by
 * then. The listener is told of each debt of the next one, and has them paid.
 */
export function beginDebts(listener = payAtOnce): void {
	debts = new Set([...debts].filter(({ when }) => when === 'uploaded'));
	tell = listener;
}

export function owe(debt: Debt): void {
	debts.add(debt);
	tell();
}

/** Pays what can be paid now; `ends` are those of the uploads that the post has just been given. */
export function payDebts(isText: boolean, ends?: ReadonlySet<MediaUploadPayload>): void {
	for (const debt of debts) {
		const end = debt.when === 'uploaded' && findEnd(debt.file);
		if (end && isSuccess(end) && ends?.has(end) && debt.isOfPost()) {
			debts.delete(debt);
			debt.pay(end);
		} else if (debt.when === 'in blocks' && !isText) {
			if (!debt.isLasting) debts.delete(debt);
			debt.pay();
		}
	}
}

/** The blocks with media of the site, found once for all debts. */
const holdersIn = withWeakMapCache(
	findingIn((block) => {
		const { onSite } = mediumOf(block.attributes);
		return onSite ? [{ block, onSite }] : [];
	}),
);

const findHolders = (registry: Registry, id: SiteId): Block[] =>
	holdersIn(registry.select(store).getBlocks()).flatMap(({ block, onSite }) =>
		onSite === id ? [block] : [],
	);

/** What follows for a block; nothing for one that has it, as it is asked after each change. */
type GetChanges<Attributes> = (
	attributes: Attributes,
	clientId: string,
) => Partial<Attributes> | undefined;

/** How long a site that may only have been busy is left alone at first; then ever longer. */
const PAUSE = 10_000;

/**
 * Asks the site about the medium of a block, again and again until it tells, and owes what follows to all blocks that
 * have it from this one.
 */
export async function oweAnswer<Attributes = BlockAttributeValues>(
	registry: Registry,
	clientId: string,
	id: SiteId,
	ask: () => Promise<GetChanges<Attributes> | undefined>,
): Promise<void> {
	// The same medium may have been in the post before: nobody asked about that.
	const others = new Set(findHolders(registry, id).map((holder) => holder.clientId));
	others.delete(clientId);
	const ofPost = debts;
	let getChanges: GetChanges<Attributes> | undefined;
	for (let pause = PAUSE; !getChanges && ofPost === debts; pause *= 2) {
		getChanges = await ask().catch(() => undefined);
		if (!getChanges) await nextConnection(pause);
	}
	if (!getChanges || ofPost !== debts) {
		return;
	}
	const pay = () => {
		for (const { attributes, clientId: holder } of findHolders(registry, id)) {
			const changes = !others.has(holder) && getChanges(attributes as Attributes, holder);
			if (changes) {
				deriveAttributes(registry, holder, changes, { isNews: true });
			}
		}
	};
	owe({ when: 'in blocks', isLasting: true, pay });
}

/** What changes in a block when a file of it is on the site, or was given up. */
export function getEndChanges(
	{ name, attributes }: Pick<Block, 'name' | 'attributes'>,
	file: HeldFile,
	end: MediaUploadPayload,
): BlockAttributeValues {
	const isMeant = isFile(file);
	const given = isSuccess(end) ? { id: end.mediaServerId, url: end.mediaUrl } : {};
	const changes = getLocalFiles(attributes).some(isMeant)
		? getFileChanges(attributes, isMeant, given)
		: {};
	const further = getUploadSettings(name).getUploadChanges?.({ ...attributes, ...changes }, end);
	const former = [...debts].flatMap((debt) =>
		debt.when === 'given up' && !isSuccess(end) && findEnd(debt.file) === end ? [debt.changes] : [],
	);
	return { ...changes, ...further, ...former.at(-1) };
}

/** Uploads of which the site has yet to tell the rest. Their post may be closed before, and opened again. */
const unfinished = new Set<MediaUploadPayload>();

export const getUnfinished = (): MediaUploadPayload[] => [...unfinished];

/** Lets the types of the blocks that an upload has ended in ask for what else they need. */
export function completeUpload(registry: Registry, end: MediaUploadPayload): void {
	const { onSite } = mediumOf({ id: end.mediaServerId });
	if (!onSite) {
		return;
	}
	unfinished.add(end);
	const pay = async () => {
		const ofPost = debts;
		const holders = findHolders(registry, onSite).filter(({ attributes }) =>
			Object.values(attributes).includes(end.mediaUrl),
		);
		const asked = holders.map(async ({ clientId, name }) =>
			getUploadSettings(name).completeUpload?.(registry, clientId, onSite),
		);
		await Promise.all(asked);
		if (holders.length > 0 && ofPost === debts) unfinished.delete(end);
	};
	owe({ when: 'in blocks', pay });
}
