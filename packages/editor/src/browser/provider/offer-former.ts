import {
	type EntityRecord,
	type PrivateSelect as CoreSelect,
	store as coreStore,
} from '@veltrane/core-data';
import type { Registry } from '@veltrane/data';
import { __ } from '@veltrane/i18n';
import { store as noticesStore } from '@veltrane/notices';
import { unlock } from '../../lock-unlock';
import { writePost } from '../../store/selectors/post';
import { lacksWords } from './lacks-words';

const readTexts = (post: EntityRecord): Record<string, string | undefined> => ({
	title: post.title,
	excerpt: post.excerpt,
	content: writePost(post),
});

/**
 * Tells the user whenever texts from elsewhere have replaced those of the open post and lack words of them,
 * and offers to bring the former texts back. They may exist only here: a phone on which the post was still
 * open can have stored an old version of it, without anything that was written here since. So no offer takes
 * the place of another one. All end when the returned function is called, as they would change a post that
 * isn't shown any more.
 */
export function offerFormer(registry: Registry, { type, id }: EntityRecord): () => void {
	const record = ['postType', type, id] as const;
	const { getEditedEntityRecord, getReplacedVersion } = unlock<CoreSelect>(
		registry.select(coreStore),
	);
	const core = registry.dispatch(coreStore);
	const notices = registry.dispatch(noticesStore);
	const offers: string[] = [];
	let seen: EntityRecord | undefined;
	function look(): void {
		const replaced = getReplacedVersion(...record);
		if (!replaced || replaced === seen) return;
		seen = replaced;
		const former = readTexts(replaced);
		const now = readTexts(getEditedEntityRecord(...record) || {});
		const isMissing = ([field, text = '']: [string, string?]) => lacksWords(now[field] ?? '', text);
		if (!Object.entries(former).some(isMissing)) return;
		const edits = { ...former, blocks: undefined, selection: undefined };
		const label = __('Restore the former version');
		const notice = `former-version-${offers.length}`;
		offers.push(notice);
		notices.createWarningNotice(
			__('This was changed elsewhere. Something that was here is missing now.'),
			{
				id: notice,
				actions: [{ label, onClick: () => core.editEntityRecord(...record, edits) }],
			},
		);
	}
	look();
	const stop = registry.subscribe(look, coreStore);
	return () => {
		stop();
		notices.removeNotices(offers);
	};
}
