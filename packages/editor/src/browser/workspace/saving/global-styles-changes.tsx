import { getGlobalStylesChanges } from '@veltrane/block-editor/browser';
import { useGlobalStylesContext } from '../../global-styles/use-global-styles-context';
import type { DirtyEntity } from '../../store/save-entities';
import { useEditor } from '../basics/use-editor';

/** A list of sentences that describe the user's unsaved changes to the site's styles. */
export function GlobalStylesChanges({ record: { kind, name, key } }: { record: DirtyEntity }) {
	const { user } = useGlobalStylesContext();
	const stored = useEditor((_editor, site) => site.getEntityRecord(kind, name, key));
	const changes = getGlobalStylesChanges(user, stored ?? {}, { maxResults: 10 });
	return (
		changes.length > 0 && (
			<ul className="entities-saved-states__changes">
				{changes.map((change) => (
					<li key={change}>{change}</li>
				))}
			</ul>
		)
	);
}
