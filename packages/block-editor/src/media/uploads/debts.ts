/**
 * Keeps the changes that the open post still has to get: once a file has reached the site, once the site has
 * answered a request, or once the post is shown as blocks again. Such a change is called a debt, and making
 * it is called paying. A debt for a medium applies to every block that contains the medium. If undo brings
 * back a block without the change, the block gets the change again.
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
	/**
	 * Due when the file has reached the site, unless `isOfPost` returns false by then: another post that
	 * contains a copy of the file may be open.
	 */
	| {
			when: 'uploaded';
			file: LocalFile;
			isOfPost: () => boolean;
			pay: (end: MediaUploadPayload) => void;
	  }
	/**
	 * The former attributes of a block whose medium was replaced by the file. The block gets them back if the
	 * user gives up the upload.
	 */
	| { when: 'given up'; file: LocalFile; changes: BlockAttributeValues }
	/**
	 * Due as soon as the post is shown as blocks and not as HTML. If `isLasting` is set, `pay` is called
	 * again after each change of the blocks.
	 */
	| { when: 'in blocks'; pay: () => void; isLasting?: boolean };

/** Pays new debts at once. Used while no post is followed, because then no post is shown as HTML either. */
const payAtOnce = () => payDebts(false);

let debts = new Set<Debt>();
let tell = payAtOnce;

/**
 * Begins the debts of a new post. Those of the last post are forgotten, except those that wait for an upload,
 * because the post may be open again when the upload ends. `listener` is called for each new debt, and has to
 * call `payDebts`.
 */
export function beginDebts(listener = payAtOnce): void {
	debts = new Set([...debts].filter(({ when }) => when === 'uploaded'));
	tell = listener;
}

export function owe(debt: Debt): void {
	debts.add(debt);
	tell();
}

/**
 * Pays all debts that are due. `isText` tells whether the post is shown as HTML. `ends` are the final reports
 * of the uploads whose results the post has just received.
 */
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

/** Finds the blocks that contain media of the site. The result is cached, because each debt needs it. */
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

/**
 * Returns the changes that a block needs. Returns undefined if the block already has them, because the
 * function is called after each change of the post.
 */
type GetChanges<Attributes> = (
	attributes: Attributes,
	clientId: string,
) => Partial<Attributes> | undefined;

/**
 * The milliseconds after which the site is asked again if it hasn't answered. The pause doubles after each
 * attempt, because the site may be busy.
 */
const PAUSE = 10_000;

/**
 * Asks the site about the medium of a block until the site answers. The block then gets the resulting
 * changes, as does every block that gets the same medium later, such as a copy.
 */
export async function oweAnswer<Attributes = BlockAttributeValues>(
	registry: Registry,
	clientId: string,
	id: SiteId,
	ask: () => Promise<GetChanges<Attributes> | undefined>,
): Promise<void> {
	// Blocks that already contain the same medium stay as they are: the question wasn't asked for them.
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

/** Returns the changes in a block after one of its files was uploaded or given up. */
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

/**
 * The final reports of uploads for which blocks still need data from the site. They are kept when the post is
 * closed, so that the data can be requested when the post is opened again.
 */
const unfinished = new Set<MediaUploadPayload>();

export const getUnfinished = (): MediaUploadPayload[] => [...unfinished];

/** Lets each block that contains the uploaded file request the further data that its block type needs. */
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
