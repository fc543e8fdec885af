import { store as coreStore } from '@veltrane/core-data';
import { useDispatch, useRegistry, useSelect } from '@veltrane/data/react';
import { useEvent, usePrevious } from '@veltrane/compose';
import { store as noticesStore } from '@veltrane/notices';
import { type ReactNode, useEffect, useRef } from 'react';
import { store as editorStore } from './store';
import { AUTOSAVE_NOTICE_ID } from './store/constants';

export interface AutosaveMonitorProps {
	/** Whether the post is saved after each edit, instead of at intervals. */
	disableIntervalChecks?: boolean;
	/** The time between two saves, in seconds. By default, that of the editor's settings. */
	interval?: number;
	/** Saves the post. By default, the action of the editor's store does this. */
	autosave?: () => void;
}

const SECOND = 1000;

/** Saves the post automatically while it is being written. Renders nothing. */
export function AutosaveMonitor({
	disableIntervalChecks,
	interval,
	autosave,
}: AutosaveMonitorProps): ReactNode {
	const store = useDispatch(editorStore);
	const save = useEvent(() => void (autosave ?? store.autosave)());
	return disableIntervalChecks ? (
		<SaveAtEdits save={save} />
	) : (
		<SaveAtIntervals interval={interval} save={save} />
	);
}

function SaveAtEdits({ save }: { save: () => void }): ReactNode {
	const registry = useRegistry();
	const read = () => registry.select(coreStore).getReferenceByDistinctEdits();
	const seen = useRef(read());
	const follow = useEvent(() => {
		const edits = read();
		if (edits !== seen.current) {
			seen.current = edits;
			save();
		}
	});
	useEffect(() => {
		follow();
		// The store is followed directly: the host has to learn of every letter, but views aren't rendered
		// for each one.
		return registry.subscribe(follow, coreStore);
	}, [registry, follow]);
	return null;
}

function SaveAtIntervals({ interval, save }: { interval?: number; save: () => void }): ReactNode {
	const registry = useRegistry();
	const { edits, isDirty, isAutosaveable, isAutosaving, hasFailed, seconds } = useSelect(
		(select) => {
			const editor = select(editorStore);
			return {
				edits: select(coreStore).getReferenceByDistinctEdits(),
				// After a failed save, an autosave is due even without edits: it asks the site whether that
				// save was stored.
				isDirty: editor.isEditedPostDirty() || editor.didPostSaveRequestFail(),
				isAutosaveable: editor.isEditedPostAutosaveable(),
				isAutosaving: editor.isAutosavingPost(),
				hasFailed: editor.didPostSaveRequestFail(),
				seconds: interval ?? editor.getEditorSettings().autosaveInterval ?? 60,
			};
		},
		[interval],
	);
	const wasAutosaving = usePrevious(isAutosaving);
	const previousEdits = usePrevious(edits);
	const needsAutosave = useRef(isDirty && isAutosaveable);
	const canSave = useRef(isAutosaveable);

	useEffect(() => {
		canSave.current = isAutosaveable;
		if (!isDirty || (isAutosaving && !wasAutosaving)) {
			needsAutosave.current = false;
		} else if (
			(previousEdits !== undefined && edits !== previousEdits) ||
			// A failed autosave is repeated even without new edits. Otherwise, what was typed last would stay
			// unsaved.
			(wasAutosaving && !isAutosaving && hasFailed)
		) {
			needsAutosave.current = true;
		}
	});
	useEffect(() => {
		let timer: ReturnType<typeof setTimeout>;
		const tick = () => {
			const isTime = canSave.current;
			if (isTime && needsAutosave.current) {
				needsAutosave.current = false;
				save();
			}
			timer = setTimeout(tick, isTime ? seconds * SECOND : SECOND);
		};
		// Somebody who leaves the page may open the post on a phone next, and needs the last words there.
		const leave = () => {
			const notices = registry.select(noticesStore).getNotices();
			// The site keeps one autosave of each user. The page is also hidden when the user follows the
			// notice's link to a newer one than the post, which must still be there then.
			const mayLeadToAutosave = notices.some(({ id }) => id === AUTOSAVE_NOTICE_ID);
			if (document.visibilityState === 'hidden' && !mayLeadToAutosave) {
				clearTimeout(timer);
				tick();
			}
		};
		timer = setTimeout(tick, seconds * SECOND);
		globalThis.document?.addEventListener('visibilitychange', leave);
		return () => {
			clearTimeout(timer);
			globalThis.document?.removeEventListener('visibilitychange', leave);
		};
	}, [registry, seconds, save]);
	return null;
}
