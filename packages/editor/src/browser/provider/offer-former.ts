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

const findMissing = (now: Texts, versions: readonly Version[]): readonly Version[] =>
	versions.filter(({ texts }) => Object.keys(pickMissing(now, texts)).length > 0);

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
	const post = `${type} ${id}`;
	const readShown = (): EntityRecord => select.getEditedEntityRecord(...record) || {};
	/** Returns what the site has sent, and what of it edits hide. Only then a text can come from elsewhere. */
	const readSent = () => [select.getRawEntityRecord(...record), select.getRemoteChanges(...record)];
	let [shown, sent] = [readShown(), readSent()];
	let user: RecordKey | undefined;

	const getOffered = (): readonly Version[] =>
		getNotices().some((notice) => notice.id === NOTICE_ID) ? shown.former : [];
	const describe = (version: EntityRecord, time = version.modified): Version => ({
		post,
		time,
		texts: readTexts(version),
	});

	function restore({ texts }: Version): void {
		const now = describe(shown);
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
		const former = findMissing(readTexts(shown), versions);
		if (former.length === 0 && !shown.former) return;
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
		if (user) offer([...getOffered(), ...readVersions(user).filter((each) => each.post === post)]);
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
		const others = readVersions(user).filter((each) => each.post !== post);
		const isEdited = select.hasEditsForEntityRecord(...record);
		const now = isEdited ? new Date().toISOString() : undefined;
		keepVersions(user, [...others, ...getOffered(), describe(shown, now)]);
	}

	const unsubscribe = registry.subscribe(follow, coreStore);
	recall();
	globalThis.document?.addEventListener('visibilitychange', keep);
	return () => {
		unsubscribe();
		globalThis.document?.removeEventListener('visibilitychange', keep);
		keep();
		notices.removeNotice(NOTICE_ID);
	};
}
