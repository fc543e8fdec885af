import {
	type EntityRecord,
	type PrivateSelect as CoreSelect,
	type RecordKey,
	isShared,
	store as coreStore,
} from '@veltrane/core-data';
import type { Registry } from '@veltrane/data';
import { __ } from '@veltrane/i18n';
import { store as noticesStore } from '@veltrane/notices';
import { unlock } from '../../lock-unlock';
import { writePost } from '../../store/selectors/post';
import { getPostScheduleLabel } from '../workspace/status/schedule-label';
import { lacksWords } from './lacks-words';
import { type Version, keepVersions, readVersions } from './tab-versions';

const NOTICE_ID = 'former-versions';

type Texts = Version['texts'];

const readTexts = (post: EntityRecord): Texts => ({
	title: post.title ?? '',
	excerpt: post.excerpt ?? '',
	content: writePost(post),
});

/** Returns those of the former texts whose words are missing now. */
const pickMissing = (now: Texts, former: Texts): Texts =>
	Object.fromEntries(
		Object.entries(former).filter(([field, text]) => lacksWords(now[field]!, text)),
	);

/** Returns the versions with words that neither the present texts nor a later one of these versions has. */
const findMissing = (now: Texts, versions: readonly Version[]): readonly Version[] =>
	versions.reduceRight<readonly Version[]>((later, version) => {
		const others = [now, ...later.map(({ texts }) => texts)];
		const isMissing = others.every(
			(texts) => Object.keys(pickMissing(texts, version.texts)).length,
		);
		return isMissing ? [version, ...later] : later;
	}, []);

/**
 * Offers to bring back what was shown in this tab and is missing now, until the user closes the notice. It may
 * exist only here: a phone on which the post was still open can have stored an old version of it, or the page
 * was loaded again after its saves had failed.
 *
 * The versions on offer are an edit of the post that no save sends. So undo, which takes restored words off the
 * page, brings back the offer of them.
 */
export function offerFormer(registry: Registry, { type, id }: EntityRecord): () => void {
	const record = ['postType', type, id] as const;
	const select = unlock<CoreSelect>(registry.select(coreStore));
	const config = select.getEntityConfig('postType', type);
	if (config && isShared(config)) return () => {};
	const core = registry.dispatch(coreStore);
	const notices = registry.dispatch(noticesStore);
	const { getNotices } = registry.select(noticesStore);
	const readShown = (): EntityRecord => select.getEditedEntityRecord(...record) || {};
	let isBehind = false;
	/**
	 * Returns what the site has sent, and whether blocks that were saved still hide new content of it. A text
	 * comes from elsewhere only when one of them changes, and not while the user changes the content.
	 */
	function readSent() {
		const isEdited = select.getEntityRecordEdits(...record)?.content !== undefined;
		if (!isEdited) isBehind = 'content' in select.getRemoteChanges(...record);
		return [select.getRawEntityRecord(...record), isBehind];
	}
	let [shown, sent] = [readShown(), readSent()];
	let user: RecordKey | undefined;

	const isNew = () => select.getRawEntityRecord(...record)?.status === 'auto-draft';
	// Several sites can have the same origin. A new post gets another id each time the page is loaded, until it
	// is saved.
	const names = [id, ...(isNew() ? ['new'] : [])].map(
		(name) => `${new URL('.', document.baseURI).href} ${type} ${name}`,
	);

	const getOffered = (): readonly Version[] =>
		getNotices().some((notice) => notice.id === NOTICE_ID) ? shown.former : [];
	const describe = (version: EntityRecord, time = version.modified): Version => ({
		time,
		texts: readTexts(version),
	});
	const describeShown = () =>
		describe(
			shown,
			select.hasEditsForEntityRecord(...record) ? new Date().toISOString() : undefined,
		);

	function restore({ texts }: Version): void {
		const now = describeShown();
		const missing = pickMissing(now.texts, texts);
		core.editEntityRecord(...record, {
			...missing,
			...('content' in missing && { blocks: undefined, selection: undefined }),
			former: findMissing({ ...now.texts, ...missing }, [...shown.former, now]),
		});
		// What is written next is a step of its own.
		core.__unstableCreateUndoLevel();
	}
	function offer(versions: readonly Version[]): void {
		const { former: offered = [] } = shown;
		const former = findMissing(readTexts(shown), versions);
		const isOffered =
			former.length === offered.length && former.every((each, at) => each === offered[at]);
		if (isOffered) return;
		core.editEntityRecord(...record, { former }, { undoIgnore: true });
	}
	function tell(versions: readonly Version[] = []): void {
		notices.removeNotice(NOTICE_ID);
		if (versions.length === 0) return;
		const actions = versions.map((version) => ({
			label: `${__('Restore the former version')} (${getPostScheduleLabel(version.time)})`,
			onClick: () => restore(version),
		}));
		const text = __('Something that was here is missing now.');
		notices.createWarningNotice(text, { id: NOTICE_ID, actions });
	}
	/** Offers what the tab has kept, once it is known for whom. */
	function recall(): void {
		user = select.getCurrentUser().id;
		if (!user) return;
		const kept = readVersions(user);
		keepVersions(user, kept);
		offer([...getOffered(), ...kept.filter(({ post }) => names.includes(post))]);
	}
	function follow(): void {
		const before = { shown, sent };
		[shown, sent] = [readShown(), readSent()];
		if (shown.former !== before.shown.former) tell(shown.former);
		if (sent.some((part, index) => part !== before.sent[index]))
			offer([...getOffered(), describe(before.shown)]);
		if (!user) recall();
	}
	/** Keeps the versions for later. A browser may discard a hidden page, and loads it again when it is shown. */
	function keep(): void {
		if (!user) return;
		const others = readVersions(user).filter((version) => !names.includes(version.post));
		const post = names.at(isNew() ? -1 : 0)!;
		const own = [...getOffered(), describeShown()].map((version) => ({ ...version, post }));
		keepVersions(user, [...others, ...own]);
	}

	const unsubscribe = registry.subscribe(follow, coreStore);
	recall();
	document.addEventListener('visibilitychange', keep);
	return () => {
		unsubscribe();
		document.removeEventListener('visibilitychange', keep);
		keep();
		notices.removeNotice(NOTICE_ID);
	};
}
