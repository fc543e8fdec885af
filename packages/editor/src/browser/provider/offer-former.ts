import {
	type EntityRecord,
	type PrivateSelect as CoreSelect,
	isShared,
	store as coreStore,
} from '@veltrane/core-data';
import type { Registry } from '@veltrane/data';
import { __ } from '@veltrane/i18n';
import { store as noticesStore } from '@veltrane/notices';
import { unlock } from '../../lock-unlock';
import { writePost } from '../../store/selectors/post';
import { keepWhileAway } from './keep-while-away';
import { lacksWords } from './lacks-words';

type Texts = Record<string, string | undefined>;

const readTexts = (post: EntityRecord): Texts => ({
	title: post.title,
	excerpt: post.excerpt,
	content: writePost(post),
});

/** A version that the page had shown or offered when the user left it or the post. */
interface Left {
	readonly texts: Texts;
	/** The time of the last change that the texts contain. Missing if the post had later ones. */
	readonly modified?: string;
}

/**
 * Tells the user whenever texts from elsewhere have replaced those of the open post and lack words of them,
 * and offers to bring the former texts back. They may exist only here: a phone on which the post was still
 * open can have stored an old version of it, without anything that was written here since. So no offer takes
 * the place of another one. All end when the returned function is called, as they would change a post that
 * isn't shown any more, and are made again once the user comes back to it.
 */
export function offerFormer(registry: Registry, { type, id }: EntityRecord): () => void {
	const record = ['postType', type, id] as const;
	const config = registry.select(coreStore).getEntityConfig('postType', type);
	if (config && isShared(config)) return () => {};
	const { getEditedEntityRecord, getRawEntityRecord, getRemoteChanges, getReplacedVersion } =
		unlock<CoreSelect>(registry.select(coreStore));
	const core = registry.dispatch(coreStore);
	const notices = registry.dispatch(noticesStore);
	const offers = new Map<string, Texts>();
	const readShown = () => readTexts(getEditedEntityRecord(...record) || {});
	const readModified = (): string | undefined => getRawEntityRecord(...record)?.modified;

	function offer(former: Texts): void {
		const now = readShown();
		const missing = Object.entries(former).filter(([field, text = '']) =>
			lacksWords(now[field] ?? '', text),
		);
		if (missing.length === 0) return;
		const edits: EntityRecord = Object.fromEntries(missing);
		if ('content' in edits) Object.assign(edits, { blocks: undefined, selection: undefined });
		const restore = () => {
			const replaced = readShown();
			core.editEntityRecord(...record, edits);
			offer(replaced);
		};
		const notice = `former-version-${offers.size}`;
		offers.set(notice, former);
		notices.createWarningNotice(
			__('This was changed elsewhere. Something that was here is missing now.'),
			{ id: notice, actions: [{ label: __('Restore the former version'), onClick: restore }] },
		);
	}
	/** Returns the versions that aren't to be lost: those on offer, and the one that is shown. */
	function readLast(): Left[] {
		const open = registry.select(noticesStore).getNotices();
		const offered = open.flatMap(({ id: notice }) => {
			const texts = offers.get(notice);
			return texts ? [{ texts }] : [];
		});
		const hidesOthers = Object.keys(getRemoteChanges(...record)).length > 0;
		return [...offered, { texts: readShown(), modified: hidesOthers ? undefined : readModified() }];
	}

	const { left, stop: stopKeeping } = keepWhileAway(`vt-shown-${type}-${id}`, readLast);
	for (const { texts, modified } of left ?? []) {
		if (modified !== readModified()) offer(texts);
	}
	let seen = left && getReplacedVersion(...record);
	function look(): void {
		const replaced = getReplacedVersion(...record);
		if (!replaced || replaced === seen) return;
		seen = replaced;
		offer(readTexts(replaced));
	}
	look();
	const stop = registry.subscribe(look, coreStore);
	return () => {
		stopKeeping();
		stop();
		notices.removeNotices([...offers.keys()]);
	};
}
