import { store as coreStore } from '@veltrane/core-data';
import { useDispatch, useSelect } from '@veltrane/data/react';
import { usePrevious } from '@veltrane/compose';
import { type ReactNode, useEffect, useRef } from 'react';
import { store as editorStore } from './store';

export interface AutosaveMonitorProps {
	/** Saves at each edit, and not from time to time. */
	disableIntervalChecks?: boolean;
	/** In seconds; that of the editor's settings when absent. */
	interval?: number;
}

const SECOND = 1000;

/** Has the post saved by itself while it is being written. Draws nothing. */
export const AutosaveMonitor = ({
	disableIntervalChecks,
	interval,
}: AutosaveMonitorProps): ReactNode =>
	disableIntervalChecks ? <SaveAtEdits /> : <SaveAtIntervals interval={interval} />;

const useEditsReference = () =>
	useSelect((select) => select(coreStore).getReferenceByDistinctEdits(), []);

function SaveAtEdits(): ReactNode {
	const edits = useEditsReference();
	const seen = useRef(edits);
	const { autosave } = useDispatch(editorStore);
	useEffect(() => {
		if (edits !== seen.current) {
			seen.current = edits;
			void autosave();
		}
	}, [edits, autosave]);
	return null;
}

function SaveAtIntervals({ interval }: { interval?: number }): ReactNode {
	const edits = useEditsReference();
	const { isDirty, isAutosaveable, isAutosaving, seconds } = useSelect(
		(select) => {
			const editor = select(editorStore);
			return {
				isDirty: editor.isEditedPostDirty(),
				isAutosaveable: editor.isEditedPostAutosaveable(),
				isAutosaving: editor.isAutosavingPost(),
				seconds: interval ?? editor.getEditorSettings().autosaveInterval ?? 60,
			};
		},
		[interval],
	);
	const { autosave } = useDispatch(editorStore);
	const wasAutosaving = usePrevious(isAutosaving);
	const previousEdits = usePrevious(edits);
	const needsAutosave = useRef(isDirty && isAutosaveable);
	const canSave = useRef(isAutosaveable);

	useEffect(() => {
		canSave.current = isAutosaveable;
		if (!isDirty || (isAutosaving && !wasAutosaving)) {
			needsAutosave.current = false;
		} else if (previousEdits !== undefined && edits !== previousEdits) {
			needsAutosave.current = true;
		}
	});
	useEffect(() => {
		let timer: ReturnType<typeof setTimeout>;
		const tick = () => {
			const isTime = canSave.current;
			if (isTime && needsAutosave.current) {
				needsAutosave.current = false;
				void autosave();
			}
			timer = setTimeout(tick, isTime ? seconds * SECOND : SECOND);
		};
		timer = setTimeout(tick, seconds * SECOND);
		return () => clearTimeout(timer);
	}, [seconds, autosave]);
	return null;
}
